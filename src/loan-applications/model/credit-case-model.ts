import { termTextFromMonths } from '@bank/core/dates/terms';
import { BankAmount } from '@bank/core/money/bank-amount';
import { capitalize } from '@bank/core/money/text-format-utils';
import { CreditCaseDto } from '@bank/loans/model/credit-case-dto';
import { CreditDocumentModel } from '@bank/loans/model/credit-document-model';
import { CreditProgramModel } from '@bank/loans/model/credit-program-model';
import { CreditProgramInfoModel } from './credit-program-info-model';

/** The application form itself, which every application has and nobody signs. */
const APPLICATION_FORM = 'CREDITCASE_ANKETA';

/** For a client who may have missed what the bank has said of one. */
export const WhereCasesAre = 'Заявка есть в разделе «Мои кредиты и вклады».';

/** An application for a loan, or a contract that waits to be concluded. `…Req` is what the client asked for. */
export class CreditCaseModel {
  /** The bank has said that the contract can be signed. */
  IsAvailableSign = false;
  readonly ImageSrc: string = '';
  readonly ImageSmallSrc: string = '';
  // For a picture that fails to load.
  readonly ImageSrcDefault: string = '';
  readonly ImageSmallSrcDefault: string = '';
  readonly CaseId?: string | number;
  readonly ContractSigned: boolean;
  readonly CreateDate: Date | null;
  /** In months, as are the next ones. */
  readonly CreditDuration?: number;
  readonly CreditDurationReq?: number;
  readonly CreditProgram?: CreditProgramModel;
  readonly CreditProgramTitle?: string;
  readonly CreditSum?: BankAmount;
  readonly CreditSumReq?: BankAmount;
  readonly CreditType?: string;
  readonly Rate?: number;
  readonly RemoteCaseId?: string | number;
  readonly ContractNO?: string;
  readonly ContractDate: Date | null;
  readonly AuthDate: Date | null;
  /** The last day of the bank's offer. */
  readonly ExpDate: Date | null;
  readonly Phone?: string;
  readonly Documents: readonly CreditDocumentModel[];
  // Markup: of the contract and of the notice of the debt load, and both for a wide screen.
  readonly Hint?: string;
  readonly HintPDN?: string;
  readonly HintDesk?: string;
  readonly HintPDNDesk?: string;
  readonly FormattedCreditDuration: string;
  readonly FormattedCreditDurationReq: string;
  readonly CreditProgramInfo: CreditProgramInfoModel;
  readonly ProgramTitleWithDirection?: string;
  readonly HasDocumentsToSign: boolean;
  /** "На проверке" */
  readonly Status: string;
  readonly StatusCss: 'attention' | 'success' | 'error';

  constructor(
    record: CreditCaseDto,
    readonly IsContract = false,
  ) {
    const { CreditProgram: program, Documents } = record;
    if (program?.logo || program?.logo_s) {
      this.ImageSrc = program.logo;
      this.ImageSmallSrc = program.logo_s;
    }
    if (program?.URL_DEFAULT || program?.URL_DEFAULT_S) {
      this.ImageSrcDefault = program.URL_DEFAULT;
      this.ImageSmallSrcDefault = program.URL_DEFAULT_S;
    }
    this.CaseId = record.CaseId;
    this.ContractSigned = record.ContractSigned;
    this.CreateDate = record.CreateDate;
    this.CreditDuration = record.CreditDuration;
    this.CreditDurationReq = record.CreditDurationReq;
    this.CreditProgram = program;
    this.CreditProgramTitle = this.ProgramTitleWithDirection = record.CreditProgramTitle;
    this.CreditSum = record.CreditSum;
    this.CreditSumReq = record.CreditSumReq;
    this.CreditType = record.CreditType;
    this.Rate = record.Rate;
    this.RemoteCaseId = record.RemoteCaseId;
    this.ContractNO = record.ContractNO;
    this.ContractDate = record.ContractDate;
    this.AuthDate = record.AuthDate;
    this.ExpDate = record.ExpDate;
    this.Phone = record.Phone;
    this.Documents = Documents;
    this.Hint = record.Hint;
    this.HintPDN = record.HintPDN;
    this.HintDesk = record.HintDesk;
    this.HintPDNDesk = record.HintPDNDesk;
    this.FormattedCreditDuration = termTextFromMonths(record.CreditDuration);
    this.FormattedCreditDurationReq = termTextFromMonths(record.CreditDurationReq);
    this.CreditProgramInfo = new CreditProgramInfoModel(program, !!record.Rate);
    this.HasDocumentsToSign =
      Documents.length > 1 || Documents.some(({ docExtId }) => docExtId !== APPLICATION_FORM);
    this.Status = capitalize(record.Status) ?? '';
    this.StatusCss = this.setStatusCss(record.Status);
  }

  static prepareData(
    records: readonly CreditCaseDto[] | undefined,
    isContract = false,
  ): CreditCaseModel[] {
    return (records ?? []).map((record) => new CreditCaseModel(record, isContract));
  }

  /** It has become a loan, or a credit card. */
  get IsPaidOut(): boolean {
    return this.Status === 'Оформлен';
  }

  /** The approved terms once they are complete, else those that the client has asked for. */
  get Terms() {
    const { FormattedCreditDuration: term, CreditSum: sum } = this;
    return term && sum?.VALUE && sum.CURRENCY
      ? { title: 'Одобренный срок кредита', term, sumTitle: 'Одобренная сумма кредита', sum }
      : {
          title: 'Требуемый срок кредита',
          term: this.FormattedCreditDurationReq,
          sumTitle: 'Требуемая сумма кредита',
          sum: this.CreditSumReq,
        };
  }

  /** What the button that leads to the contract says. */
  get title(): string {
    return this.IsContract && !this.ContractSigned ? 'Продолжить оформление' : 'О заявке';
  }

  setStatusCss(status: string | undefined): CreditCaseModel['StatusCss'] {
    switch (status?.toLowerCase()) {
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
