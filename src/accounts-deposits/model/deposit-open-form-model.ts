import { EMPTY, Observable, of, startWith, switchMap } from 'rxjs';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { AccountModel } from './account-model';
import { DepositProductModel } from './deposit-product-model';

/** What the client agrees to: fixed at the step to the contract, and the same for summary, contract and order. */
export interface DepositOrder {
  amountVal: number;
  account: AccountModel;
}

export interface DepositOpenStart {
  /** A phone's form starts filled; elsewhere it is empty. */
  onPhone: boolean;
  /** The amount that the client has chosen before. */
  amount?: number | null;
}

/** The account to pay from, the amount, and the agreement. The accounts come with their balances. */
export class DepositOpenFormModel extends FormModel {
  /** The largest balance first. */
  readonly srcAccount: AccountModel[];

  constructor(
    readonly depositModel: DepositProductModel,
    accounts: readonly AccountModel[],
    private readonly _start: DepositOpenStart,
  ) {
    super();
    this.srcAccount = [...accounts].sort(
      (first, second) => (second.Balance ?? 0) - (first.Balance ?? 0),
    );
    this.initialize();
    this.valueChanges<AccountModel | null>('AccId')
      .pipe(startWith(this.getFormValue<AccountModel | null>('AccId')), switchMap(balanceNews))
      .subscribe(() => this._boundAmount());
    // What the form has brought may be wrong already, and the client must see why.
    this.ControlsMap.get('AccId')?.Control.markAsTouched();
    if (this.filterAmount) this.amount.Control.markAsTouched();
  }

  get amount(): AmountControlModel {
    return this.ControlsMap.get('Amount') as AmountControlModel;
  }

  get filterAmount(): number {
    return this.amount.CurrentValue || 0;
  }

  /** The amount, while it is one that the deposit can be opened with; else 0. */
  get validAmount(): number {
    return this.amount.errors ? 0 : this.filterAmount;
  }

  get isAgreeRules(): boolean {
    return this.getFormValue('AgreeRules') === true;
  }

  /** What the form says now, if that is complete and valid. */
  get order(): DepositOrder | null {
    const [account, amountVal] = [
      this.getFormValue<AccountModel | null>('AccId'),
      this.validAmount,
    ];
    return account && amountVal && this.depositModel.isInCurrencyOf(account)
      ? { account, amountVal }
      : null;
  }

  protected override getControls(): ControlModel[] {
    const { MinRemain, MaxRemain, Currency } = this.depositModel;
    const { onPhone, amount } = this._start;
    const first = onPhone
      ? (this.srcAccount.find((account) => this.depositModel.isInCurrencyOf(account)) ??
        this.srcAccount.at(0))
      : undefined;
    return [
      new CheckboxControlModel('AgreeRules', false, {}),
      new SelectProductControlModel('AccId', first, this.srcAccount, {
        label: 'Источник списания',
        placeholder: 'Выберите счет',
        customValidators: [
          ({ value }: { value: AccountModel | null }) =>
            value && !this.depositModel.isInCurrencyOf(value)
              ? { currency: { message: 'Выберите счет в валюте вклада' } }
              : null,
        ],
      }),
      new AmountControlModel(
        'Amount',
        onPhone ? (amount ?? defaultAmount(this._balanceOf(first), MinRemain)) : null,
        {
          required: true,
          minValue: MinRemain,
          maxValue: MaxRemain,
          label: 'Сумма вклада',
          placeholder: 'Введите сумму',
          showFastButton: false,
          autoFractionZero: false,
          inputMode: 'decimal',
          currency: String(Currency ?? 810),
        },
      ),
    ];
  }

  private _boundAmount(): void {
    const balance = this._balanceOf(this.getFormValue<AccountModel | null>('AccId'));
    const most = Math.min(
      this.depositModel.MaxRemain || Infinity,
      Math.max(0, balance ?? Infinity),
    );
    this.amount.replaceOptions({ maxValue: Number.isFinite(most) ? most : undefined });
  }

  /** A balance counts only when it is known and in the deposit's currency. */
  private _balanceOf(account?: AccountModel | null): number | undefined {
    return account && this.depositModel.isInCurrencyOf(account)
      ? (account.AvailableBalance ?? undefined)
      : undefined;
  }
}

/** Tells at once, and again whenever the picker has asked for the account's balance anew. */
function balanceNews(account?: AccountModel | null): Observable<unknown> {
  if (!account) return of(null);
  return account.balanceLookups$.pipe(
    switchMap((lookup) => lookup ?? EMPTY),
    startWith(null),
  );
}

/** A round sum: the balance's leading digit with zeros, and at least the minimum. */
export function defaultAmount(balance = 0, least = 0): number {
  const digits = String(Math.floor(Math.max(0, balance)));
  return Math.max(least, Number(digits[0].padEnd(digits.length, '0')));
}
