import { Subject } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';

/** A chip that names the value of one control of a filter, and drops it on a tap. */
export class FilterBarItemModel {
  readonly DefaultValue: unknown;
  /** Tells the control's name when the chip has been dropped. */
  readonly DropBar = new Subject<string>();

  /** Without a default value, it is the one that the control has now. */
  constructor(
    readonly Control: ControlModel,
    defaultValue?: unknown,
  ) {
    this.DefaultValue = defaultValue ?? Control.getValue();
  }

  /** Plain text: that of a search is the client's own. */
  get title(): string {
    const control = this.Control;
    const search = this._search;
    if (search) return search.ActiveSearchBtn ? (search.CurrentValue ?? '') : search.PrevValue;
    if (control instanceof DateRangeControlModel) {
      return control.rangeName || control.getRangeName(control.CurrentValue);
    }
    if (control instanceof SelectControlModel && namedByItem.includes(control.Name)) {
      return control.ListItems.find(({ Value }) => Value === control.CurrentValue)?.Name ?? '';
    }
    return control.Label;
  }

  /** The value is off its default. Periods are compared by their days. */
  get showBar(): boolean {
    if (this.Control.Readonly) return false;
    const value: unknown = this.Control.CurrentValue;
    const start = this.DefaultValue;
    if (value instanceof DateRange && start instanceof DateRange) {
      return value.toString() !== start.toString();
    }
    if (typeof start === 'object') return JSON.stringify(value ?? null) !== JSON.stringify(start);
    return (value ?? '') !== (start ?? '');
  }

  /** A search has its chip only while it is applied. */
  get showBarFilter(): boolean {
    return this._search?.ShowSearchBar ?? this.showBar;
  }

  dropFilter(): void {
    this.Control.setValue(this.DefaultValue);
    this.DropBar.next(this.Control.Name);
  }

  private get _search(): TextControlModel | undefined {
    const control = this.Control;
    return control instanceof TextControlModel && control.Name === 'Search' ? control : undefined;
  }
}

const namedByItem = ['BalanceType', 'Type', 'TransferType', 'OperType'];
