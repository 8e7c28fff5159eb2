/*
 * Lays out the form of a payment to an account: a fixed list of groups goes to the shared widget,
 * which finds the controls in the model by name.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { PaymentOrderSelfFormModel } from '../../model/payment-order-self-form-model';
import { OrderGroup, OrderGroupsComponent } from './order-groups';

/**
 * The order here is the order on the page. A name for which the model has no control is skipped
 * silently, so a misspelt one just leaves its field out.
 */
const groups: readonly OrderGroup[] = [
  { fields: ['ToSelf', 'Name'] },
  { title: 'Реквизиты плательщика', fields: ['SrcProduct', 'Amount', 'Currency'] },
  {
    title: 'Реквизиты получателя платежа',
    fields: ['RecipientType', 'UlName', 'BeneficiaryAccNumber', 'InnRecipient', 'Kpp'],
  },
  { title: 'Реквизиты Банка-получателя платежа', fields: ['Bik', 'BankName', 'CorrAccNumber'] },
  { title: 'Реквизиты платежа', fields: ['Description', 'WithNds', 'Nds'] },
];

/** The payment to an account by its full requisites. */
@Component({
  selector: 'payment-order-self',
  imports: [OrderGroupsComponent],
  template: `<order-groups [model]="model()" [groups]="groups" />`,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentOrderSelfComponent {
  readonly model = input.required<PaymentOrderSelfFormModel>();

  protected readonly groups = groups;
}
