import { formatDate } from '@bank/core/dates/date-format-utils';

export enum AutoPaymentType {
  /** A plain template. */
  None = 0,
  FixedSum = 1,
  Debt = 2,
}

export enum AutoPaymentPeriod {
  Weekly = 1,
  Monthly = 2,
  /** Whenever the vendor bills. */
  OnDebt = 3,
}

/** When and how much a vendor's template pays by itself. */
export class AutoPaymentInfoModel {
  /** "DD.MM.YYYY". */
  NextPayment: string | null;

  constructor(
    public PaymentType: AutoPaymentType = AutoPaymentType.FixedSum,
    public PaymentPeriod?: AutoPaymentPeriod | null,
    /** The day of the month, or of the week from Monday (1) to Sunday (7). */
    public PaymentDay?: number | null,
    /** None for an autopayment without an end. */
    public ExpireDate?: Date | null,
    nextPayment?: Date | null,
    /** The most that a debt is paid with; 0 or none is no limit. */
    public MaxAmount?: number | null,
  ) {
    this.NextPayment = nextPayment ? formatDate(nextPayment) : null;
  }
}
