import { Component, effect, input, output, untracked, ViewEncapsulation } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { asyncScheduler, Observable, observeOn } from 'rxjs';
import { SelectItemModel } from '../../model/select-item-model';
import { ControlSize } from '../../registry/control-component-base';
import { ChoiceField } from '../choosing/choice-field';
import { ControlSheet } from '../choosing/control-sheet';
import { AutocompleteModalComponent } from './autocomplete-modal';
import { readQuery, SelectInputBase } from './select-input-base';

/** A text that is searched for on a screen of its own, and picked there or kept as typed. */
@Component({
  selector: 'string-autocomplete-input',
  imports: [ChoiceField],
  template: `
    <div class="autocomplete-control">
      <choice-field
        class="autocomplete-control__title"
        [class.autocomplete-control__title_textarea]="textarea()"
        [class.is-active]="sheet.isOpen()"
        [size]="size()"
        [locked]="isLocked()"
        [expanded]="sheet.isOpen()"
        [placeholder]="placeholder()"
        (activate)="focus()"
      >
        @if (value(); as value) {
          <span
            class="choice-field__text autocomplete-control__title-selected"
            [class.autocomplete-control__title-selected_textarea]="textarea()"
            [textContent]="value"
          ></span>
        } @else if (placeholder()) {
          <span class="choice-field__placeholder autocomplete-control__title-placeholder">
            {{ placeholder() }}
          </span>
        }
      </choice-field>
    </div>
  `,
  styleUrl: './string-autocomplete-input.scss',
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: StringAutocompleteInput, multi: true }],
})
export class StringAutocompleteInput extends SelectInputBase {
  readonly size = input<ControlSize>('m');
  /** The typed text may become the value. */
  readonly allowInput = input(false);
  /** The typed text becomes the value also when the search is closed without a choice. */
  readonly keepsTyped = input<boolean>();
  readonly showSymbolsCount = input<boolean>();
  readonly highlightSearch = input<boolean>();
  readonly hideSelectTick = input<boolean>();
  /** An empty list doesn't offer the typed text as a row. */
  readonly hideItemsIftheyAreNot = input<boolean>();
  readonly inputMode = input<string>();
  /** The owner's own word on whether it is searching. */
  readonly loading = input<boolean>();
  /** Tells that a query has been answered without a new list. */
  readonly filtered = input<Observable<unknown>>();
  /** Each event announces the option of the present value again; the form hears nothing. */
  readonly selectItem = input<Observable<unknown>>();

  readonly focused = output<boolean>();
  readonly setDescription = output<string>();
  /** The option that the client has picked, or made by typing. */
  readonly itemSelectedEvent = output<SelectItemModel>();

  protected readonly sheet = new ControlSheet();
  private _modal?: AutocompleteModalComponent;
  private _selected: SelectItemModel | null = null;
  private _hasAsked = false;
  /** Typed into an empty field, and left without a choice: the next search goes on from there. */
  private _leftQuery = '';

  constructor() {
    super();
    effect(() => {
      const [items, loading] = [this.options(), !!this.loading()];
      untracked(() => this._modal?.setItems(items, loading || this.isTyping()));
    });
    effect((onCleanup) => {
      const answers = this.filtered()?.subscribe(() =>
        this._modal?.loading.set(!!this.loading() || this.isTyping()),
      );
      const requests = this.selectItem()
        ?.pipe(observeOn(asyncScheduler))
        .subscribe(() => this._announce(this._present()));
      onCleanup(() => [answers, requests].forEach((listener) => listener?.unsubscribe()));
    });
  }

  /** Opens the search. */
  focus(): void {
    if (this.isLocked()) return;
    const modal = this.sheet.open(AutocompleteModalComponent, {
      height: 'full',
      onDismiss: () => this._giveUp(),
    });
    if (!modal) return;
    this._modal = modal;
    this._hasAsked = false;
    modal.initialize(
      {
        placeholder: this.placeholder(),
        label: this.label(),
        allowInput: this.allowInput(),
        maxLength: this.maxLength(),
        tvMask: this.mask(),
        textarea: this.textarea(),
        showSymbolsCount: this.showSymbolsCount(),
        highlightSearch: this.highlightSearch(),
        inputMode: this.inputMode(),
        hideSelectTick: this.hideSelectTick(),
        hideItemsIftheyAreNot: this.hideItemsIftheyAreNot(),
      },
      this._present(),
      this._leftQuery,
    );
    modal.setItems(this.options(), !!this.loading());
    modal.changeQuery.subscribe((text) => this.valueChange(text));
    modal.clear.subscribe(() => this.sendQuery(''));
    modal.itemSelected.subscribe((item) => this._end(item));
    modal.submit.subscribe((text) => {
      this.flushQuery();
      this._end(this._itemFor(this._read(text)));
    });
    if (!this.value() && this._leftQuery) this.sendQuery(this._read(this._leftQuery));
  }

  protected itemSelected(item: SelectItemModel | null): void {
    this._selected = item;
    this.setDescription.emit(item?.Description ?? '');
    this.setValue(item?.Value ?? null);
  }

  /** The search begins with the first key: until it is answered, the typed text is no result. */
  protected override valueChange(text: string): void {
    this._modal?.startSearch();
    super.valueChange(text);
  }

  protected override sendQuery(query: string): void {
    this._hasAsked = true;
    this._modal?.startSearch();
    super.sendQuery(query);
  }

  private _end(item: SelectItemModel | null): void {
    this.dropQuery();
    this._leftQuery = '';
    this._modal = undefined;
    this.sheet.close();
    if (this.isLocked()) return;
    this.itemSelected(item);
    this._announce(item);
  }

  /** Closed without a choice: from now on the options must fit the form's value again, not the query. */
  private _giveUp(): void {
    const text = this._modal?.query() ?? '';
    const typed = this._read(text);
    if (this.keepsTyped() && typed && typed !== this.value()) this._end(this._itemFor(typed));
    else this._leftQuery = this.value() ? '' : text;
    this.dropQuery();
    this._modal = undefined;
    if (this._hasAsked) this.sendQuery(this.value() ?? '');
    this.onTouched();
    this.focused.emit(false);
  }

  private _announce(item: SelectItemModel | null): void {
    this.focused.emit(false);
    this.setDescription.emit(item?.Description ?? '');
    if (item) this.itemSelectedEvent.emit(item);
  }

  private _read(text: string): string {
    return readQuery(text, this.mask() ?? this.textarea());
  }

  /** What a submitted text stands for. */
  private _itemFor(query: string): SelectItemModel | null {
    if (!query) return null;
    const present = this._present();
    if (present?.Value === query) return present;
    const options = this.options() ?? [];
    if (options.length === 1 && options[0].Value === query) return options[0];
    if (this.allowInput()) return new SelectItemModel(query, query);
    return present?.Name === query ? present : null;
  }

  /** The option of the form's value. */
  private _present(): SelectItemModel | null {
    const value = this.value();
    if (!value) return null;
    const known = [this._selected, ...(this.options() ?? [])];
    return known.find((item) => item?.Value === value) ?? new SelectItemModel(value, value);
  }
}
