import { computed, DestroyRef, Directive, inject, input, output, signal } from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';
import { SelectItemModel } from '../../model/select-item-model';
import { withoutGroups } from '../../model/string-autocomplete-input-control-model';

const QUERY_PAUSE = 500;

/**
 * What a typed text asks for, and stands for in the form. A mask groups the digits by itself, and
 * in a text of several lines, such as a payment's purpose, each group may be a number of its own.
 */
export function readQuery(text: string, keepsGroups?: MaskOptions | boolean): string {
  return keepsGroups ? text.trim() : withoutGroups(text.trim());
}

/** A field whose value is searched for: its tie to the form, and the query that it tells its owner. */
@Directive()
export abstract class SelectInputBase implements ControlValueAccessor {
  readonly options = input<SelectItemModel[]>();
  readonly mask = input<MaskOptions>();
  readonly placeholder = input('');
  readonly readonly = input(false);
  readonly maxLength = input<number>();
  readonly textarea = input(false);
  readonly label = input('');
  /** The query, after a pause in typing. The owner answers with the options for it. */
  readonly inputQuery = output<string>();

  /** What the form holds, and nothing else ever: a query lives in the search. */
  protected readonly value = signal<string | null>(null);
  protected readonly isDisabled = signal(false);
  protected readonly isLocked = computed(() => this.isDisabled() || this.readonly());
  protected onTouched: () => void = () => {};

  private _onChange?: (value: string | null) => void;
  private _isUntold = false;
  private _waiting?: { query: string; timer: ReturnType<typeof setTimeout> };

  constructor() {
    inject(DestroyRef).onDestroy(() => this.dropQuery());
  }

  /** A whole option written by the form is chosen, and the form gets its `Value` back. */
  writeValue(value: string | Partial<SelectItemModel> | null | undefined): void {
    if (value && typeof value === 'object') {
      const { Value = '', Name = '', Description } = value;
      this.itemSelected(new SelectItemModel(Value, Name, Description));
    } else {
      this.value.set(value || null);
    }
  }

  registerOnChange(onChange: (value: string | null) => void): void {
    this._onChange = onChange;
    if (this._isUntold) onChange(this.value());
    this._isUntold = false;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  protected abstract itemSelected(item: SelectItemModel | null): void;

  protected setValue(value: string | null): void {
    this.value.set(value);
    this._isUntold = !this._onChange;
    this._onChange?.(value);
    this.onTouched();
  }

  /** The client is still typing: what comes now answers an earlier query. */
  protected isTyping(): boolean {
    return !!this._waiting;
  }

  /** The client has changed the query's text. */
  protected valueChange(text: string): void {
    this.dropQuery();
    const query = readQuery(text, this.mask() ?? this.textarea());
    this._waiting = { query, timer: setTimeout(() => this.flushQuery(), QUERY_PAUSE) };
  }

  /** Tells a query that still waits for its pause. */
  protected flushQuery(): void {
    if (this._waiting) this.sendQuery(this._waiting.query);
  }

  protected sendQuery(query: string): void {
    this.dropQuery();
    this.inputQuery.emit(query);
  }

  protected dropQuery(): void {
    clearTimeout(this._waiting?.timer);
    this._waiting = undefined;
  }
}
