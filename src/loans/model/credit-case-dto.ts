import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CreditDocumentModel, CreditDocumentRecord } from './credit-document-model';
import { CreditProgramModel, CreditProgramRecord, toCreditProgram } from './credit-program-model';

export interface CreditCaseRecord {
  CASEID?: string | number;
  CONTRACTSIGNED?: number;
  CREATEDATE?: string;
  CREDITDURATION?: number;
  CREDITDURATIONREQ?: number;
  CREDITPROGRAM?: CreditProgramRecord;
  CREDITPROGRAMTITLE?: string;
  CREDITSUM?: BankAmount;
  CREDITSUMREQ?: BankAmount;
  CREDITTYPE?: string;
  RATE?: number;
  REMOTECASEID?: string | number;
  STATUS?: string;
  CONTRACTNO?: string;
  CONTRACTDATE?: string;
  AUTHDATE?: string;
  EXPDATE?: string;
  PHONEMOBILE?: string;
  DOCUMENTS?: Rows<CreditDocumentRecord>;
  HINT?: string;
  HINT_PDN?: string;
  HINT_DESK?: string;
  HINT_PDN_DESK?: string;
}

/** An application for a loan, or a contract that waits to be concluded. `…Req` is what the client asked for. */
export class CreditCaseDto {
  readonly CaseId?: string | number;
  readonly ContractSigned: boolean;
  readonly CreateDate: Date | null;
  readonly CreditDuration?: number;
  readonly CreditDurationReq?: number;
  readonly CreditProgram?: CreditProgramModel;
  readonly CreditProgramTitle?: string;
  readonly CreditSum?: BankAmount;
  readonly CreditSumReq?: BankAmount;
  readonly CreditType?: string;
  readonly Rate?: number;
  readonly RemoteCaseId?: string | number;
  readonly Status?: string;
  readonly ContractNO?: string;
  readonly ContractDate: Date | null;
  readonly AuthDate: Date | null;
  readonly ExpDate: Date | null;
  readonly Phone?: string;
  readonly Documents: CreditDocumentModel[];
  readonly Hint?: string;
  readonly HintPDN?: string;
  readonly HintDesk?: string;
  readonly HintPDNDesk?: string;

  constructor(record: CreditCaseRecord) {
    this.CaseId = record.CASEID;
    this.ContractSigned = record.CONTRACTSIGNED === 1;
    this.CreateDate = parseDate(record.CREATEDATE);
    this.CreditDuration = record.CREDITDURATION;
    this.CreditDurationReq = record.CREDITDURATIONREQ;
    this.CreditProgram = toCreditProgram(record.CREDITPROGRAM);
    this.CreditProgramTitle = record.CREDITPROGRAMTITLE;
    this.CreditSum = record.CREDITSUM;
    this.CreditSumReq = record.CREDITSUMREQ;
    this.CreditType = record.CREDITTYPE;
    this.Rate = record.RATE;
    this.RemoteCaseId = record.REMOTECASEID;
    this.Status = record.STATUS;
    this.ContractNO = record.CONTRACTNO;
    this.ContractDate = parseDate(record.CONTRACTDATE);
    this.AuthDate = parseDate(record.AUTHDATE);
    this.ExpDate = parseDate(record.EXPDATE);
    this.Phone = record.PHONEMOBILE;
    this.Documents = CreditDocumentModel.prepareData(record.DOCUMENTS);
    this.Hint = record.HINT;
    this.HintPDN = record.HINT_PDN;
    this.HintDesk = record.HINT_DESK;
    this.HintPDNDesk = record.HINT_PDN_DESK;
  }

  static prepareData(records: Rows<CreditCaseRecord>): CreditCaseDto[] {
    return rowsOf(records).map((record) => new CreditCaseDto(record));
  }
}
