import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ExtraControlType } from '@bank/forms/model/control-type';
import { CreditCreateSliderControlModel } from '@bank/forms/model/credit-create-slider-control-model';
import { CreditCreateSmallRadioControlModel } from '@bank/forms/model/credit-create-small-radio-control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { NumberControlModel } from '@bank/forms/model/number-control-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { UploadFilesControlModel } from '@bank/forms/model/upload-files-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { sampleBanks, sampleProducts } from '../../sample-products';

export type SampleValues = Record<string, unknown>;

/** One control of every type name that `generic-control` draws, each named after its type. */
export class SampleFormModel extends FormModel<SampleValues> {
  constructor() {
    super(() => ({}));
    this.initialize();
  }

  override updateModel(target: SampleValues): void {
    for (const { Name } of this.Controls) target[Name] = this.getFormValue(Name);
  }

  protected override getControls(): ControlModel[] {
    const bank = new SelectProductControlModel('SelectBank', null, sampleBanks(), {
      label: 'Банк',
      searchMode: true,
    });
    bank.Type = ExtraControlType.SelectBank;
    return [
      new TextControlModel('Text', '', { label: 'Получатель', required: true }),
      new PhoneControlModel('Phone', '', { label: 'Телефон' }),
      new NumberControlModel('Number', null, { label: 'Количество', minValue: 1, maxValue: 99 }),
      new AmountControlModel('Amount', null, {
        label: 'Сумма',
        currency: '810',
        required: true,
        minValue: 0.01,
      }),
      new TextAreaControlModel('TextArea', '', {
        label: 'Сообщение получателю',
        maxLength: 140,
        maxRows: 4,
      }),
      new CreditCreateSliderControlModel('AmountSlider', 12, {
        label: 'Срок',
        currency: 'month',
        showSlider: true,
        minValue: 6,
        maxValue: 84,
      }),
      new RadioButtonControlModel(
        'RadioButton',
        null,
        [
          new RadioButtonItemModel('Сегодня', 'today'),
          new RadioButtonItemModel('Завтра', 'tomorrow'),
        ],
        { label: 'Когда отправить', type: RadioButtonType.ColumnNew, required: true },
      ),
      new CreditCreateSmallRadioControlModel(
        'RadioButtonSmall',
        null,
        [new RadioButtonItemModel('СМС', 'sms'), new RadioButtonItemModel('Письмом', 'mail')],
        { label: 'Как сообщить' },
      ),
      new DateControlModel('Date', null, {
        label: 'Дата договора',
        initValue: new Date(2024, 1, 28),
      }),
      new DateRangeControlModel('DateRange', null, { label: 'Период оплаты', showRanges: false }),
      new SelectProductControlModel('SelectProduct', null, sampleProducts(), { label: 'Откуда' }),
      bank,
      new SelectControlModel(
        'Select',
        null,
        [new SelectItemModel('usual', 'Обычный'), new SelectItemModel('urgent', 'Срочный')],
        { label: 'Вид платежа' },
      ),
      new StringAutocompleteInputControlModel(
        'StringAutocompleteInput',
        '',
        ['Аренда', 'Обучение'].map((name) => new SelectItemModel(name, name)),
        { label: 'Категория' },
      ),
      new ControlModel('DadataAddress', ExtraControlType.DadataAddress, '', { label: 'Адрес' }),
      new UploadFilesControlModel('UploadFiles', { label: 'Квитанция' }),
      new ToggleControlModel('Toggle', false, { label: 'Сохранить как шаблон' }),
      new CheckboxControlModel('Checkbox', false, {
        label: 'Согласен с условиями',
        customValidators: [FormValidators.getEqualsValidator(true, 'Нужно ваше согласие')],
      }),
    ];
  }
}
