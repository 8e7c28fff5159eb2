import {
  booleanAttribute,
  computed,
  Directive,
  input,
  OnChanges,
  output,
  signal,
  SimpleChanges,
} from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';
import { ControlSize } from '../../registry/control-component-base';

/** What every select reads of an option. */
export interface SelectOption {
  Name?: string;
  Value?: unknown;
  Description?: string;
  IsDisabled?: boolean;
  /** Only `false` hides an option. */
  Visible?: boolean;
}

/** The core of every select: its options, its selection, and its tie to a form's control. */
@Directive()
export abstract class SelectField<Option extends SelectOption>
  implements ControlValueAccessor, OnChanges
{
  readonly options = input<readonly Option[] | null>();
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly placeholder = input('');
  readonly size = input<ControlSize>('m');
  /** Shows an option as chosen without telling anybody: for a select outside a form. */
  readonly selectedValue = input<Option | null>();
  /** True empties what the field shows without telling anybody. */
  readonly refresh = input(false);
  /** Of the options present, only those with these names stay visible; an emptied list shows all. */
  readonly itemNamesForShow = input<readonly string[] | null>();

  /** Every change of the selection, also one written by the form. */
  // An option or its value, as the form is to get it.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  readonly selectedValueChanged = output<any>();

  private readonly _selection = signal<Option | null>(null);
  private readonly _isDisabled = signal(false);

  readonly selected = this._selection.asReadonly();
  readonly isDisabled = this._isDisabled.asReadonly();
  readonly canEdit = computed(() => !this.isDisabled() && !this.readonly());

  protected propagateChange: (value: unknown) => void = () => {};
  protected onTouched: () => void = () => {};

  ngOnChanges({ selectedValue, refresh, itemNamesForShow }: SimpleChanges): void {
    if (selectedValue) this.setSelection(this.selectedValue() ?? null);
    if (refresh && this.refresh()) this._selection.set(null);
    if (itemNamesForShow) this._showNamed(itemNamesForShow.firstChange);
  }

  /** The options that are offered now. */
  getOptions(): Option[] {
    return (this.options() ?? []).filter(({ Visible }) => Visible !== false);
  }

  writeValue(value: unknown): void {
    this.setSelection((value ?? null) as Option | null);
    this.selectedValueChanged.emit(this.selected());
  }

  registerOnChange(propagateChange: (value: unknown) => void): void {
    this.propagateChange = propagateChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this._isDisabled.set(isDisabled);
  }

  /** The client's choice; a disabled option and a locked field change nothing. */
  protected choose(option: Option, value: unknown = option): void {
    if (!this.canEdit() || option.IsDisabled) return;
    this.setSelection(option);
    this.propagateChange(value);
    this.selectedValueChanged.emit(value);
  }

  protected setSelection(option: Option | null): void {
    this._selection.set(option);
    this.onSelectValue(option);
  }

  /** Hears every new selection. */
  protected onSelectValue(_option: Option | null): void {}

  private _showNamed(isFirst: boolean): void {
    const names = this.itemNamesForShow() ?? [];
    // No names from the start: the options' own flags hold.
    if (isFirst && !names.length) return;
    for (const option of this.options() ?? []) {
      option.Visible = !names.length || names.includes(option.Name ?? '');
    }
  }
}
