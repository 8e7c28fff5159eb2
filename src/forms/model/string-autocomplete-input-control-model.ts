import { ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { merge, Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { parseJsonSafe } from '@bank/core/utils/object-utils';
import { isNil } from '@bank/core/utils/values';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';
import { SelectItemModel } from './select-item-model';
import { AccountBikCheck, accountValidator, patternValidator } from './text-control-model';

export interface StringAutocompleteInputControlModelOptions extends ControlModelOptions {
  /** A JSON text with the first value; it counts as entered by the client. */
  defaultValue?: string;
  /** Whether a text that no item has may be entered. */
  allowInput?: boolean;
  /** A text of the client's own, which needs no choice: it counts however its search is closed. */
  keepsTyped?: boolean;
  textarea?: boolean;
  showSymbolsCount?: boolean;
  resultValue?: string;
  findByValue?: boolean;
  showSignList?: boolean;
  minLength?: number;
  maxLength?: number;
  regexp?: string | RegExp;
  accbik?: AccountBikCheck;
  checkTwoControlsValueEqual?: { checkEqual(): ValidationErrors | null | undefined };
  tvMask?: MaskOptions;
  showDescription?: boolean;
  showTextInsteadRawValue?: boolean;
  highlightSearch?: boolean;
  /** The screen searches by itself and answers with `setItems`. */
  offDefaultSearch?: boolean;
  hideArrow?: boolean;
  filteringOptionOpenSelect?: boolean;
  enableGroupingOptions?: boolean;
  hideItemsIftheyAreNot?: boolean;
  hideSelectTick?: boolean;
  inputMode?: string;
}

/** A text that can be picked from suggestions. */
export class StringAutocompleteInputControlModel extends ControlModel<string | null> {
  declare ControlOptions: StringAutocompleteInputControlModelOptions;
  @tracked accessor items: SelectItemModel[] | undefined;
  @tracked accessor AllowInput = true;
  @tracked accessor KeepsTyped = false;
  @tracked accessor Textarea = false;
  @tracked accessor ShowSymbolsCount = false;
  @tracked accessor ResultValue = 'string';
  @tracked accessor FindByValue = true;
  readonly ShowSignList = true;
  @tracked accessor MaxLength: number | undefined;
  @tracked accessor TvMask: MaskOptions | undefined;
  @tracked accessor ShowDescription: boolean | undefined;
  @tracked accessor ShowTextInsteadRawValue: boolean | undefined;
  @tracked accessor HighlightSearch: boolean | undefined;
  @tracked accessor OffDefaultSearch: boolean | undefined;
  @tracked accessor HideArrow: boolean | undefined;
  @tracked accessor FilteringOptionOpenSelect: boolean | undefined;
  @tracked accessor EnableGroupingOptions: boolean | undefined;
  @tracked accessor HideItemsIftheyAreNot: boolean | undefined;
  @tracked accessor HideSelectTick: boolean | undefined;
  @tracked accessor InputMode: string | undefined;
  /** The description of the item that the value belongs to. */
  @tracked accessor Description = '';
  /** Suggestions for it are on their way. */
  @tracked accessor Loading: boolean | undefined;
  /** The first value waits for the item that it names. */
  AutoSelectItem = false;

  /** Every query that the client types. */
  readonly onChageQuery = new Subject<string | null>();
  readonly onSelectItem = new Subject<SelectItemModel>();
  /** The whole list after each default search. */
  readonly filteringCallback = new Subject<SelectItemModel[]>();
  /** Runs the default search once more. */
  readonly itemsUpdated = new Subject<string | null>();
  readonly selectItem = new Subject<SelectItemModel>();

  constructor(
    name: string,
    value: string | null | undefined,
    items: SelectItemModel[] | null | undefined,
    options: StringAutocompleteInputControlModelOptions,
  ) {
    super(name, ControlType.StringAutocompleteInput, value, options);
    this.items = items ?? undefined;
    this.start(value, options);
    merge(this.onChageQuery, this.itemsUpdated).subscribe((query) => this._search(query ?? ''));
    if (!isNil(options.defaultValue)) this.setValue(parseJsonSafe(options.defaultValue) as string);
    if (value) {
      setTimeout(() => {
        this.AutoSelectItem = true;
        this.onChageQuery.next(value);
      });
    }
  }

  override setOptions(
    options?: StringAutocompleteInputControlModelOptions,
    change?: ChangeOptions,
  ): void {
    super.setOptions(options, change);
    if (!options) return;
    this.AllowInput = options.allowInput ?? this.AllowInput;
    this.FindByValue = options.findByValue ?? this.FindByValue;
    this.ResultValue = options.resultValue || this.ResultValue;
    this.MaxLength = options.maxLength ?? this.MaxLength;
    this.TvMask = options.tvMask ?? this.TvMask;
    this.InputMode = options.inputMode ?? this.InputMode;
    this.ShowDescription = options.showDescription;
    // These can only be switched on.
    this.KeepsTyped ||= !!options.keepsTyped;
    this.Textarea ||= !!options.textarea;
    this.ShowSymbolsCount ||= !!options.showSymbolsCount;
    this.ShowTextInsteadRawValue ||= options.showTextInsteadRawValue;
    this.HighlightSearch ||= options.highlightSearch;
    this.OffDefaultSearch ||= options.offDefaultSearch;
    this.HideArrow ||= options.hideArrow;
    this.FilteringOptionOpenSelect ||= options.filteringOptionOpenSelect;
    this.EnableGroupingOptions ||= options.enableGroupingOptions;
    this.HideItemsIftheyAreNot ||= options.hideItemsIftheyAreNot;
    this.HideSelectTick ||= options.hideSelectTick;
  }

  /** Replaces the suggestions. The first list after the start may decide the value: `takeSingle` takes its only item. */
  setItems(items: SelectItemModel[], takeSingle = false): void {
    this.items = items;
    if (this.AutoSelectItem) {
      this.AutoSelectItem = false;
      this.setValue(takeSingle && items.length === 1 ? items[0].Value : this.CurrentValue);
    }
    this._describe();
  }

  getSelectedItem(): SelectItemModel | undefined {
    return this.items?.find((item) => item.Selected);
  }

  setDescription(text: string): void {
    this.Description = text;
  }

  itemSelectedEvent(item: SelectItemModel): void {
    this.onSelectItem.next(item);
  }

  inputBlurEvent(): void {
    this.OnBlur.next(undefined);
  }

  override setValue(value: string | null | undefined, emit = true, touch = true): void {
    super.setValue(value, emit, touch);
    this._describe();
  }

  protected override getValidators(
    options?: StringAutocompleteInputControlModelOptions,
  ): ValidatorFn[] {
    if (!options) return [];
    const { minLength, maxLength, regexp, accbik, checkTwoControlsValueEqual } = options;
    return [
      ...super.getValidators(options),
      ...(minLength ? [Validators.minLength(minLength)] : []),
      ...(maxLength ? [Validators.maxLength(maxLength)] : []),
      ...(regexp ? [patternValidator(regexp)] : []),
      ...(accbik ? [accountValidator(accbik)] : []),
      ...(checkTwoControlsValueEqual
        ? [() => checkTwoControlsValueEqual.checkEqual() ?? null]
        : []),
    ];
  }

  private _search(query: string): void {
    if (this.OffDefaultSearch || !this.items) return;
    const sought = [query, withoutGroups(query)].map(normalizeForSearch);
    const has = (text: unknown): boolean =>
      typeof text === 'string' && sought.some((one) => normalizeForSearch(text).includes(one));
    for (const item of this.items) {
      item.Visible = !query || has(item.Name) || has(item.Description) || has(item.Value);
    }
    this.filteringCallback.next(this.items);
  }

  private _describe(): void {
    const value = this.CurrentValue;
    const item = value ? this.items?.find(({ Value }) => Value === value) : undefined;
    this.Description = item?.Description ?? '';
  }
}

/** The digits of a code or an account that is pasted as it is printed, in groups; any other text as it is. */
export function withoutGroups(text: string): string {
  return /^[\d\s]+$/.test(text) ? text.replace(/\s/g, '') : text;
}
