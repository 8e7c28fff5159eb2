/*
 * Builds a single form that asks for the card's type, branch, purposes, payment system, account
 * and currency. The constructor lets the base class set itself up and then calls `initialize`;
 * `getControls` supplies the controls, taking the radio buttons' values from the option fields.
 * Both select lists start without items, and the chosen design is kept in a field beside the
 * controls.
 */
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { CardDesignRecord } from './card-order-product';

/**
 * The name may be left out: the two card types carry only an id, because their labels are written
 * in `getControls`.
 */
const option = (id: string, name?: string) => ({ id, name });

/** Everything about an ordinary card in one form. No screen shows it: a card is ordered step by step. */
export class CardCreateFormModel extends FormModel {
  // Read by `getControls`, so they must be there before it runs.
  readonly cardTypePlastic = option('plastic');
  readonly cardTypeVirtual = option('virtual');
  readonly paymentSystemMir = option('mir', 'МИР');
  readonly paymentSystemUnionPay = option('union-pay', 'China UnionPay');
  readonly paymentSystemVisa = option('visa', 'VISA');
  /**
   * The bank's currency code sits in `name` and not in `id`: roubles are "rub" with the name
   * "810". Code that needs the currency code has to read `name`.
   */
  readonly currencyRub = option('rub', '810');
  readonly currencyUsd = option('usd', '840');
  readonly currencyEur = option('eur', '978');

  IsChanged = false;
  srcAccount: unknown[] = [];
  dayToday = new Date();
  dayNext = new Date();
  Design?: CardDesignRecord;

  constructor(_value?: unknown) {
    super();
    // Fields of a subclass get their values only after `super()` returns. Building the controls
    // any earlier would find `cardTypePlastic` and the other options still undefined.
    this.initialize();
  }

  setDesign(design: CardDesignRecord): void {
    this.Design = design;
  }

  protected override getControls(): ControlModel[] {
    // Spread into the options of the type, branch and payment system; the account and the currency
    // set `required` alone.
    const mustChoose = { required: true, hideRequiredStar: true };
    return [
      new RadioButtonControlModel<unknown>(
        'CardType',
        '',
        [
          new RadioButtonItemModel('Пластиковая', this.cardTypePlastic),
          new RadioButtonItemModel('Виртуальная', this.cardTypeVirtual),
        ],
        { ...mustChoose, label: 'Тип карты' },
      ),
      new SelectControlModel('BankBranch', null, [], {
        ...mustChoose,
        label: 'Отделение банка для получения карты',
        placeholder: 'Выберите отделение банка из списка',
      }),
      purpose('CardTaskSalary', 'Для получения заработной платы', 'salary'),
      purpose('CardTaskBudgetPay', 'Получение бюджетных платежей', 'budget-pay'),
      purpose('CardTaskOnlineShop', 'Для покупок в интернете', 'online-shop'),
      new RadioButtonControlModel<unknown>(
        'PaymentSystem',
        '',
        [this.paymentSystemMir, this.paymentSystemUnionPay, this.paymentSystemVisa].map(
          (system) => new RadioButtonItemModel('', system),
        ),
        { ...mustChoose, label: 'Выберите платежную систему', type: RadioButtonType.RowNew },
      ),
      new SelectControlModel('CardAccount', null, [], {
        required: true,
        label: 'Счет, к которому хотите привязать карту',
        placeholder: 'Выберите счет из списка',
      }),
      new RadioButtonControlModel<unknown>(
        'Currency',
        '',
        [
          new RadioButtonItemModel('Рубль', this.currencyRub),
          new RadioButtonItemModel('Доллары', this.currencyUsd),
          new RadioButtonItemModel('Евро', this.currencyEur),
        ],
        { required: true, label: 'Выберите валюту карты' },
      ),
    ];
  }
}

/**
 * Starts unticked and is not required, so an order may name several purposes or none.
 */
function purpose(name: string, label: string, cssClass: string): CheckboxControlModel {
  return new CheckboxControlModel(name, false, { required: false, label, cssClass });
}
