import { Validators } from '@angular/forms';
import { distinctUntilChanged, map, merge, Observable, share, skip, startWith } from 'rxjs';
import { readAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { CurrencyRateItem } from './currency-rates';

export const ROUBLE = '810';

/** Two decimals can be typed, four are kept and shown of what the calculator writes. */
export class CalcAmountControlModel extends AmountControlModel {
  /** As exact as it is shown. */
  get figure(): string {
    return String(this.Control.value ?? '');
  }

  /** Puts a computed amount in place, and no computation follows. */
  write(text: string): void {
    this.Control.markAsUntouched();
    this.setValueWithoutFormatting(text, false, false);
  }

  protected override modelFormat(view: unknown): number {
    const amount = super.modelFormat(view);
    return typeof view === 'string' ? (readAmount(view) ?? 0) : amount;
  }
}

export type CalcField = 'amountFrom' | 'amountTo' | 'curFrom' | 'curTo';

/** The calculator's fields: "From" is what the client pays, "To" what the client buys. */
export class CalcFormModel extends FormModel {
  readonly Currency = [
    new SelectItemModel(ROUBLE, 'RUB'),
    new SelectItemModel('840', 'USD'),
    new SelectItemModel('978', 'EUR'),
  ];
  readonly amountFrom = amountControl('amountFrom', 'К оплате');
  readonly amountTo = amountControl('amountTo', 'Сумма покупки');
  readonly curFrom = this._currencyControl('curFrom', 'Валюта оплаты', ROUBLE);
  readonly curTo = this._currencyControl('curTo', 'Валюта покупки', '840');
  /** The last rate of the chosen pair. */
  Rate: CurrencyRateItem | undefined;
  /** The last question about a rate has brought none. */
  @tracked accessor RateError = false;
  /** Every change of a field that is not silent, by the field's name. */
  readonly amountChange: Observable<CalcField>;

  constructor() {
    super();
    this.initialize();
    // A select also tells the choice that it starts with.
    const chosen = ({ ValueChanges, CurrentValue }: ControlModel) =>
      ValueChanges.pipe(startWith(CurrentValue), distinctUntilChanged(), skip(1));
    const changes: Record<CalcField, Observable<unknown>> = {
      amountFrom: this.amountFrom.ValueChanges,
      amountTo: this.amountTo.ValueChanges,
      curFrom: chosen(this.curFrom),
      curTo: chosen(this.curTo),
    };
    this.amountChange = merge(
      ...Object.entries(changes).map(([name, change$]) =>
        change$.pipe(map(() => name as CalcField)),
      ),
    ).pipe(share());
  }

  protected override getControls(): ControlModel[] {
    return [this.amountFrom, this.amountTo, this.curFrom, this.curTo];
  }

  private _currencyControl(name: CalcField, label: string, code: string) {
    return new SelectControlModel<SelectItemModel<string>>(
      name,
      this.Currency.find(({ Value }) => Value === code),
      this.Currency as SelectItemModel[],
      { label, disableFormatter: true, required: false, showListFromRight: true },
    );
  }
}

function amountControl(name: CalcField, label: string): CalcAmountControlModel {
  return new CalcAmountControlModel(name, 0, {
    label,
    required: false,
    showFastButton: false,
    // The number-only check is every amount's own.
    customValidators: [Validators.required],
  });
}
