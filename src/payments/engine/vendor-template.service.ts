import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { formatDateCompact } from '@bank/core/dates/date-format-utils';
import { afterOrder } from '@bank/core/requests/after-order';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { yesBy } from '@bank/core/requests/order-tests';
import { TemplateService } from '@bank/templates/template.service';
import { AutoTemplateReply, Verdict } from './model/payment-replies';
import { VendorPaymentModel, VendorPaymentRequest } from './model/vendor-payment-model';
import { PaymentStateKey, PaymentStateStore } from './payment-state-store';

const BY_DEBT = 2;

/** Saves a payment to a vendor as a template or an autopayment. All are orders: a refusal is an error with the service's `Error` as its code. */
@Service()
export class VendorTemplateService {
  private readonly _bank = inject(BankCalls);
  private readonly _state = inject(PaymentStateStore);
  private readonly _templates = inject(TemplateService);

  saveTemplateVx(request: VendorPaymentRequest, model: VendorPaymentModel): Observable<Verdict> {
    return this._order(ApiAction.LyvSaveTemplate, {
      ...this._template(request, model),
      PaymentType: 0,
    });
  }

  /** The bank answers with a `Uuid` and sends a code; a call with that `Uuid` sends a new one. */
  saveAutoTemplateVx(
    request: VendorPaymentRequest,
    model: VendorPaymentModel,
    Uuid?: string,
    Notification = false,
  ): Observable<AutoTemplateReply> {
    const { PaymentType, MaxAmount, PaymentPeriod, PaymentDay, ExpireDate } = request;
    return this._order(ApiAction.LyvSaveTemplateV2, {
      test: true,
      Uuid,
      ...this._template(request, model),
      PaymentType,
      MaxAmount: PaymentType === BY_DEBT ? MaxAmount || null : undefined,
      PaymentPeriod,
      PaymentDay,
      ExpireDate: ExpireDate ? formatDateCompact(ExpireDate) : undefined,
      Notification,
    });
  }

  /** The autopayment is stored once its code is right. "-1" and "-14" are a wrong one. */
  templateCheckSms(
    request: VendorPaymentRequest,
    Uuid: string,
    Amount: string | undefined,
    SmsCode: string,
  ): Observable<Verdict> {
    return this._order(ApiAction.LyvCheckTemplateSms, {
      ClientID: this._bank.CustomerId,
      Uuid,
      Amount,
      Vendor: request.vendorId,
      SmsCode,
    });
  }

  /** Orders the paid messages about an account's operations. */
  addNotification(account: string): Observable<unknown> {
    const envelope = { dataType: undefined };
    return this._bank.order('CB_ADDNOTIFICATION', { ACCOUNTNO: account }, { envelope });
  }

  private _template(request: VendorPaymentRequest, model: VendorPaymentModel): Fields {
    return {
      ClientID: this._bank.CustomerId,
      PROVIDER: 'Direct',
      Type: 1,
      SourceAccount: model.SourceAccount,
      Vendor: request.vendorId,
      // The stored title may be that of a vendor opened since, on a page above this one.
      Name: model.Comment || model.VendorName || this._state.peek(PaymentStateKey.paymentTitle),
      Amount: request.sum,
      AttrValues: {
        AttrValuesItem: request.fields.map(({ FIELDNAME, FIELDVALUE }) => ({
          AttrValuesKey: FIELDNAME,
          Value: FIELDVALUE,
        })),
      },
      // The bank's record of a new template has no such key.
      ID: model.TemplateId || undefined,
    };
  }

  private _order<Reply extends Verdict>(action: ApiAction, data: Fields): Observable<Reply> {
    const test = yesBy('Error', '0', { text: 'Message', code: 'Error' });
    return afterOrder(
      this._bank.orderAction<Reply>(ApiModule.LyvVendrix, action, data, { test }),
      () => (this._templates.StorageInit = false),
    );
  }
}
