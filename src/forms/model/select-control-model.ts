import { ValidatorFn, Validators } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { isEmpty, isNil } from '@bank/core/utils/values';
import { FormValidators } from '../validation/form-validators';
import { SelectControlModelBase } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';
import { SelectItemModel } from './select-item-model';

export interface SelectControlModelOptions extends ControlModelOptions {
  /** The value is the chosen item itself. Read once, when the model is made. */
  disableFormatter?: boolean;
  /** Several items can be chosen. */
  multi?: boolean;
  resultValue?: string;
  valuePrefix?: string;
  valueSuffix?: string;
  showListFromRight?: boolean;
  modalOverlay?: boolean;
  isSearch?: boolean;
  searchPlaceholder?: string;
  hintCaption?: string;
  highlightSearch?: boolean;
  showDescription?: boolean;
  regexp?: string | RegExp;
}

/** A choice from a list: the field holds the item, the form gets the item's value. */
// Lists offer values of every kind.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class SelectControlModel<Value = any> extends SelectControlModelBase<Value | null> {
  declare ControlOptions: SelectControlModelOptions;
  @tracked accessor ListItems: SelectItemModel[] = [];
  /** When set, only the items with these names are offered. */
  @tracked accessor ItemNamesForShow: string[] | undefined;
  @tracked accessor Multi = false;
  @tracked accessor ResultValue = 'object';
  @tracked accessor ValuePrefix = '';
  @tracked accessor ValueSuffix = '';
  @tracked accessor ShowListFromRight = false;
  @tracked accessor ModalOverlay = false;
  @tracked accessor IsSearch = false;
  @tracked accessor SearchPlaceholder: string | undefined;
  @tracked accessor HighlightSearch: boolean | undefined;
  @tracked accessor ShowDescription: boolean | undefined;
  readonly HintCaption: string | undefined;
  readonly DisableFormatter: boolean;
  /** A value that came before the items: the first list decides what it names. */
  DefaultValue: Value | undefined;
  AutoSelectItem = false;

  constructor(
    name: string,
    value?: Value | null,
    items?: SelectItemModel[] | null,
    options?: SelectControlModelOptions,
    type: string = ControlType.Select,
  ) {
    super(name, type, value, options);
    this.ListItems = items ?? [];
    this.DisableFormatter = !!options?.disableFormatter;
    this.HintCaption = options?.hintCaption;
    this.Placeholder = options?.placeholder ?? 'Выберите';
    this.start(value, options);
  }

  override setOptions(options?: SelectControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    if (!options) return;
    this.ResultValue = options.resultValue ?? 'object';
    this.ValuePrefix = options.valuePrefix || this.ValuePrefix;
    this.ValueSuffix = options.valueSuffix || this.ValueSuffix;
    this.ShowListFromRight = options.showListFromRight ?? this.ShowListFromRight;
    this.SearchPlaceholder = options.searchPlaceholder || this.SearchPlaceholder;
    this.ShowDescription = options.showDescription;
    // These can only be switched on.
    this.Multi ||= !!options.multi;
    this.ModalOverlay ||= !!options.modalOverlay;
    this.IsSearch ||= !!options.isSearch;
    this.HighlightSearch ||= options.highlightSearch;
  }

  /** Replaces the list; the first one also settles a value that came before it. */
  setItems(items: SelectItemModel[]): void {
    this.ListItems = items;
    if (!this.AutoSelectItem || !items.length) return;
    const value = this.DefaultValue;
    this.DefaultValue = undefined;
    this.AutoSelectItem = false;
    this.setValue(value, true, false);
  }

  override setValue(value: Value | null | undefined, emit = true, touch = true): void {
    const isEarly = !this.ListItems?.length && !isNil(value) && typeof value !== 'object';
    this.AutoSelectItem = isEarly;
    this.DefaultValue = isEarly ? value : undefined;
    super.setValue(value, emit, touch);
  }

  /** Also forgets a value that still waits for its list. */
  override resetValue(): void {
    this.AutoSelectItem = false;
    this.DefaultValue = undefined;
    super.resetValue();
  }

  hideSomeAndShowOtherItems(...values: unknown[]): void {
    for (const item of this.ListItems) item.Visible = !values.includes(item.Value);
  }

  showSomeAndHideOtherItems(...values: unknown[]): void {
    for (const item of this.ListItems) item.Visible = values.includes(item.Value);
  }

  protected override viewFormat(value: Value | null | undefined): unknown {
    if (this.Multi) return this.ListItems.filter((item) => item.Selected);
    if (isNil(value) || typeof value === 'object') return value;
    return this.ListItems?.find((item) => item.Value === value);
  }

  protected override modelFormat(view: unknown): Value | null {
    // With the result "string" the field hands over the item's value by itself.
    if (!isNil(view) && view !== '' && typeof view !== 'object') return view as Value;
    if (isEmpty(view)) return null;
    return this.Multi || this.DisableFormatter
      ? (view as Value)
      : (view as SelectItemModel<Value>).Value;
  }

  protected override getValidators(options?: SelectControlModelOptions): ValidatorFn[] {
    if (!options) return [];
    return [
      ...(options.required === true ? [Validators.required] : []),
      ...(options.regexp ? [FormValidators.regexpSelectItem(options.regexp)] : []),
      ...(options.customValidators ?? []),
    ];
  }
}
