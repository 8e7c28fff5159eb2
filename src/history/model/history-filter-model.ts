/*
 * Narrows a list of history rows by a search text, a kind of transfer and a period. `getControls`
 * supplies a control for each of them, and the constructor puts a chip over each control. A
 * dropped chip is announced through `OnChangeResetItemBar`, and a change of the form raises
 * `IsChanged`, without which `resetFilter` does nothing.
 */
import { merge, Observable, Subject } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { tracked } from '@bank/core/reactive/tracked';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { DateRangePresetName } from '@bank/forms/pickers/date/date-range-presets';
import { TransferType } from '@bank/operations/transfer-type';
import { FilterBarItemModel } from './filter-bar-item-model';
import { HistoryStatementItemModel } from './history-statement-item-model';
import { HistoryTokenType } from './history-token-type';
import { monthAndADay } from './month-and-a-day';

export interface HistoryFilterValues {
  Search?: string;
  Type?: string;
  DateRange?: DateRange | null;
}

/**
 * The type that restricts nothing; `filter` treats it like a missing one.
 */
const ALL = 'All';

/** The filter of a list of payments or of transfers, applied on the phone. */
export class HistoryFilterModel extends FormModel<HistoryFilterValues> {
  /**
   * Raised by a change of the form and lowered in `resetFilter` alone, so it stays true when the
   * client puts the old values back by hand.
   */
  @tracked accessor IsChanged = false;
  readonly filterBarItems: FilterBarItemModel[];
  private readonly _dropped = new Subject<void>();
  /** Fires when a chip has been dropped. */
  readonly OnChangeResetItemBar: Observable<void> = this._dropped;

  constructor(private readonly _listType: 'payment' | 'transfer') {
    super(() => ({}));
    // `_listType` is assigned once `super` has returned, and `getControls` reads it, so the
    // controls can't be built any earlier.
    this.initialize();
    // The chips need a filled `ControlsMap`, and each takes the value its control has at this
    // moment as its default.
    this.filterBarItems = ['DateRange', 'Type', 'Search'].map(
      (name) => new FilterBarItemModel(this.ControlsMap.get(name) as ControlModel),
    );
    merge(...this.filterBarItems.map(({ DropBar }) => DropBar)).subscribe(() =>
      this._dropped.next(),
    );
    this.Form.valueChanges.subscribe(() => (this.IsChanged = true));
  }

  get showFilterBar(): boolean {
    return this.filterBarItems.some((item) => item.showBar);
  }

  filter(rows: readonly HistoryStatementItemModel[]): HistoryStatementItemModel[] {
    const { Search = '', Type, DateRange: period } = this.toModel();
    // The type counts in a list of transfers only: with "ToCard" chosen, a list of payments still
    // passes rows of every kind.
    const kind = this._listType === HistoryTokenType.transfer && Type !== ALL ? Type : undefined;
    const text = normalizeForSearch(Search);
    // A row has to pass all three tests, and an unset one passes everything. A row without a date
    // fails any period. A search matches a part of a word, so "2672" finds the vendor account
    // 26727.
    return rows.filter(
      (row) =>
        (!kind || (!!row.Type && row.TransferType === kind)) &&
        (!period || (!!row.DocDate && period.isInRange(row.DocDate))) &&
        (!text || row.searchKeywordGroup.some((word) => normalizeForSearch(word).includes(text))),
    );
  }

  resetFilter(): void {
    if (!this.IsChanged) return;
    // These assignments change the form and thereby raise `IsChanged`, so the flag has to be
    // lowered after them.
    this.fromModel({ Search: '', Type: ALL, DateRange: monthAndADay() });
    this.IsChanged = false;
  }

  override fromModel(values: HistoryFilterValues): void {
    this.setFormValue('Search', values.Search);
    this.setFormValue('Type', values.Type);
    this.setFormValue('DateRange', values.DateRange);
  }

  /**
   * Fills the object it is given; an absent search becomes an empty text.
   */
  override updateModel(values: HistoryFilterValues): void {
    values.Search = this.getFormValue('Search') ?? '';
    values.Type = this.getFormValue('Type');
    values.DateRange = this.getFormValue('DateRange');
  }

  override getControls(): ControlModel[] {
    const period = new DateRangeControlModel('DateRange', monthAndADay(), {
      required: false,
      label: 'Дата операций',
      format: 'DD.MM.YYYY',
      maxDate: new Date(),
    });
    period.setRanges([
      DateRangePresetName.week,
      DateRangePresetName.month,
      DateRangePresetName.quarter,
    ]);
    const isPayments = this._listType === HistoryTokenType.payment;
    // `filter` compares these values with a row's `TransferType` as they are, so they have to be
    // the same strings.
    const kinds = [
      new SelectItemModel(ALL, 'Все'),
      new SelectItemModel(TransferType.ToAccount, 'На счет'),
      new SelectItemModel(TransferType.ToMyAccount, 'На свой счет'),
      new SelectItemModel(TransferType.ToCard, 'На карту'),
      new SelectItemModel(TransferType.PaymentOrder, 'Перевод по реквизитам'),
      new SelectItemModel(TransferType.TransferNspk, 'Перевод по номеру телефона'),
    ];
    return [
      new TextControlModel('Search', '', {
        required: false,
        hint: '',
        placeholder: isPayments ? 'Поиск по платежам' : 'Поиск по переводам',
      }),
      period,
      new SelectControlModel('Type', ALL, kinds, {
        required: true,
        label: 'Движение средств',
        showLabel: false,
        placeholder: 'Выбрать тип операции',
      }),
    ];
  }
}
