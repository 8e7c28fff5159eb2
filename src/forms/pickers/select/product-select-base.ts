import {
  DestroyRef,
  Directive,
  inject,
  input,
  OnChanges,
  SimpleChanges,
  Type,
} from '@angular/core';
import { ModalHeight } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { isNil } from '@bank/core/utils/values';
import { ControlSheet } from '../../controls/choosing/control-sheet';
import { ProductFacts, ProductOption } from './product-facts';
import { SelectField } from './select-field';

/** The base of selects that choose one option in a sheet; the options may be the client's products. */
@Directive()
export abstract class ProductSelectBase extends SelectField<ProductOption> implements OnChanges {
  /** "object": the form gets the option; "string": its `Value`. */
  readonly resultValue = input<string | undefined>('object');
  readonly showDescription = input<boolean>();
  readonly valuePrefix = input('');
  readonly valueSuffix = input('');

  protected readonly sheet = new ControlSheet();
  protected readonly facts = new ProductFacts();
  private _firstPush?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => clearTimeout(this._firstPush));
  }

  override ngOnChanges(changes: SimpleChanges): void {
    super.ngOnChanges(changes);
    if (!changes['options']) return;
    // A bare value may have come before its option.
    const selected = this._optionOf(this.selected());
    if (selected !== this.selected()) this.setSelection(selected);
    // A chosen product that has left the list is still shown, so its balance must not grow old.
    const shown = new Set(this.options());
    if (selected && typeof selected === 'object') shown.add(selected);
    this.facts.lookUpBalances(shown);
  }

  override writeValue(value: unknown): void {
    super.writeValue(this._optionOf(value));
  }

  /** A form that starts with a choice hears of it once, as if it had just been made. */
  override registerOnChange(propagateChange: (value: unknown) => void): void {
    super.registerOnChange(propagateChange);
    clearTimeout(this._firstPush);
    const first = this.selected();
    if (isNil(first)) return;
    this._firstPush = setTimeout(() => {
      if (this.selected() === first) propagateChange(first);
    });
  }

  /** Opens the list. */
  abstract show(): void;

  selectValue(option: ProductOption): void {
    this.choose(option, this.normalizeSelectedValue(option));
  }

  resetValue(event?: Event): void {
    event?.stopPropagation();
    this.setSelection(null);
    this.propagateChange(null);
    this.selectedValueChanged.emit(null);
  }

  normalizeSelectedValue(option: ProductOption): unknown {
    return this.resultValue() === 'string' ? option.Value : option;
  }

  /** Opens a list for the caller to initialise, unless there is nothing to choose. */
  protected openList<List extends ModalComponentBase<ProductOption>>(
    type: Type<List>,
    height?: ModalHeight,
  ): List | undefined {
    if (!this.canEdit() || !this.getOptions().length) return undefined;
    const list = this.sheet.open(type, { height, onDismiss: () => this.onTouched() });
    list?.submit.subscribe((option) => {
      // First, so that whoever hears of the choice may open a list of their own.
      this.sheet.close();
      this.selectValue(option);
    });
    return list;
  }

  /** A missing value is no choice, although products have no `Value` either. */
  private _optionOf(value: unknown): ProductOption | null {
    if (isNil(value)) return null;
    // A hidden option last: while the form holds its value, the field has to name it.
    const options = [...this.getOptions(), ...(this.options() ?? [])];
    const named = options.find(({ Value }) => Value === value);
    return named ?? (value === '' ? null : (value as ProductOption));
  }
}
