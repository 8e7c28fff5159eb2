import { inject, Service } from '@angular/core';
import { Params, Router } from '@angular/router';
import { defer, forkJoin, map, Observable, switchMap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { parseAmount } from '@bank/core/money/kopecks';
import { orElse } from '@bank/core/reactive/or-else';
import { afterOrder } from '@bank/core/requests/after-order';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { bankAddress } from '@bank/core/requests/bank-address';
import { ActionReply, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { OrderTest, refusal } from '@bank/core/requests/judge-order';
import { yesByAnswer, yesByField } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { SentCode } from '@bank/operations/signing/signing';
import { TransferType } from '@bank/operations/transfer-type';
import { TemplateService } from '@bank/templates/template.service';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { askFee, FeeAnswer } from './ask-fee';
import { cancelSchedule } from './cancel-schedule';
import {
  BankMember,
  chosenRecipient,
  LocalRecipient,
  PartnerBankConfig,
  PhoneLookup,
} from './model/banks';
import { BankChoiceState } from './model/handed-state';
import { OutTransferCheckModel, OutTransferReply } from './model/out-transfer-check-model';
import { ForeignPhoneText } from './model/recipient-phone';
import {
  SberHubCheckRefusal,
  SberHubOperationKind,
  SberHubReply,
  SberHubRequest,
} from './model/sber-hub';
import { transferOrder } from './model/transfer-order';
import { TransferRequestModel } from './model/transfer-request-model';
import type { VisaAliasRecord } from './model/visa-alias-models';

export interface TransferAnswer {
  Result?: string;
  TransactionId?: string;
}

const withoutDataType = { envelope: { dataType: undefined } };

/** Where transfers meet the wire. An order's request for a code arrives as an `HttpError` without a code. */
@Service()
export class TransferService {
  private readonly _bank = inject(BankCalls);
  private readonly _user = inject(UserService);
  private readonly _templates = inject(TemplateService);
  private readonly _router = inject(Router);

  executeTransfer(request: TransferRequestModel, feeTranId?: string): Observable<TransferAnswer> {
    const { module, action, data } = transferOrder(request, this._user.clientFPSPhone, feeTranId);
    return this._order(module, action, data);
  }

  preCalcFee(fields: Fields): Observable<FeeAnswer> {
    return askFee(this._bank, ApiModule.Transfers, fields);
  }

  saveTemplate(request: TransferRequestModel): Observable<TransferAnswer> {
    const order = this._order(ApiModule.Transfers, ApiAction.SaveTemplate, {
      TemplateId: request.TemplateId,
      TransferType: request.TransferType,
      SourceAccount: request.SourceAccount,
      AccountNumber: request.AccountNumber,
      PAN: request.PAN,
      Amount: request.Amount,
      Currency: request.Currency,
      Comment: request.Comment,
      ScheduleAttributes: request.ScheduleAttributes,
    });
    return afterOrder(order, () => this.forgetTemplates());
  }

  /** Delivers the identifier under which the template is saved from now on. */
  deletePlannedTemplate(TemplateId: string): Observable<string> {
    return cancelSchedule(this._bank, TemplateId);
  }

  /** Also for a save that is approved only after its code. */
  forgetTemplates(): void {
    this._templates.StorageInit = false;
  }

  /** This bank's clients with a phone: "7" and ten digits. */
  getLocalRecipients(phone: string): Observable<LocalRecipient[] | undefined> {
    return this._result<TransferAnswer & { LocalRecipientList?: Rows<LocalRecipient> }>(
      ApiModule.FpsNspk,
      ApiAction.GetLocalRecipientsForAlias,
      { Alias: phone, AliasType: 'phone' },
    ).pipe(
      map((found) => (found?.Result === 'Approved' ? rowsOf(found.LocalRecipientList) : undefined)),
    );
  }

  getDefaultBank(phone: string): Observable<string | null | undefined> {
    return this._result<{ DefaultBank?: string }>(
      ApiModule.FpsNspk,
      ApiAction.GetDefaultBankForAlias,
      { Alias: phone, AliasType: 'phone' },
    ).pipe(
      map((found) => found?.DefaultBank),
      orElse(null),
    );
  }

  getServiceMemberList(): Observable<BankMember[]> {
    return this._list(ApiModule.FpsNspk, ApiAction.GetServiceMemberList, 'BankMember');
  }

  getPartnerBanks(): Observable<PartnerBankConfig | null> {
    const address = bankAddress('resources/BankPartner/Config.json');
    return this._bank
      .getPath<PartnerBankConfig>(address, undefined, { anonymous: true })
      .pipe(orElse(null));
  }

  /**
   * Where money can be sent by these ten digits. It fails only without the list of members: any
   * other part that doesn't come, or not in time, counts as nothing found.
   */
  lookUpPhone(digits: string): Observable<PhoneLookup> {
    return forkJoin({
      localRecipients: this.getLocalRecipients(`7${digits}`).pipe(orElse([])),
      defaultBank: this.getDefaultBank(`7${digits}`),
      bankList: this.getServiceMemberList(),
      partners: this.getPartnerBanks(),
      sberHubEnabled: this.canTransferSberHub(),
    });
  }

  /**
   * Once subscribed to, opens the choice of the bank for a phone, however it is written; one that
   * is not Russian is refused.
   */
  selectLastTransfer(phone: string, queryParams?: Params): Observable<boolean> {
    return defer(() => {
      const digits = readPhone(phone);
      if (!digits) throw HttpError.create(ForeignPhoneText);
      return this.lookUpPhone(digits).pipe(
        switchMap(({ localRecipients, defaultBank, bankList, partners, sberHubEnabled }) => {
          const found = { phone: digits, defaultBank, bankList };
          const open = (page: string, state: BankChoiceState) =>
            this._router.navigate([`/cabinet/transfer/${page}`], { queryParams, state });
          // The list of all banks leaves this one out.
          if (!partners?.Banks?.length && !chosenRecipient(localRecipients)) {
            return open('select-bank', { ...found, reinitialize: true });
          }
          return open('select-sber-hub', { ...found, partners, localRecipients, sberHubEnabled });
        }),
      );
    });
  }

  visaGetAliasList(): Observable<VisaAliasRecord[]> {
    return this._list(ApiModule.VisaAds, ApiAction.GetAliasList, 'Alias');
  }

  /** Every transfer to another person waits for it, and goes without the hub as well. */
  canTransferSberHub(): Observable<boolean> {
    return this._askHub(ApiAction.IsOnline, { idClient: this._bank.CustomerId }, 3000);
  }

  /** Whether cards that begin with these six digits are the partner's. */
  isSberCard(bin: string): Observable<boolean> {
    return this._askHub(ApiAction.CheckBIN, { bin });
  }

  /** A payment repeats what the answer to its `check` has said. */
  prepareSberHubRequestData(
    request: TransferRequestModel,
    method: SberHubRequest['method'],
    check: SberHubReply = {},
  ): SberHubRequest {
    return {
      method,
      paymentExtId: check.PaymExtId,
      requestId: check.RequestId,
      fee: check.Fee,
      idClient: this._bank.CustomerId,
      account: request.SourceAccount,
      amount: request.Amount ? parseAmount(request.Amount) : undefined,
      // A message that was never written goes as an empty text, as one that was deleted does.
      message: request.MessageToPayee ?? '',
      phone: request.TransferType === TransferType.FastPaymentSystem ? request.Alias : undefined,
      PAN: request.TransferType === TransferType.ToCard ? request.PAN : undefined,
    };
  }

  /** The check is a read and fails with a `SberHubCheckRefusal`; the payment is an order. */
  transferSberHub(data: SberHubRequest, kind: SberHubOperationKind): Observable<SberHubReply> {
    const call = [ApiModule.LyvSberHubService, ApiAction.Transfer, { ...data }] as const;
    if (kind === SberHubOperationKind.Payment) {
      return this._bank.orderAction<SberHubReply>(...call, { test: yesBySuccess });
    }
    return this._bank.action<SberHubReply | undefined>(...call).pipe(
      map((reply) => {
        if (reply?.responseCode !== 0) throw new SberHubCheckRefusal(reply?.responseCode);
        return reply;
      }),
    );
  }

  /** Has a code sent for the hub's payment with this identifier. */
  requestSberHubTransferSign(GUID: string | undefined): Observable<SentCode | undefined> {
    return this._bank.order('CB_REQUESTSIGN', { TYPE: 'SBER', USERDATA: { GUID } });
  }

  sberHubCheckSign(CODE: string, GUID: string | undefined): Observable<true> {
    return this._bank
      .order('CB_CHECKSMSCODE', { TYPE: 'SBER', CODE, USERDATA: { GUID } })
      .pipe(map(() => true));
  }

  /** Nothing for a reply that says nothing. */
  checkOutTransfer(request: TransferRequestModel): Observable<OutTransferCheckModel | undefined> {
    const data = {
      sourceAccount: request.SourceAccount,
      amount: request.Amount,
      currency: 'RUR',
      benefBank: 'KYRSKG22XXX',
      benefAccount: request.BenefAccount,
    };
    return this._bank
      .action<OutTransferReply | undefined>(
        ApiModule.LyvTransfer,
        ApiAction.CheckOutTransfer,
        data,
        withoutDataType,
      )
      .pipe(
        map((reply) => {
          if (reply?.success === 'false') throw refusal(reply, reply.responseText);
          return reply && new OutTransferCheckModel(reply);
        }),
      );
  }

  /** Delivers where the code of a transfer abroad has gone. */
  sendSms(tranId: string): Observable<string | undefined> {
    const test: OrderTest<OutTransferReply> = (reply) =>
      reply.success ? yesBySuccess(reply) : yesByField('address', { text: 'responseText' })(reply);
    const data = { action: 'OutTransfer', tranId };
    return this._bank
      .orderAction<OutTransferReply>(ApiModule.LyvTransfer, ApiAction.SendSms, data, {
        ...withoutDataType,
        test,
      })
      .pipe(map(({ address }) => address));
  }

  executeOutTransfer(request: TransferRequestModel, smsCode: string): Observable<true> {
    const data = { tranId: request.TransactionId, smsCode };
    const options = { ...withoutDataType, test: abroad };
    return this._bank
      .orderAction<OutTransferReply>(
        ApiModule.LyvTransfer,
        ApiAction.ExecuteOutTransfer,
        data,
        options,
      )
      .pipe(map(() => true));
  }

  private _order(module: ApiModule, action: ApiAction, data: Fields): Observable<TransferAnswer> {
    return this._bank
      .orderAction<ActionReply<TransferAnswer>>(module, action, data)
      .pipe(map((reply) => reply.mcp.Body.ActionRs.ActionResult));
  }

  private _result<Result>(
    module: ApiModule,
    action: ApiAction,
    data: Fields,
  ): Observable<Result | undefined> {
    return this._bank
      .action<ActionReply<Result> | undefined>(module, action, data)
      .pipe(map((reply) => reply?.mcp?.Body?.ActionRs?.ActionResult));
  }

  private _list<Row extends object>(
    module: ApiModule,
    action: ApiAction,
    name: string,
  ): Observable<Row[]> {
    return this._bank
      .action<ListReply<Record<string, Rows<Row>>>>(module, action)
      .pipe(map((reply) => rowsOf<Row>(selectedLists(reply)?.[name])));
  }

  private _askHub(action: ApiAction, data: Fields, patience?: number): Observable<boolean> {
    return this._bank
      .action<SberHubReply | undefined>(ApiModule.LyvSberHubService, action, data)
      .pipe(
        map((reply) => reply?.responseCode === 1),
        orElse(false, patience),
      );
  }
}

/** A transfer abroad need not be called a success: where the service says no, it says so, or gives a reason. */
const abroad: OrderTest<OutTransferReply> = (reply) => {
  const { success, responseText, responseCode } = reply;
  // A bare false is no silence.
  const isSilent = (success ?? '') === '' && !responseText && !Number(responseCode);
  return isSilent ? yesByAnswer(reply) : yesBySuccess(reply);
};

/** Only these two words say what has become of the money. */
function yesBySuccess(reply: SberHubReply | OutTransferReply): ReturnType<OrderTest> {
  const { success, userErrorText, responseText, responseCode } = reply as SberHubReply;
  if (success === 'true') return 'done';
  if (success !== 'false') return 'unknown';
  return refusal(reply, userErrorText || responseText || EmptyErrorText, responseCode);
}
