import { addDays, daysBetween, startOfDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import {
  AutoPaymentInfoModel,
  AutoPaymentPeriod as Period,
  AutoPaymentType as Type,
} from './auto-payment-info-model';
import { countPayments } from './payment-count';

/** From Monday. */
const weekDays = [
  { name: 'Понедельник', every: 'Каждый понедельник' },
  { name: 'Вторник', every: 'Каждый вторник' },
  { name: 'Среда', every: 'Каждую среду' },
  { name: 'Четверг', every: 'Каждый четверг' },
  { name: 'Пятница', every: 'Каждую пятницу' },
  { name: 'Суббота', every: 'Каждую субботу' },
  { name: 'Воскресенье', every: 'Каждое воскресенье' },
];

const periodNames = {
  [Period.Weekly]: 'Раз в неделю',
  [Period.Monthly]: 'Раз в месяц',
  [Period.OnDebt]: 'По выставлению задолженности',
};

const SILENT = { emitEvent: false };

/** When, how much and until when a vendor's template pays by itself. */
export class AutopaymentFormModel extends FormModel<AutoPaymentInfoModel> {
  private readonly _type = new RadioButtonControlModel<Type>(
    'PaymentType',
    Type.FixedSum,
    [
      new RadioButtonItemModel(
        'С фиксированной суммой',
        Type.FixedSum,
        'Вы сами можете указать сумму платежа',
      ),
      new RadioButtonItemModel(
        'На сумму задолженности',
        Type.Debt,
        'Сумма определяется автоматически по данным о задолженности',
      ),
    ],
    { label: 'Тип автоплатежа', required: true, type: RadioButtonType.Rectangle },
  );
  private readonly _most = new AmountControlModel('MaxAmount', null, {
    label: 'Максимальная сумма',
    showFastButton: false,
    currency: '810',
    hint: 'В случае если сумма задолженности превысит указанную сумму, то спишется только указанная сумма',
  });
  private readonly _period = new RadioButtonControlModel<Period>(
    'PaymentPeriod',
    Period.Monthly,
    periodItems(Type.FixedSum),
    { label: 'Периодичность', required: true, type: RadioButtonType.Rectangle },
  );
  private readonly _day = new SelectControlModel<number>('PaymentDay', null, [], {
    required: true,
  });
  private readonly _end = new DateControlModel('ExpireDate', null, {
    label: 'Дата окончания',
    required: true,
    minDate: startOfDay(addDays(new Date(), 2)),
  });
  private readonly _endless = new ToggleControlModel('Indefinitely', false, { label: 'Бессрочно' });

  constructor(
    /** Whether the vendor lets the client choose between a fixed sum and the debt. */
    readonly canChangePaymentType: boolean,
    readonly onPaymentTypeChanged: (type: Type) => void,
    readonly minAmount?: number,
    readonly maxAmount?: number,
  ) {
    super(() => new AutoPaymentInfoModel());
    this._most.BottomHint = '0 - без ограничений';
    this._most.replaceOptions({ minValue: minAmount, maxValue: maxAmount || undefined });
    offer(this._most, false);
    this._offerDays();
    this.initialize();

    this._most.ValueChanges.subscribe((most) =>
      this._most.replaceOptions({ dontValidateMinValue: !most }),
    );
    this._type.ValueChanges.subscribe((type) => this._followType(type ?? Type.FixedSum));
    this._period.ValueChanges.subscribe(() => this._offerDays());
    this._endless.ValueChanges.subscribe((isEndless) =>
      isEndless ? this.RemoveControls([this._end.Name]) : this.AddControl(this._end),
    );
    this.Form.valueChanges.subscribe(() => this._tellCount());
  }

  get PaymentType(): Type {
    return this._type.CurrentValue ?? Type.FixedSum;
  }

  /** How many payments the settings give; null where they can't be counted. With 0 nothing may be saved. */
  get payNumber(): number | null {
    if (!this.Valid) return null;
    // Whatever sets it off, it pays no later than on the day before its end.
    const end = this._endDate;
    if (end && daysBetween(new Date(), end) < 2) return 0;
    return this._period.CurrentValue === Period.OnDebt ? null : this.countPayNumber();
  }

  /** The order matters: the type resets the period, and the period the day. */
  override fromModel(info: AutoPaymentInfoModel): void {
    this._type.setValue(info.PaymentType);
    this._most.setValue(info.MaxAmount);
    this._period.setValue(info.PaymentPeriod);
    this._day.setValue(info.PaymentDay);
    // One that ends by tomorrow, or is over, must not keep the client from paying by hand.
    const { ExpireDate: end } = info;
    if (end && end < this._end.ControlOptions.minDate) this._end.replaceOptions({ minDate: end });
    this._end.setValue(end ?? null, true, !!end);
    this._endless.setValue(!end);
  }

  override updateModel(info: AutoPaymentInfoModel): void {
    info.PaymentPeriod = this._period.CurrentValue;
    info.PaymentDay = this._day.CurrentValue;
    info.ExpireDate = this._endDate;
    info.PaymentType = this.PaymentType;
    info.MaxAmount = this._most.CurrentValue;
  }

  /** Whether a save would keep another autopayment than this one. */
  differsFrom(saved: AutoPaymentInfoModel): boolean {
    const valuesOf = (info: AutoPaymentInfoModel): unknown[] => [
      info.PaymentType,
      info.PaymentPeriod,
      info.PaymentDay ?? null,
      info.PaymentType === Type.Debt && info.MaxAmount ? info.MaxAmount : 0,
      info.ExpireDate ? formatDate(info.ExpireDate) : null,
    ];
    const now = valuesOf(this.toModel());
    return valuesOf(saved).some((value, index) => value !== now[index]);
  }

  /** The rows of the confirmation. */
  toCheckModel(): { Name: string; Value: string }[] {
    const period = this._period.CurrentValue ?? Period.OnDebt;
    const day = period === Period.Weekly ? this._weekDay?.name : this._day.CurrentValue;
    const row = ({ Label }: ControlModel, Value: string) => [{ Name: Label, Value }];
    return [
      ...(this._isByDebt ? row(this._most, this.getMaxAmount() || 'По сумме задолженности') : []),
      ...row(this._period, periodNames[period]),
      ...row(this._day, String(day ?? '')),
      ...(this._endDate ? row(this._end, this.getDate()) : []),
    ];
  }

  getMaxAmount(): string {
    return this._most.CurrentValue ? formatMoneyText(this._most.CurrentValue, '810') : '';
  }

  getPeriod(): string {
    switch (this._period.CurrentValue) {
      case Period.Monthly:
        return `${this._isByDebt ? 'C ' : ''}${this._day.CurrentValue ?? ''} числа каждого месяца`;
      case Period.Weekly:
        return this._weekDay?.every ?? '';
      default:
        return 'По выставлению счета';
    }
  }

  getDate(): string {
    return this._endDate ? formatDate(this._endDate) : 'Бессрочно';
  }

  countPayNumber(): number | null {
    const [period, day, end] = [this._period.CurrentValue, this._day.CurrentValue, this._endDate];
    return period && day && end ? countPayments(period, day, end) : null;
  }

  protected override getControls(): ControlModel[] {
    return [this._type, this._most, this._period, this._day, this._end, this._endless];
  }

  private get _isByDebt(): boolean {
    return this._type.CurrentValue === Type.Debt;
  }

  private get _endDate(): Date | null {
    return this._endless.CurrentValue ? null : (this._end.CurrentValue ?? null);
  }

  private get _weekDay(): (typeof weekDays)[number] | undefined {
    return weekDays[Number(this._day.CurrentValue) - 1];
  }

  private _followType(type: Type): void {
    this.onPaymentTypeChanged(type);
    offer(this._most, this._isByDebt);
    this._period.setItems(periodItems(type));
    this._period.setValue(this._isByDebt ? Period.OnDebt : Period.Monthly);
  }

  private _offerDays(): void {
    const period = this._period.CurrentValue;
    const isWeekly = period === Period.Weekly;
    const names = isWeekly
      ? weekDays.map(({ name }) => name)
      : Array.from({ length: 31 }, (_, index) => String(index + 1));
    this._day.setValue(null, false, false);
    this._day.Control.markAsUntouched();
    this._day.setItems(names.map((name, index) => new SelectItemModel(index + 1, name)));
    offer(this._day, period !== Period.OnDebt);
    if (period === Period.OnDebt) return;
    this._day.replaceOptions(
      isWeekly
        ? { label: 'День недели', placeholder: 'Выберите день' }
        : {
            label: this._isByDebt ? 'Дата платежа с' : 'Дата платежа',
            placeholder: 'Выберите число',
          },
    );
  }

  private _tellCount(): void {
    const count = this.payNumber;
    this._end.AdditionalLabel =
      count === null ? undefined : `Платеж будет совершен ${count} раз(а)`;
  }
}

function periodItems(type: Type): RadioButtonItemModel<Period>[] {
  return [Period.Monthly, type === Type.Debt ? Period.OnDebt : Period.Weekly].map(
    (period) => new RadioButtonItemModel(periodNames[period], period),
  );
}

/** A control that is not offered is hidden and does not count for the form. */
function offer(control: ControlModel, isOffered: boolean): void {
  control.Visible = isOffered;
  control.setEnableState(isOffered, SILENT);
}
