/*
 * Gathers the data of a new receipt: the day of the sale, the buyer and a list of service lines,
 * each a form of its own. The source of the income decides which buyer fields are shown, and a
 * subscription made in the constructor keeps them in step with it. The form is filled by hand or,
 * through `fillFromStatement()`, from an incoming payment whose key then travels with the receipt.
 * `updateModel()` finally turns the values into the dto, with empty buyer fields as null.
 */
import { clampDay } from '@bank/core/dates/calendar';
import { fromKopecks, toKopecks } from '@bank/core/money/kopecks';
import { printableCurrencySign } from '@bank/core/money/text-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import { ControlModel } from '@bank/forms/model/control-model';
import { CalendarView } from '@bank/forms/model/control-type';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { RequisiteRegExps } from '@bank/operations/requisite-reg-exps';
import { SelfEmployedIncomeDto, SelfEmployedIncomeType } from './records';
import { SelfEmployedServiceFormModel } from './service-form-model';

/** The most service lines that a receipt takes. */
const MOST_SERVICES = 6;

/** What the tax service wants to know of the buyer, by the source of the income. */
const buyerFields: Record<SelfEmployedIncomeType, readonly string[]> = {
  [SelfEmployedIncomeType.Individual]: [],
  [SelfEmployedIncomeType.LegalEntity]: ['CustomerOrganization', 'Inn'],
  [SelfEmployedIncomeType.ForeignAgency]: ['CustomerOrganization'],
};

/** A new income receipt. */
export class SelfEmployedCheckCreateFormModel extends FormModel<SelfEmployedIncomeDto> {
  /**
   * Adding and removing assign a new array, because a change inside the old one would not pass
   * through the tracked accessor.
   */
  @tracked accessor services: readonly SelfEmployedServiceFormModel[] = [];
  /** The key of the bank operation that the receipt is made from. */
  statementId?: string;

  /** `_inn` is the client's own. */
  constructor(private readonly _inn: string) {
    super(() => ({}) as SelfEmployedIncomeDto);
    this.initialize();
    // Brings the buyer's fields in line with the initial source, Individual, which hides both; the
    // subscription below sees to later changes.
    this.setValidationFromIncomeType(SelfEmployedIncomeType.Individual);
    this.addService();
    this.valueChanges<SelfEmployedIncomeType>('IncomeType').subscribe((type) =>
      this.setValidationFromIncomeType(type),
    );
  }

  /**
   * The service lines are not among this form's controls, so their validity has to be asked for
   * separately.
   */
  get postIncomeValid(): boolean {
    return this.Valid && this.services.every((service) => service.Valid);
  }

  /** The receipt's total, in roubles. */
  get amountAll(): number {
    // Multiplies in kopecks to keep fractions of a rouble exact: 150.5 taken 3 times is 15050 * 3
    // = 45150, which is 451.5 roubles.
    const sums = this.services.map((service) => {
      const amount = service.getFormValue<number>('Amount');
      const quantity = service.getFormValue<string>('Quantity');
      // A line without a price, or with a quantity that is no number, counts as 0, so the total
      // can be read while the client is still typing.
      return isNil(amount) ? 0 : toKopecks(amount) * (Number(quantity) || 0);
    });
    return fromKopecks(Math.round(sums.reduce((total, sum) => total + sum, 0)));
  }

  /**
   * Writes into the first service line, which the constructor has added, and overwrites its name;
   * other lines stay as they are.
   */
  fillFromStatement(operation: StatementItemModel): void {
    const [service] = this.services;
    const { Title, Description, Amount, BusinessDateTime, Currency } = operation;
    this.statementId = operation.selfEmployedCheckId;
    // A receipt counts in roubles: what came in another currency is for the client to convert.
    const sign = printableCurrencySign(Currency);
    // A payment without a currency sign is taken for roubles. One in dollars leaves the price that
    // the line already had.
    if (!sign || sign === '₽') service.setFormValue('Amount', Amount);
    service.setFormValue('Name', [Title, Description].filter(Boolean).join(', '));
    // West of Moscow the bank's day begins before the phone's, and no sale lies in the future.
    const day = BusinessDateTime && clampDay(BusinessDateTime, undefined, new Date());
    this.setFormValue('OperationTime', day);
  }

  /** A hidden field of the buyer is not required, and loses its value. */
  setValidationFromIncomeType(type: SelfEmployedIncomeType): void {
    // A source that is not in the table, such as an emptied field, hides the whole buyer.
    const shown = buyerFields[type] ?? [];
    // The list of the legal entity serves as the list of buyer fields that can be switched. A
    // field added for another source alone would not be shown or hidden here.
    for (const name of buyerFields[SelfEmployedIncomeType.LegalEntity]) {
      const visible = shown.includes(name);
      const control = this.getControl(name);
      // `updateModel()` reads these fields whether they are visible or not, so the reset is what
      // keeps a former buyer out of the receipt. Going from a legal entity to a foreign one clears
      // the INN and keeps the organization.
      if (!visible) control?.resetValue();
      control?.replaceOptions({ visible, required: visible });
    }
  }

  addService(): void {
    // With six lines a further call does nothing and reports nothing.
    if (this.services.length >= MOST_SERVICES) return;
    this.services = [...this.services, new SelfEmployedServiceFormModel()];
  }

  removeService({ giud }: SelfEmployedServiceFormModel): void {
    this.services = this.services.filter((service) => service.giud !== giud);
  }

  override updateModel(dto: SelfEmployedIncomeDto): void {
    const now = new Date();
    // The form knows the day, the clock gives the time: 8 March sent at 14:05:30 becomes 8 March
    // 14:05:30 on the phone, and then goes out in UTC. The copy keeps `setHours()` from changing
    // the date that the control holds.
    const time = new Date(this.getFormValue<Date>('OperationTime') ?? now);
    time.setHours(now.getHours(), now.getMinutes(), now.getSeconds());
    dto.inn = this._inn;
    if (this.statementId) dto.statementId = this.statementId;
    dto.customerInn = this.getFormValue('Inn') || null;
    dto.customerOrganization = this.getFormValue('CustomerOrganization') || null;
    dto.incomeType = this.getFormValue('IncomeType') ?? SelfEmployedIncomeType.Individual;
    dto.operationTime = time.toISOString();
    dto.services = [this.services[0].toModel()];
  }

  /**
   * `CheckDate` is there to be read: it is readonly, and `updateModel()` does not send it.
   */
  protected override getControls(): ControlModel[] {
    const now = new Date();
    const { Individual, LegalEntity, ForeignAgency } = SelfEmployedIncomeType;
    return [
      new DateControlModel('OperationTime', null, {
        required: true,
        label: 'Дата продажи',
        placeholder: 'ДД.ММ.ГГГГ',
        initialView: CalendarView.Days,
        maxDate: now,
      }),
      new SelectControlModel(
        'IncomeType',
        Individual,
        [
          new SelectItemModel(Individual, 'Физическое лицо'),
          new SelectItemModel(LegalEntity, 'Юридическое лицо'),
          new SelectItemModel(ForeignAgency, 'Иностранная организация'),
        ],
        { required: true, label: 'Источник дохода' },
      ),
      new TextControlModel('CustomerOrganization', '', { label: 'Заказчик' }),
      new TextControlModel('Inn', '', {
        label: 'ИНН получателя',
        placeholder: 'Введите значение ИНН',
        // A number would lose the zero with which an INN may begin.
        inputMode: 'numeric',
        regexpReplaceMask: /\D/,
        maxLength: 12,
        regexp: RequisiteRegExps.innRecipientPostIncome,
        customValidators: [FormValidators.innValidator],
      }),
      new DateControlModel('CheckDate', now, {
        label: 'Дата чека',
        initialView: CalendarView.Days,
        readonly: true,
      }),
    ];
  }
}
