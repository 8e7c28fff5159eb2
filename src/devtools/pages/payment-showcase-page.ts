/*
 * Gathers amount fields in various settings on one page. A small factory builds the plain amount
 * models with common defaults, while the slider and message fields have models of their own. The
 * template binds the models to controls and prints CurrentValue of the transfer and the loan
 * beside them. Bills go a longer way: rows become sub-payment models, the widget emits the
 * accepted ones, a signal keeps them and a computed sum is shown below.
 */
import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { addAmounts } from '@bank/core/money/kopecks';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { AmountProgressControl } from '@bank/forms/controls/amount-control/amount-progress-control';
import { AmountSliderControl } from '@bank/forms/controls/amount-control/amount-slider-control';
import { SubPayments } from '@bank/forms/controls/sub-payments/sub-payments';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import {
  AmountControlModel,
  AmountControlModelOptions,
} from '@bank/forms/model/amount-control-model';
import { CreditCreateSliderControlModel } from '@bank/forms/model/credit-create-slider-control-model';
import {
  MultiPaymentType,
  SubPaymentControlModel,
} from '@bank/forms/model/sub-payment-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { NumberPipe } from '@bank/ui-kit/amounts/number.pipe';
import { GuideGroupTitleComponent } from '../widgets/guide-group-title';
import { ShowcasePageComponent } from '../widgets/showcase-page';

const plain = { currency: '810', showFastButton: false };
/**
 * Later spreads win, so options override the defaults and even the label. The transfer field turns
 * showFastButton back to true, and the field with a prefix replaces currency 810 with 840.
 */
const amount = (label: string, value: number | null, options?: AmountControlModelOptions) =>
  new AmountControlModel('Amount', value, { label, ...plain, ...options });

/**
 * The sums are strings and cover a positive, a negative and an empty one. A row without the fourth
 * item gets POST_PAY when its model is built.
 */
const bills: [name: string, sum: string, info: Record<string, string>, type?: MultiPaymentType][] =
  [
    ['Холодная вода', '612.40', { VendorName: 'Горводоканал', isMain: 'true' }],
    ['Водоотведение', '-150', { VendorName: 'Горводоканал', isMain: 'true' }],
    ['Капитальный ремонт', '1084.15', { VendorName: 'Фонд модернизации жилья', STATUS: '0' }],
    ['Домашний интернет', '', { VendorName: 'Сибирские линии' }, MultiPaymentType.PRE_PAY],
  ];

/** The fields in which an amount is entered, each beside what the form would send. */
@Component({
  imports: [
    AmountControl,
    AmountProgressControl,
    AmountSliderControl,
    GuideGroupTitleComponent,
    NumberPipe,
    ShowcasePageComponent,
    SubPayments,
    TextareaControl,
  ],
  template: `
    <showcase-page title="Ввод сумм и счета">
      <div>
        <amount-control isShowAllAmount [model]="transfer" />
        <textarea-control showClearIcon [model]="message" />
        <p>
          Форма отправит: <output aria-label="Перевод">{{ transfer.CurrentValue }}</output>
        </p>
      </div>
      <tv-guide-group-title>Состояния</tv-guide-group-title>
      <div>
        @for (model of states; track model) {
          <amount-control [model]="model" />
        }
        <amount-control size="s" [model]="small" />
        <amount-progress-control [model]="limit" [value]="12500" />
      </div>
      <tv-guide-group-title>С ползунком</tv-guide-group-title>
      <div>
        <amount-slider-control [model]="loan" />
        <amount-slider-control [model]="fixedTerm" />
        <p>
          Форма отправит: <output aria-label="Кредит">{{ loan.CurrentValue }}</output>
        </p>
      </div>
      <tv-guide-group-title>Счета по лицевому счёту</tv-guide-group-title>
      <sub-payments [models]="bills" [header]="header" (acceptedModels)="accepted.set($event)" />
      <p>
        Всего: <output aria-label="Счета">{{ total() | number }}</output>
      </p>
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentShowcasePage {
  protected readonly transfer = amount('Сумма перевода', null, {
    showFastButton: true,
    minValue: 1,
  });
  /**
   * The pattern matches whitespace at the very start only: in "  за обед" it covers the two
   * leading spaces and not the one between the words.
   */
  protected readonly message = new TextAreaControlModel('Message', '', {
    label: 'Сообщение получателю',
    maxLength: 140,
    maxRows: 3,
    regexpReplaceMask: /^\s+/,
  });
  /**
   * The first value is 987654321098765 in kopecks, below the largest safe integer
   * 9007199254740991, so a number can still hold it to the kopeck.
   */
  protected readonly states = [
    amount('Самая большая', 9876543210987.65),
    amount('Без копеек', null, { isIntegerOnly: true, autoFractionZero: false }),
    amount('С приставкой', 300, { valuePrefix: 'от', currency: '840' }),
    amount('Только чтение', 1000, { readonly: true, showFastButton: true }),
  ];
  protected readonly small = amount('Маленькое', 250);
  protected readonly limit = amount('Лимит в месяц', 50000);
  /**
   * The range holds 490 steps of 10000, and the starting 750000 is 65 steps above the minimum, so
   * it falls exactly on a step.
   */
  protected readonly loan = new CreditCreateSliderControlModel('Loan', 750000, {
    label: 'Сумма кредита',
    currency: '810',
    showSlider: true,
    sliderStep: 10000,
    minValue: 100000,
    maxValue: 5000000,
  });
  /**
   * Both bounds are equal, so the range has no width and 30 is the only value in it.
   */
  protected readonly fixedTerm = new CreditCreateSliderControlModel('Term', 30, {
    label: 'Срок без выбора',
    currency: 'month',
    showSlider: true,
    minValue: 30,
    maxValue: 30,
  });

  protected readonly header = {
    title: 'Коммунальные услуги',
    fields: [
      { name: 'Лицевой счёт', value: '7700412' },
      { name: 'Адрес', value: 'ул. Лесная, д. 12, кв. 48' },
    ],
  };
  /**
   * Here bills on the right is the module constant, not this field. The info object turns into
   * pairs: a VendorName of "Сибирские линии" becomes one item with AddInfoKey "VendorName" and
   * that name as Value. The index follows the row order from 0 to 3.
   */
  protected readonly bills = bills.map(
    ([name, defaultValue, info, billType = MultiPaymentType.POST_PAY], index) =>
      new SubPaymentControlModel({
        name,
        defaultValue,
        billType,
        index,
        info: Object.entries(info).map(([AddInfoKey, Value]) => ({ AddInfoKey, Value })),
        balance: '120,50',
        notUpdatedLabel: 'Поставщик ещё не обновил начисления',
        options: { ...plain, label: 'Сумма' },
      }),
  );
  protected readonly accepted = signal<SubPaymentControlModel[]>([]);
  /**
   * Worked out anew when the widget emits another array; setting the same array again would not
   * notify it. Before the first event the list is empty and addAmounts gets no arguments.
   */
  protected readonly total = computed(() =>
    addAmounts(...this.accepted().map((bill) => bill.CurrentValue)),
  );

  constructor() {
    // Field initialisers run before the constructor body, so transfer already exists. The product
    // has the same currency, 810, as the field.
    this.transfer.setProduct({ Currency: '810', Balance: 184320.57 }, true);
  }
}
