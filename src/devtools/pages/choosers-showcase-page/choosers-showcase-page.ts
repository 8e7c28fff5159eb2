/*
 * Sets up a page of pickers and, under them, a JSON text of what their models hold. The models are
 * created as fields, then gathered by a computed value that turns each into a name with a short
 * form of its value. The constructor does what needs a running instance: it fills the list of
 * accounts and connects the address field to the lookup service. Typed text goes out as a query
 * and returns as a new set of items for that field.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, map, of, switchMap } from 'rxjs';
import { DadataService } from '@bank/core/lookups/dadata.service';
import { ControlModel } from '@bank/forms/model/control-model';
import { ExtraControlType } from '@bank/forms/model/control-type';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import {
  SelectProductControlModel,
  SelectProductListControlModel,
} from '@bank/forms/model/select-product-control-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { UploadFilesControlModel } from '@bank/forms/model/upload-files-control-model';
import { SelectCreateCardControl } from '@bank/forms/pickers/select/create-card/select-create-card-control';
import { MultiselectProductControl } from '@bank/forms/pickers/select/product/multiselect-product-control';
import { defaultRegions } from '@bank/forms/pickers/select/region/region';
import { SelectRegion } from '@bank/forms/pickers/select/region/select-region';
import { SelectButtonControl } from '@bank/forms/pickers/select/select-button/select-button-control';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { GenericControl } from '@bank/forms/registry/generic-control';
import {
  longTitleProducts,
  sampleAccounts,
  sampleBanks,
  sampleProductOptions,
  sampleProducts,
} from '../../sample-products';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

/**
 * The same string serves as the value and the title, so an initial value can be written just as it
 * is shown: 'Год' picks the item titled 'Год'.
 */
const named = (...names: string[]): SelectItemModel<string>[] =>
  names.map((name) => new SelectItemModel(name, name));

/** Fields whose value is chosen, not typed, and under them what their models hold. */
@Component({
  imports: [
    GenericControl,
    GuideGroupTitleComponent,
    MultiselectProductControl,
    SelectButtonControl,
    SelectControl,
    SelectCreateCardControl,
    SelectRegion,
    ShowcasePageComponent,
  ],
  templateUrl: './choosers-showcase-page.html',
  encapsulation: ViewEncapsulation.None,
  providers: [sampleProductOptions],
})
export class ChoosersShowcasePage {
  /**
   * The sample lists are made by a separate call for each field. Where something is chosen at the
   * start, it is given by an identifier such as 'deposit', not by the product object; null leaves
   * the field empty.
   */
  protected readonly products = [
    new SelectProductControlModel('SrcProduct', null, sampleProducts(), {
      label: 'Откуда',
      placeholder: 'Выберите счёт или карту',
      required: true,
    }),
    new SelectProductControlModel('TgtProduct', 'deposit', sampleAccounts(), { label: 'Куда' }),
    new SelectProductControlModel('Long', '40817978100000005120', longTitleProducts(), {
      label: 'Длинное имя',
    }),
    new SelectProductControlModel('Bank', null, sampleBanks(), {
      label: 'Банк получателя',
      placeholder: 'Выберите банк',
      searchMode: true,
    }),
  ];
  /**
   * Created without a list; the constructor assigns it afterwards, so this sample shows a list
   * that arrives later than its model.
   */
  protected readonly accounts = new SelectProductListControlModel('Accounts', null, null, {
    label: 'Счета для справки',
  });
  protected readonly cardAccount = new SelectControlModel(
    'CardAccount',
    null,
    [
      new SelectItemModel('40817810900000004417', 'Текущий счёт', '184 320,57 ₽'),
      new SelectItemModel('', 'Новый счет для выпуска карты'),
    ],
    { label: 'Счёт новой карты' },
  );

  protected readonly region = signal(defaultRegions[0]);
  protected readonly term = new SelectControlModel(
    'Term',
    'Год',
    named('Месяц', 'Полгода', 'Год'),
    {
      label: 'Срок',
    },
  );
  /**
   * Splitting at spaces turns the two strings into 18 names. A city with a space in its name would
   * fall apart into two items, so it would have to be passed to named on its own; a hyphen does no
   * harm.
   */
  protected readonly city = new SelectControlModel(
    'City',
    null,
    named(
      ...'Абакан Барнаул Владимир Екатеринбург Иркутск Казань Краснодар Москва Мурманск'.split(' '),
      ...'Новосибирск Омск Пермь Самара Санкт-Петербург Томск Уфа Челябинск Ярославль'.split(' '),
    ),
    { label: 'Город' },
  );
  protected readonly activities = new SelectControlModel(
    'Activities',
    null,
    [
      ...named('Репетитор', 'Фотограф', 'Ремонт бытовой техники'),
      new SelectItemModel('Такси', 'Такси', 'Нужно разрешение', '', '', null, true),
    ],
    { label: 'Виды деятельности', multi: true },
  );

  /**
   * Has a field of its own because the constructor must reach it, and it also stands in the inputs
   * list below. It starts with no items, as they come from the lookup. The built-in search is
   * switched off by option, since the suggestions already answer the query.
   */
  private readonly _street = new StringAutocompleteInputControlModel('Street', '', [], {
    label: 'Адрес регистрации',
    textarea: true,
    showSymbolsCount: true,
    highlightSearch: true,
    offDefaultSearch: true,
  });
  /**
   * Models of different classes in one list; the values below read only their common members. The
   * size limit of the upload field, 1024 * 1024 = 1048576, agrees with the 1 МБ promised in its
   * hint, so change them together.
   */
  protected readonly inputs = [
    new StringAutocompleteInputControlModel(
      'Bik',
      '',
      [
        new SelectItemModel('044525101', '044525101', 'Северный банк'),
        new SelectItemModel('043601202', '043601202', 'Банк Поволжья'),
        new SelectItemModel('046577303', '046577303', 'Уральский кредит'),
      ],
      { label: 'БИК', allowInput: false, showDescription: true, highlightSearch: true },
    ),
    this._street,
    new ControlModel('Address', ExtraControlType.DadataAddress, '', { label: 'Адрес доставки' }),
    new TextControlModel('Phone', '', {
      label: 'Телефон получателя',
      tvMask: InputMaskOptions.PhoneMaskOptions,
      inputMode: 'tel',
      showContactsIcon: true,
    }),
    new UploadFilesControlModel('Files', {
      label: 'Паспорт',
      title: 'Загрузите страницы',
      additionalHint: 'PDF или JPG, всего до 1 МБ',
      allowedExtensions: ['pdf', 'jpg'],
      maxFilesSize: 1024 * 1024,
    }),
  ];

  /**
   * Names become the keys of the result, so they must differ: of two models with the same name
   * only the later one would remain. A model with errors is shown as 'invalid' in place of its
   * value.
   */
  protected readonly values = computed(() => {
    const lists = [this.accounts, this.cardAccount, this.term, this.city, this.activities];
    const held = [...this.products, ...lists, ...this.inputs].map((model: ControlModel) => [
      model.Name,
      model.errors ? 'invalid' : brief(model.CurrentValue),
    ]);
    // Region is put in by hand because it is a plain signal and not a model. Keys whose value is
    // undefined are dropped by JSON.stringify, which is how empty fields vanish from the text.
    return JSON.stringify({ Region: this.region().id, ...Object.fromEntries(held) }, null, 2);
  });

  /**
   * Runs in the injection context, which both inject and takeUntilDestroyed without an argument
   * require; moved to a later method they would throw.
   */
  constructor() {
    this.accounts.ListItems = sampleAccounts();
    const suggestions = inject(DadataService);
    // switchMap drops the reply to an older query once a newer one arrives, so late answers can't
    // replace fresh ones. The catchError sits inside it on purpose: a failed lookup gives an empty
    // list, whereas an error reaching the outer stream would end the suggestions for good. A
    // missing query is sent as an empty string.
    this._street.onChageQuery
      .pipe(
        switchMap((query) =>
          suggestions.getData(query ?? '').pipe(
            map((reply) => reply.suggestions.map(({ value }) => value)),
            catchError(() => of([])),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((addresses) => this._street.setItems(named(...addresses)));
  }
}

/** A product by its `Id`, an item by its `Value`, a file by its name; a missing value is not listed. */
function brief(value: unknown): unknown {
  // A multiple choice is shortened item by item, and nested arrays in the same way.
  if (Array.isArray(value)) return value.map(brief);
  // The empty object stands in for null and undefined, which can't be destructured. A string or a
  // number passes through this line too, and simply yields no Id or Value.
  const { Id, Value, name } = (value ?? {}) as Record<string, unknown>;
  // The order matters for objects with several of these fields: Id wins over Value, and Value over
  // name. The ?? operator keeps 0, false and an empty string as real values. The last step turns
  // null into undefined, so that the key is left out: { Value: 'Год' } gives 'Год', 5 gives 5,
  // null gives undefined.
  return Id ?? Value ?? name ?? value ?? undefined;
}
