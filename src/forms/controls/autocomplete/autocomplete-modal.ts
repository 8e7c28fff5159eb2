/*
 * Shows the search text and the rows found for it, and reports what the client does through
 * streams. `initialize` must run before the owner subscribes to `changeQuery`, or the opening text
 * would count as typing. After that `startSearch` raises the waiting mark, and `setItems` brings
 * rows and says whether waiting goes on. Rows, free text and highlighting are all computed from
 * the signals these methods set.
 */
import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SetFocusDirective } from '@bank/ui-kit/directives/set-focus.directive';
import { TvTextAutoSizeDirective } from '@bank/ui-kit/directives/text-auto-size.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';
import { TvMask } from '@bank/ui-kit/masks/tv-mask.directive';
import { HighlightPipe } from '@bank/ui-kit/pipes/highlight.pipe';
import { SelectItemModel } from '../../model/select-item-model';
import { OptionList } from '../choosing/option-list';
import { OptionRow } from '../choosing/option-row.directive';
import { readQuery } from './select-input-base';

/** Rows are drawn so many at a time. */
const WINDOW = 100;

/**
 * A snapshot taken when the search opens: inputs that the owner changes later don't reach an open
 * screen.
 */
export interface AutocompleteOptions {
  placeholder?: string;
  label?: string;
  allowInput?: boolean;
  maxLength?: number;
  tvMask?: MaskOptions;
  textarea?: boolean;
  showSymbolsCount?: boolean;
  highlightSearch?: boolean;
  inputMode?: string;
  hideSelectTick?: boolean;
  hideItemsIftheyAreNot?: boolean;
}

/** The search screen of an autocomplete. It neither filters nor writes a value; `submit` carries the typed text. */
@Component({
  selector: 'autocomplete-modal',
  imports: [
    HighlightPipe,
    LoaderComponent,
    OptionList,
    OptionRow,
    ReactiveFormsModule,
    SetFocusDirective,
    SvgComponent,
    TvMask,
    TvTextAutoSizeDirective,
    UiButtonComponent,
  ],
  templateUrl: './autocomplete-modal.html',
  styleUrl: './autocomplete-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AutocompleteModalComponent extends ModalComponentBase<string> {
  protected readonly field = new FormControl('', { nonNullable: true });
  /** Every change of the query's text: typed, pasted or dictated. */
  readonly changeQuery = this.field.valueChanges;
  /**
   * Carries listed options and those made from typed text alike, so the owner ends the search in
   * one way for both.
   */
  readonly itemSelected = new Subject<SelectItemModel>();
  /** The query has been emptied with the cross. */
  readonly clear = new Subject<void>();
  readonly loading = signal(false);

  protected readonly options = signal<AutocompleteOptions>({});
  protected readonly selected = signal<SelectItemModel | null>(null);
  protected readonly items = signal<readonly SelectItemModel[]>([]);
  protected readonly limit = signal(WINDOW);
  readonly query = toSignal(this.changeQuery, { initialValue: '' });

  /**
   * Only an explicit `false` hides a row; an option with `Visible` undefined is drawn. Hidden rows
   * are removed before the cut, so they take no place in the window.
   */
  protected readonly LimitedItems = computed(() =>
    this.items()
      .filter(({ Visible }) => Visible !== false)
      .slice(0, this.limit()),
  );
  /**
   * A window that isn't full means that nothing is left: 250 rows under a limit of 300 end the
   * list.
   */
  protected readonly showMoreDisable = computed(() => this.LimitedItems().length < this.limit());
  protected readonly sought = computed(() => {
    const { tvMask, textarea } = this.options();
    return readQuery(this.query(), tvMask ?? textarea);
  });
  protected readonly marked = computed(() => (this.options().highlightSearch ? this.sought() : ''));
  protected readonly offersFreeText = computed(() => {
    const { allowInput, hideItemsIftheyAreNot } = this.options();
    // While an answer is awaited, an empty list doesn't yet mean that nothing was found.
    const isEmpty = !this.items().length && !this.loading();
    return allowInput && !hideItemsIftheyAreNot && isEmpty && !!this.sought();
  });
  /** The query is the text as it stands in the field, complete or not. */
  protected readonly mask = computed(() => {
    const { tvMask } = this.options();
    return tvMask && { ...tvMask, unMask: false, emitOnComplete: false, clearOnBlur: false };
  });

  override initialize(
    options: AutocompleteOptions,
    selected: SelectItemModel | null,
    query = '',
  ): void {
    this.options.set(options);
    this.selected.set(selected);
    // A present value wins over the query left from an earlier search. `query` follows this call
    // too, because `toSignal` has subscribed to the field at construction.
    this.field.setValue(String(selected?.Value ?? query));
  }

  setItems(items: readonly SelectItemModel[] | undefined, loading: boolean): void {
    this.items.set(items ?? []);
    // A new list starts from its first window again, however far the former one was unfolded.
    this.limit.set(WINDOW);
    this.loading.set(loading);
  }

  /** A query goes to the owner, or will after the pause in typing. */
  startSearch(): void {
    this.limit.set(WINDOW);
    this.loading.set(true);
  }

  protected isSelected(item: SelectItemModel): boolean {
    if (this.options().hideSelectTick) return false;
    return !!item.Selected || item.Value === this.selected()?.Value;
  }

  protected showMore(): void {
    this.limit.update((limit) => limit + WINDOW);
  }

  protected clearInput(): void {
    // The order matters: this change starts the owner's pause for an empty query, and `clear` then
    // drops that pause and asks at once. The other way round, the empty query would be sent twice.
    this.field.setValue('');
    this.clear.next();
  }

  protected close(enter: Event): void {
    enter.preventDefault();
    // A held key may still be the one that opened the search.
    if (!(enter as KeyboardEvent).repeat) this.submit.next(this.query());
  }

  protected itemSelectFree(): void {
    // The value is the text as read, not as typed: " Тверь " becomes "Тверь" in both `Value` and
    // `Name`.
    this.itemSelected.next(new SelectItemModel(this.sought(), this.sought()));
  }
}
