import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { textItem } from '../model/field-control';
import { PaymentDirection } from '../model/payment-order-fields-model';
import { PaymentOrderNewFormModel as Form } from '../model/payment-order-new-form-model';

const PurposeOfPayment = [
  'Перевод собственных средств',
  'Оплата по договору',
  'Пополнение счёта',
  'Оплата заказа',
  'Погашение кредита',
];

const usualPurposes: Partial<Record<string, string>> = {
  [PaymentDirection.Legal]: 'Оплата по договору',
  [PaymentDirection.Individual]: 'Перевод собственных средств',
};

export function wirePurpose(control: Autocomplete): void {
  const offer = (purposes: readonly string[]): void =>
    control.setItems(purposes.map((purpose) => textItem(purpose)));
  offer(PurposeOfPayment);
  control.onChageQuery.subscribe((query) =>
    offer(
      PurposeOfPayment.filter(
        (purpose) => !query || query === control.CurrentValue || purpose.includes(query),
      ),
    ),
  );
}

/** Fills a purpose that nobody has written yet; what is usual elsewhere is no purpose of a tax. */
export function suggestPurpose(form: Form): void {
  const purpose = form.getControl('Comment');
  if (!purpose || purpose.Control.dirty || form.qrText || form.DefModel) return;
  if (purpose.CurrentValue && purpose.CurrentValue !== form.usualPurpose) return;
  form.usualPurpose = usualPurposes[form.paymentDirection] ?? '';
  purpose.setValue(form.usualPurpose, true, false);
}
