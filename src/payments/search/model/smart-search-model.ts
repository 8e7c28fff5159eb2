/*
 * Turns the text of a search field into groups of entries to show. The setters fill a flat
 * dictionary and a list of headers, joined by `Key`; `_lookUp` folds the text, filters the entries
 * and has `_grouped` put them under their headers. The constructor picks one of two ways to run
 * it: after a pause, or at once with a question to the vendor service beside it. That answer goes
 * to `NewGroupSearch`, apart from the dictionary's `GroupSearch`. Of the setters, only
 * `setTemplate` repeats a search by itself; entries from the others appear with the next text.
 */
import { catchError, debounceTime, EMPTY, finalize, merge, Subject, Subscription } from 'rxjs';
import { map, switchMap, throwIfEmpty, timer } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { Region } from '@bank/forms/pickers/select/region/region';
import { isAutomatic, TemplateModel } from '@bank/templates/model/template-model';
import { TransferMenuEntry } from '@bank/transfers/model/transfer-kinds-catalogue';
import { VendorGroupItemModel, VendorItemModel } from '../../engine/model/vendor-item-models';
import { matches, processString } from './search-match';
import {
  SmartSearchGroup,
  SmartSearchItem,
  TEMPLATE_KEY,
  vendorFormAddress,
  VendorSearchGroup,
} from './smart-search-item';
import { findVendors, VendorSource } from './vendor-search';

/**
 * Counted without blanks for the dictionary, but in the text as typed before the service is asked.
 */
const SHORTEST_QUERY = 2;

/** What is searched has come, has yet to come, or has failed to. */
type Arrival = 'known' | 'awaited' | 'failed';

/**
 * One search field: a dictionary of transfer kinds, templates and a code's vendors, searched on the
 * phone. With a source of vendors it also asks the service, and filters the dictionary at every key.
 */
export class SmartSearchModel extends FormModel {
  readonly Search = new TextControlModel('Search', '', {
    placeholder: 'Введите название услуги или первые цифры номера карты/счёта получателя',
    showLabel: false,
  });
  DictionaryItems: SmartSearchItem[] = [];
  DictionaryGroup: SmartSearchGroup[] = [];
  @tracked accessor GroupSearch: SmartSearchGroup[] = [];
  /** What the service has found. */
  @tracked accessor NewGroupSearch: VendorSearchGroup[] = [];
  @tracked accessor highlightSearch = '';
  /**
   * May be true with no groups at all: that is how "nothing found" gets shown.
   */
  @tracked accessor IsShowResult = false;
  /** The service's answer for the text in the field. */
  @tracked accessor VendorState: Arrival = 'known';
  /** The client's templates; "failed" also when only some of them have come. */
  @tracked accessor TemplateState: Arrival = 'known';
  searchString = '';
  /**
   * Read when the request goes out, so it can be set after the model is built.
   */
  region?: Region;
  /** Whatever feeds the model; `close` ends it. */
  readonly following = new Subscription();

  private readonly _retries = new Subject<void>();
  /** Looks for a text among the entries. */
  private _lookUp?: (text: string | null) => void;
  private readonly _pause = SettingsLoader.Instance.defaultRequestDebounceTime ?? 0;

  constructor(vendors?: VendorSource) {
    super();
    this.initialize();
    if (vendors) this.searchValueChangeHandleNew(vendors);
    else this.searchValueChangeHandle();
  }

  override getControls(): ControlModel[] {
    return [this.Search];
  }

  close(): void {
    this.following.unsubscribe();
  }

  showResult(): void {
    this.IsShowResult = this.GroupSearch.length > 0;
  }

  hideResult(): void {
    this.IsShowResult = false;
  }

  /** Asks the service for the same text again. */
  retry(): void {
    // Shares a `switchMap` with the texts, so it replaces a request under way, and skips the
    // pause.
    this._retries.next();
  }

  /**
   * Adds to the dictionary without clearing it: a second call would list the kinds twice.
   */
  setTransfer(kinds: readonly TransferMenuEntry[] | undefined, templateMode = false): void {
    if (!kinds) return;
    const templateRoute = (kind: TransferMenuEntry): string | undefined =>
      kind.type === 'payment-order'
        ? '/cabinet/template/create/payment-order/self'
        : kind.templateRouteParams;
    this._add(
      { Title: 'Переводы', Key: 'transfer', Image: defaultPicture('transfer_gray') },
      kinds.map((kind) => ({
        Title: kind.title,
        Image: kind.image,
        Value: templateMode ? templateRoute(kind) : kind.routeParams,
      })),
    );
  }

  /**
   * Replaces earlier templates, so it can be called again; an empty list removes them, `undefined`
   * leaves them.
   */
  setTemplate(templates: readonly TemplateModel[] | undefined): void {
    if (!templates) return;
    const isOther = ({ Key }: { Key?: string }): boolean => Key !== TEMPLATE_KEY;
    this.DictionaryItems = this.DictionaryItems.filter(isOther);
    this.DictionaryGroup = this.DictionaryGroup.filter(isOther);
    // The spread stands first, so that the fields below it win over the template's own.
    this._add(
      { Title: 'Мои шаблоны', Key: TEMPLATE_KEY, Image: defaultPicture('template_gray') },
      templates.map((template) => ({
        ...template,
        Title: template.Comment,
        Value: this.getTemplateUrl(template),
        // A vendor's template keeps its source there, which is no recipient to show.
        AccountNumber: template.Type === 'payment' ? undefined : template.AccountNumber,
        isAuto: isAutomatic(template),
      })),
    );
    // The client may have typed what to look for before they came.
    if (this.Search.CurrentValue) this._lookUp?.(this.Search.CurrentValue);
  }

  /**
   * These and their header share the key `undefined`, and carry the vendor in place of an address.
   */
  setQRVendors(vendors: readonly VendorItemModel[]): void {
    this._add(
      { Title: 'Вендоры' },
      vendors.map((QrVendor) => ({ Title: QrVendor.Name, Image: QrVendor.Image, QrVendor })),
    );
  }

  setVendors(
    vendors: readonly (VendorItemModel & { SettlementAccount?: string })[],
    groups: readonly VendorGroupItemModel[],
    templateMode = false,
  ): void {
    for (const { Id, Name, Image, GroupIds, SettlementAccount } of vendors) {
      // A vendor is filed under its first group alone. Without one, its key would be that of a
      // scanned code's vendors.
      const [Key] = GroupIds;
      if (!Key) continue;
      const Value = vendorFormAddress(Key, Id, templateMode);
      this.DictionaryItems.push({
        Title: Name,
        Key,
        Image,
        AccountNumber: SettlementAccount,
        Value,
      });
    }
    // Headers only, as the entries are in the dictionary already; `_grouped` drops a vendor whose
    // group is not among them.
    for (const { Id, Name, Image } of groups) this._add({ Title: Name, Key: Id, Image }, []);
  }

  getTemplateUrl({ Id, Type }: Pick<TemplateModel, 'Id' | 'Type'>): string {
    const variant = Type === 'payment-order' ? 'new/' : '';
    return `/cabinet/template/${Type}/${variant}${Id}`;
  }

  private searchValueChangeHandle(): void {
    this._lookUp = (text) => {
      this.searchString = processString(text);
      this.highlightSearch = text ?? '';
      this.IsShowResult =
        this.searchString.length >= SHORTEST_QUERY && this.DictionaryItems.length > 0;
      const found = this.IsShowResult ? this._found() : [];
      // Before the grouping, which follows the first entries. For "ме", "маме" rates 2 / 2 = 1 and
      // "картаметро" 5 / 8 = 0.625; a match in the kind, at -1, comes last. Equal ones keep their
      // order.
      found.sort((first, second) => (second.Similarity ?? 0) - (first.Similarity ?? 0));
      this.GroupSearch = this._grouped(found);
    };
    this.following.add(
      this.Search.ValueChanges.pipe(debounceTime(this._pause)).subscribe(this._lookUp),
    );
  }

  private searchValueChangeHandleNew(vendors: VendorSource): void {
    this._lookUp = (text) => {
      this.searchString = processString(text);
      this.highlightSearch = text ?? '';
      // Before the filter, so that the words shown can be searched for as well.
      for (const item of this.DictionaryItems) item.Title ||= 'Без описания';
      // Unsorted, and without a shortest length: an empty text fits each titled entry and lists
      // them in the dictionary's order.
      this.GroupSearch = this._grouped(this._found());
      if (this.GroupSearch.length) this.IsShowResult = true;
    };
    const ask = (pause: number) => {
      const text = this.Search.CurrentValue ?? '';
      if (text.length < SHORTEST_QUERY) {
        this.NewGroupSearch = [];
        // Nobody has been looked for, so "nothing found" would be wrong.
        this.showResult();
        return EMPTY;
      }
      // Set before the pause, so that it counts as waiting too.
      this.VendorState = 'awaited';
      // The pause runs inside the outer `switchMap`, so a new letter cancels the old request at
      // once and not after a pause of its own.
      return timer(pause).pipe(
        switchMap(() => findVendors(vendors, text, this.region?.id)),
        // An end without an answer must not read as "nobody".
        throwIfEmpty(),
        catchError(() => {
          this.NewGroupSearch = [];
          this.VendorState = 'failed';
          return EMPTY;
        }),
        finalize(() => {
          // Also runs when a newer text cancels this one; a failure keeps its state.
          if (this.VendorState === 'awaited') this.VendorState = 'known';
        }),
      );
    };
    const texts$ = this.Search.ValueChanges;
    // Subscribed first: for a short text `ask` decides by `GroupSearch`, which must be that of the
    // new text by then.
    this.following.add(texts$.subscribe(this._lookUp));
    this.following.add(
      merge(texts$.pipe(map(() => this._pause)), this._retries.pipe(map(() => 0)))
        .pipe(
          switchMap((pause) => {
            // A short text returns without touching the state, and would keep an earlier failure.
            this.VendorState = 'known';
            return ask(pause);
          }),
        )
        .subscribe(({ query, groups }) => {
          this.highlightSearch = query ?? this.highlightSearch;
          this.NewGroupSearch = groups;
          this.IsShowResult = true;
        }),
    );
  }

  private _add(header: Omit<SmartSearchGroup, 'Items'>, items: SmartSearchItem[]): void {
    // Copies, because the search writes `Similarity` and missing titles into its entries.
    this.DictionaryItems.push(...items.map((item) => ({ ...item, Key: header.Key })));
    this.DictionaryGroup.push({ ...header, Items: [] });
  }

  private _found(): SmartSearchItem[] {
    return this.DictionaryItems.filter((item) => matches(item, this.searchString));
  }

  /** The groups stand in the order of their first entries. */
  private _grouped(found: readonly SmartSearchItem[]): SmartSearchGroup[] {
    // A set keeps the order of arrival: template, transfer, template gives template, transfer.
    // Entries whose key has no header drop out.
    return [...new Set(found.map(({ Key }) => Key))].flatMap((key) => {
      const header = this.DictionaryGroup.find(({ Key }) => Key === key);
      return header ? { ...header, Items: found.filter(({ Key }) => Key === key) } : [];
    });
  }
}

/**
 * No slash is put in between, so `ContentPath` has to end with one.
 */
function defaultPicture(name: string): string {
  return `${EndpointConfig.ContentPath}defaultImg/${name}.svg`;
}
