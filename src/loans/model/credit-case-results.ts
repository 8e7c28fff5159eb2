import { Bytes, decodeBase64 } from '@bank/files/file-content';
import { CreditCaseRecord } from './credit-case-dto';
import { CreditDocumentModel } from './credit-document-model';

export interface CreditFileRecord {
  FILENAME?: string;
  BASE64?: string;
}

/** The filled form of an application, to be read before it is signed. */
export class CreditBase64File {
  readonly buffer: Bytes;

  private constructor(
    readonly filename: string | undefined,
    readonly base64: string,
  ) {
    this.buffer = decodeBase64(base64);
  }

  static create(record: CreditFileRecord | null | undefined): CreditBase64File | null {
    return record?.BASE64 ? new CreditBase64File(record.FILENAME, record.BASE64) : null;
  }
}

/** An application that has just been made. */
export class CreditCaseCreationResult {
  readonly CaseId?: string | number;
  readonly Documents: CreditDocumentModel[];
  IsAvailableSign = false;

  constructor(
    record: CreditCaseRecord | undefined,
    readonly Phone?: string,
  ) {
    this.CaseId = record?.CASEID;
    this.Documents = CreditDocumentModel.prepareData(record?.DOCUMENTS);
  }
}
