/** An amount as the bank's own services write it. */
export interface BankAmount {
  VALUE: number;
  /** The numeric currency code. */
  CURRENCY: number;
}
