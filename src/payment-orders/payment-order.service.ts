import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { DadataService, Suggestions } from '@bank/core/lookups/dadata.service';
import { afterOrder } from '@bank/core/requests/after-order';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields, SelectReply } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { TemplateService } from '@bank/templates/template.service';
import { askFee, FeeAnswer } from '@bank/transfers/ask-fee';
import { cancelSchedule } from '@bank/transfers/cancel-schedule';
import { TransferAnswer } from '@bank/transfers/transfer.service';
import { readCurrencies, readVatRates } from './model/order-settings';
import {
  FieldValue,
  PaymentOrderFieldsModel,
  PaymentOrderFieldsReply,
} from './model/payment-order-fields-model';
import {
  BankDetails,
  BankRecord,
  CodeRecord,
  OrderReasonRecord,
  PartyDetails,
} from './model/payment-order-records';

/** The entry of a dictionary, with its data inside. */
interface Entry<Record> {
  Properties?: Record;
}

/** The version of the form that this application draws. */
const FIELDS_VERSION = '3';

/** Where payment orders meet the wire. An order's request for a code arrives as an `HttpError` without a code. */
@Service()
export class PaymentOrderService {
  private readonly _bank = inject(BankCalls);
  private readonly _suggestions = inject(DadataService);
  private readonly _templates = inject(TemplateService);

  /** The fields that the bank wants filled in, by what is known of the payment so far. */
  getPaymentOrderFields(
    attributesIn: readonly FieldValue[],
    direction: string,
    qrData?: string,
    isTemplate = false,
  ): Observable<PaymentOrderFieldsModel> {
    const envelope = {
      dataType: undefined,
      paymentDirection: direction,
      paymentAttributesIn: attributesIn,
      QrData: qrData,
      isTemplate: isTemplate ? '1' : '0',
      version: FIELDS_VERSION,
    };
    return this._bank
      .action<PaymentOrderFieldsReply | undefined>(
        ApiModule.LyvPaymentService,
        ApiAction.GetPaymentOrderFields,
        undefined,
        { envelope },
      )
      .pipe(
        map((reply) => {
          if (!reply?.paymentAttributesOut) throw HttpError.create(EmptyErrorText);
          return new PaymentOrderFieldsModel(reply);
        }),
      );
  }

  getBankList(
    name?: string,
    location?: string,
    bic?: string,
    account?: string,
  ): Observable<BankRecord[]> {
    const query = { Name: name, Location: location, Bic: bic, Account: account };
    return this._entries<BankRecord>(ApiAction.GetBankList, 'Bank', query);
  }

  /** Only what has a code. It stands in the second half of a pair, be that a list or a record. */
  getKBKList(): Observable<CodeRecord[]> {
    type Pair = Record<string, CodeRecord | undefined>;
    return this._list<Pair>(ApiAction.GetKBKList, 'KBK').pipe(
      map((pairs) => pairs.flatMap((pair) => Object.values(pair).at(-1) ?? [])),
      map((entries) => entries.filter(({ Code }) => !!Code)),
    );
  }

  getOKTMOList(code: string | null, title: string | null): Observable<CodeRecord[]> {
    return this._entries(ApiAction.GetOKTMOList, 'OKTMO', { Code: code, Title: title });
  }

  /** The grounds of payments to the budget. */
  getOrderReasonList(): Observable<OrderReasonRecord[]> {
    return this._entries(ApiAction.GetOrderReasonList, 'OrderReason');
  }

  getPayerDocumentTypeList(): Observable<CodeRecord[]> {
    return this._entries(ApiAction.GetPayerDocumentTypeList, 'PayerDocumentType');
  }

  getSequenceNumberList(): Observable<object[]> {
    return this._list(ApiAction.GetSequenceNumberList, 'SequenceNumber');
  }

  getPayerStatusList(): Observable<CodeRecord[]> {
    return this._entries(ApiAction.GetPayerStatusList, 'PayerStatus');
  }

  /** The codes of the currencies in which payment orders are taken. */
  currencyDictionaryRequest(): Observable<string[]> {
    return this._settings().pipe(map(readCurrencies));
  }

  /** The rates of the value added tax. */
  ndsDictionaryRequest(): Observable<string[]> {
    return this._settings().pipe(map(readVatRates));
  }

  preCalcFee(request: PaymentOrderRequestModel): Observable<FeeAnswer> {
    return askFee(this._bank, ApiModule.PaymentOrders, request.toDto());
  }

  executePayment(
    request: PaymentOrderRequestModel,
    feeTranId?: string,
  ): Observable<TransferAnswer> {
    return this._order(ApiModule.PaymentOrders, ApiAction.ExecutePayment, request.toDto(feeTranId));
  }

  saveTemplate(request: PaymentOrderRequestModel): Observable<TransferAnswer> {
    const { ScheduleAttributes } = request;
    const template = { ...request.toDto(), ...(ScheduleAttributes && { ScheduleAttributes }) };
    const order = this._order(ApiModule.PaymentOrders, ApiAction.SaveTemplate, template);
    return afterOrder(order, () => this.forgetTemplates());
  }

  /** Also for a save that is approved only after its code. */
  forgetTemplates(): void {
    this._templates.StorageInit = false;
  }

  /** Delivers the identifier under which the template is saved from now on. */
  deletePlannedTemplate(TemplateId: string): Observable<string> {
    return cancelSchedule(this._bank, TemplateId);
  }

  /** Organisations by their INN. */
  getInnListDadata(query: string): Observable<Suggestions<PartyDetails>> {
    return this._suggestions.getData(query, 'party');
  }

  /** Banks by their BIK. */
  getBankListDadata(query: string): Observable<Suggestions<BankDetails>> {
    return this._suggestions.getData(query, 'bank');
  }

  private _order(module: ApiModule, action: ApiAction, data: Fields): Observable<TransferAnswer> {
    return this._bank
      .orderAction<ActionReply<TransferAnswer>>(module, action, data)
      .pipe(map((reply) => reply.mcp.Body.ActionRs.ActionResult));
  }

  private _entries<Record extends object>(
    action: ApiAction,
    name: string,
    query?: Fields,
  ): Observable<Record[]> {
    return this._list<Entry<Record>>(action, name, query).pipe(
      map((entries) => entries.flatMap(({ Properties }) => Properties ?? [])),
    );
  }

  private _list<Row extends object>(
    action: ApiAction,
    name: string,
    query?: Fields,
  ): Observable<Row[]> {
    return this._bank
      .action<SelectReply<Record<string, Rows<Row>> | undefined> | undefined>(
        ApiModule.PaymentOrders,
        action,
        query,
      )
      .pipe(
        map((reply) => {
          const lists = reply?.mcp?.Body?.SelectRs;
          if (!lists) throw HttpError.create(EmptyErrorText);
          return rowsOf<Row>(lists[name]);
        }),
      );
  }

  /** Shared by whoever asks at the same moment. */
  private _settings(): Observable<string> {
    return this._bank
      .resources<{ settings?: string[] } | undefined>(ApiModule.SessionContoller, {
        dataType: 'xml',
        settings: ['__global__', 'settings'],
      })
      .pipe(map((reply) => reply?.settings?.[0] ?? ''));
  }
}
