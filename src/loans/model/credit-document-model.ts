import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface CreditDocumentRecord {
  DESCR?: string;
  DOCEXTID?: string;
  FILEUUID?: string;
  NOTIFYREAD?: number | string;
  ORDERNO?: number;
  SCANTYPE?: number | string;
}

/** A document of a loan or of an application for one. */
export class CreditDocumentModel {
  readonly description?: string;
  /** Its kind. */
  readonly docExtId?: string;
  /** The name under which the bank's file service has it. */
  readonly fileUUID?: string;
  readonly notifyRead?: number | string;
  readonly orderNO?: number;
  readonly scanType?: number | string;
  // Known once it has been downloaded.
  fileType?: string;
  fileName?: string;
  base64?: string;

  constructor(record: CreditDocumentRecord) {
    this.description = record.DESCR;
    this.docExtId = record.DOCEXTID;
    this.fileUUID = record.FILEUUID;
    this.notifyRead = record.NOTIFYREAD;
    this.orderNO = record.ORDERNO;
    this.scanType = record.SCANTYPE;
  }

  static prepareData(records: Rows<CreditDocumentRecord>): CreditDocumentModel[] {
    return rowsOf(records).map((record) => new CreditDocumentModel(record));
  }
}
