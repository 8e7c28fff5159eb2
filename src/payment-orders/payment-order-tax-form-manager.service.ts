import { Service } from '@angular/core';
import { EMPTY, forkJoin, map, Observable, of, switchMap, tap } from 'rxjs';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import {
  createTaxPaymentOrderModel,
  TaxReceipt,
} from '@bank/payments/engine/model/payment-order-request-model';
import { answerQueries, codeOrTitle } from './answer-queries';
import { FixedOrderManager } from './fixed-order-manager';
import { BudgetRules } from './model/budget-rules';
import { BankRecord } from './model/payment-order-records';
import { codeItem, PaymentOrderTaxFormModel as Form } from './model/payment-order-tax-form-model';

/** Leads a payment to the budget: taxes, customs duties, and the tax of a self-employed client. */
@Service()
export class PaymentOrderTaxFormManagerService extends FixedOrderManager<Form> {
  /** Without its dictionaries a form can only be sent with a tax receipt's requisites. */
  override initOperation(form: Form, withDictionaries = true): Observable<Form> {
    return this.build(form).pipe(
      switchMap(() => (withDictionaries ? this.fillModelDictionary(form) : of(form))),
      tap(() => {
        const rules = new BudgetRules(form);
        rules.follow();
        if (withDictionaries) rules.checkAll();
        answerQueries(form.getControl<Autocomplete>('Oktmo'), {
          find: (query) => this.orders.getOKTMOList(...codeOrTitle(query)),
          itemOf: codeItem,
        });
      }),
    );
  }

  /** A form for a tax receipt of a self-employed client, ready but for the account to pay from. */
  initSelfEmployed(document: TaxReceipt): Observable<Form> {
    const form = new Form(false, document);
    return this.initOperation(form, false).pipe(
      tap(() => {
        form.fromModel(createTaxPaymentOrderModel(document));
        form.Form.markAsUntouched();
      }),
    );
  }

  /**
   * Delivers the form once the bank has approved the payment; it has the bank's number of it then.
   * When `payment$` finds that another device has paid, nothing is sent, and the stream just ends.
   */
  paySelfEmployed(form: Form, payment$: Observable<string | undefined>): Observable<Form> {
    return this.sendForm(form, () =>
      payment$.pipe(
        switchMap((payment) => (payment ? EMPTY : this.orders.executePayment(form.toModel()))),
      ),
    );
  }

  protected override describeAccount({ Location, Address }: BankRecord): string | undefined {
    return [Location, Address].filter(Boolean).join(' ');
  }

  private fillModelDictionary(form: Form): Observable<Form> {
    return forkJoin({
      codes: this.orders.getKBKList(),
      currencies: this.orders.currencyDictionaryRequest(),
      rates: this.orders.ndsDictionaryRequest(),
      reasons: this.orders.getOrderReasonList(),
      documents: this.orders.getPayerDocumentTypeList(),
      statuses: this.orders.getPayerStatusList(),
    }).pipe(
      map(({ codes, currencies, rates, reasons, documents, statuses }) => {
        form.kbkList = codes;
        form.getControl<Autocomplete>('Kbk')?.setItems(codes.map(codeItem));
        form.setCurrencies(currencies);
        form.setVatRates(rates);
        form.groundList = reasons;
        form.groundListSelect = reasons.map(codeItem);
        form.getControl<Autocomplete>('PayerDocumentType')?.setItems(documents.map(codeItem));
        form.payerStatusList = statuses.map(codeItem);
        form.getControl<SelectControlModel>('PayerStatus')?.setItems(form.payerStatusList);
        return form;
      }),
    );
  }
}
