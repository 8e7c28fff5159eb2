/*
 * Prepares two payment order forms with sample data and hands them to their widgets. Both go
 * through one common step that gives them an account, currencies and VAT rates; the budget form
 * then gets its grounds and rules. All of this runs in field initialisers, so both models are
 * filled before the template first renders.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { BudgetRules } from '@bank/payment-orders/model/budget-rules';
import { FixedOrderFormModel } from '@bank/payment-orders/model/fixed-order-form-model';
import { PaymentOrderSelfFormModel } from '@bank/payment-orders/model/payment-order-self-form-model';
import {
  codeItem,
  PaymentOrderTaxFormModel,
} from '@bank/payment-orders/model/payment-order-tax-form-model';
import { PaymentOrderSelfComponent } from '@bank/payment-orders/widgets/fixed-forms/payment-order-self';
import { PaymentOrderTaxComponent } from '@bank/payment-orders/widgets/fixed-forms/payment-order-tax';
import { sampleProductOptions, sampleProducts } from '../sample-products';
import { GuideGroupTitleComponent } from '../widgets/guide-group-title';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/**
 * Fills the form it is given and returns the same object, so the caller keeps its exact type. The
 * products are set before initialize, the currencies and rates after it.
 */
function sample<Form extends FixedOrderFormModel>(form: Form): Form {
  const TransactonType = new TransactionTypeModel({ OUTGOING: 1 });
  // Takes the first sample product only. Object.assign below writes the outgoing type and the open
  // status onto that object itself, not onto a copy.
  const [account] = sampleProducts();
  form.setSrcProducts([Object.assign(account, { TransactonType, Status: 'open' })]);
  form.initialize();
  form.setCurrencies(['810']);
  form.setVatRates(['0', '10', '20']);
  return form;
}

function taxForm(): PaymentOrderTaxFormModel {
  const form = sample(new PaymentOrderTaxFormModel(true));
  form.groundList = [
    { Code: '0', Title: 'Не указано' },
    { Code: 'ТП', Title: 'Платежи текущего года', Tags: ['tax'] },
    { Code: 'ТР', Title: 'Требование налогового органа', Tags: ['tax'] },
  ];
  // The select has items of its own, made from the same list, so a ground added above appears in
  // both.
  form.groundListSelect = form.groundList.map(codeItem);
  const rules = new BudgetRules(form);
  rules.follow();
  rules.checkAll();
  form.setFormValue('TaxPay', true);
  // Clears the touched mark after the other changes, so the form opens as if nobody had entered
  // its fields yet.
  form.Form.markAsUntouched();
  return form;
}

/** The payment orders with fixed fields, to which no screen of the cabinet leads. */
@Component({
  imports: [
    GuideGroupTitleComponent,
    PaymentOrderSelfComponent,
    PaymentOrderTaxComponent,
    ShowcasePageComponent,
  ],
  template: `
    <showcase-page title="Платёжные поручения">
      <tv-guide-group-title>На счет</tv-guide-group-title>
      <payment-order-self [model]="toAccount" />
      <tv-guide-group-title>В бюджет</tv-guide-group-title>
      <payment-order-tax [model]="toBudget" />
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [sampleProductOptions],
})
export class PaymentOrdersShowcasePage {
  protected readonly toAccount = sample(new PaymentOrderSelfFormModel(true));
  protected readonly toBudget = taxForm();
}
