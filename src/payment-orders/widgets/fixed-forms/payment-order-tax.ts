/*
 * Lays out the form of a payment to the budget. The shared widget draws the groups and finds their
 * controls in the model by name. Which groups it gets depends on the model's TaxPay.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { PaymentOrderTaxFormModel } from '../../model/payment-order-tax-form-model';
import { OrderGroup, OrderGroupsComponent } from './order-groups';

/**
 * TaxPay stands here, among the groups shown either way, so its control stays on the page
 * whichever value it has.
 */
const always: readonly OrderGroup[] = [
  { fields: ['TaxPay'] },
  { fields: ['Name'] },
  { title: 'Реквизиты плательщика', fields: ['SrcProduct', 'Amount', 'Currency', 'Inn'] },
  {
    title: 'Реквизиты получателя платежа',
    fields: ['RecipientType', 'UlName', 'BeneficiaryAccNumber', 'InnRecipient', 'Kpp'],
  },
  { title: 'Реквизиты Банка-получателя платежа', fields: ['Bik', 'BankName', 'CorrAccNumber'] },
  { title: 'Реквизиты платежа', fields: ['Description', 'WithNds', 'Nds'] },
  { title: 'Реквизиты бюджетного платежа', fields: ['Kbk', 'Uin', 'Oktmo', 'PayerStatus'] },
];

/**
 * The inner list puts Tax2 and Tax3 side by side, while plain names get a row each.
 */
const ofTaxes: readonly OrderGroup[] = [
  { title: 'Дополнительные поля для налоговых и таможенных платежей', fields: ['Ground'] },
  {
    title: 'Показатель налогового периода (107)',
    isInner: true,
    fields: ['Tax1', ['Tax2', 'Tax3'], 'taxTamozh'],
  },
  {
    title: 'Показатель документа',
    isInner: true,
    fields: ['PayerDocumentType', 'DocNumber', 'DocDate'],
  },
];

/** The payment to the budget; taxes and customs duties have fields of their own. */
@Component({
  selector: 'payment-order-tax',
  imports: [OrderGroupsComponent],
  template: `<order-groups [model]="model()" [groups]="groups()" />`,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentOrderTaxComponent {
  readonly model = input.required<PaymentOrderTaxFormModel>();

  /**
   * The extra groups go last: the widget tracks groups by position, so the first seven keep theirs
   * when the list grows to ten.
   */
  protected readonly groups = computed(() =>
    this.model().TaxPay ? [...always, ...ofTaxes] : always,
  );
}
