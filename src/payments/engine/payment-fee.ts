import { defer, forkJoin, map, Observable, of } from 'rxjs';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { PaymentFormModel } from './model/payment-form-model';
import { PaymentService } from './payment.service';

/**
 * Asks what the payment will cost. Of several bills, each keeps its own fee; without one to pay it
 * just ends.
 */
export function paymentFee(payments: PaymentService, form: PaymentFormModel): Observable<string> {
  if (form.IsMultiPayment) return feeOfBills(payments, form);
  const request = form.toVXModel();
  return defer(() => payments.getPaymentCommisVX(request)).pipe(
    map(({ Commis }) => String(parseAmount(Commis))),
  );
}

function feeOfBills(payments: PaymentService, form: PaymentFormModel): Observable<string> {
  const bills = form.AcceptedSubPayments.filter((bill) => bill.CurrentValue > 0);
  form.FilledSubPayments = bills;
  // An autopayment can be saved on a day without a debt.
  if (!bills.length && form.isAutoPayment) return of('0.00');
  return forkJoin(
    bills.map((bill) => payments.getPaymentCommisVX(form.toMultiPaymentVXModel(bill))),
  ).pipe(
    map((replies) => {
      const fees = replies.map(({ Commis }) => parseAmount(Commis));
      form.VxIds = replies.map(({ Id }) => Id);
      bills.forEach((bill, index) => (bill.Commis = fees[index]));
      return addAmounts(...fees).toFixed(2);
    }),
  );
}
