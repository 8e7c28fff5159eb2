import { BankAmount } from '@bank/core/money/bank-amount';
import { capitalize } from '@bank/core/money/text-format-utils';
import { CreditCaseDto } from '@bank/loans/model/credit-case-dto';
import { CreditProgramModel } from '@bank/loans/model/credit-program-model';

/** The application form itself, which every application has and nobody signs. */
const APPLICATION_FORM = 'CREDITCASE_ANKETA';

/** An application for a loan, or a contract that waits to be concluded, as lists show it. */
export class CreditCaseModel {
  readonly CaseId?: string | number;
  readonly ContractSigned: boolean;
  readonly CreditProgram?: CreditProgramModel;
  readonly CreditProgramTitle?: string;
  /** Approved. */
  readonly CreditSum?: BankAmount;
  /** Asked for. */
  readonly CreditSumReq?: BankAmount;
  readonly Rate?: number;
  readonly HasDocumentsToSign: boolean;
  /** "На проверке" */
  readonly Status: string;
  readonly StatusCss: 'attention' | 'success' | 'error';

  constructor(
    record: CreditCaseDto,
    readonly IsContract = false,
  ) {
    const { Documents } = record;
    this.CaseId = record.CaseId;
    this.ContractSigned = record.ContractSigned;
    this.CreditProgram = record.CreditProgram;
    this.CreditProgramTitle = record.CreditProgramTitle;
    this.CreditSum = record.CreditSum;
    this.CreditSumReq = record.CreditSumReq;
    this.Rate = record.Rate;
    this.HasDocumentsToSign =
      Documents.length > 1 || Documents.some(({ docExtId }) => docExtId !== APPLICATION_FORM);
    this.Status = capitalize(record.Status) ?? '';
    this.StatusCss = this._colour();
  }

  static prepareData(
    records: readonly CreditCaseDto[] | undefined,
    isContract = false,
  ): CreditCaseModel[] {
    return (records ?? []).map((record) => new CreditCaseModel(record, isContract));
  }

  private _colour(): CreditCaseModel['StatusCss'] {
    switch (this.Status.toLowerCase()) {
      case 'проверен':
      case 'оформлен':
        return 'success';
      case 'получен отказ':
        return 'error';
      case 'на оформлении':
        return this.HasDocumentsToSign ? 'success' : 'attention';
      default:
        return 'attention';
    }
  }
}
