import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { FpsAliasRecord } from '@bank/auth/model/client-replies';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { OrderTest } from '@bank/core/requests/judge-order';
import { yesBy } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { QrCodeInfo } from './model/payment-replies';
import { QrC2bPayload } from './model/qr-c2b-payment-info-model';

export interface MerchantReply {
  responseText?: string;
  /** 5 and 7: the payment is still being processed. */
  responseCode?: number;
  /** 39: the account is bound already. */
  remoteCode?: number;
}

export interface AliasSubscription {
  /** "00" and the identifier of the client's phone alias. */
  alias: string;
  /** "1" answers a merchant's request, "2" changes the bound account, "3" cancels. */
  action: '1' | '2' | '3';
  /** Null declines a request. */
  account?: string | null;
  status?: string | null;
  tran_id?: string | null;
  token?: string;
}

const IN_PROCESSING = [5, 7];
const isSuccess = yesBy('responseText', 'success', { text: 'responseText', code: 'remoteCode' });
const isPaidOrProcessed: OrderTest<MerchantReply> = (reply) =>
  IN_PROCESSING.includes(Number(reply.responseCode)) ? 'done' : isSuccess(reply);

/** Merchants' codes and account bindings in the Faster Payments System. A refused order has `remoteCode` as its error's code. */
@Service()
export class MerchantCodeService {
  private readonly _bank = inject(BankCalls);

  getQRCodeInfo(link: string): Observable<QrCodeInfo | undefined> {
    return this._bank.action(ApiModule.LyvSbpService, ApiAction.GetQrCodeInfo, { qr_link: link });
  }

  /** An order: pays the code. */
  POSRequest(payload: QrC2bPayload): Observable<MerchantReply> {
    return this._bank.orderAction<MerchantReply>(
      ApiModule.LyvSbpService,
      ApiAction.POSRequest,
      { ...payload },
      { test: isPaidOrProcessed },
    );
  }

  /** An order. */
  SetAliasSubscription(subscription: AliasSubscription): Observable<MerchantReply> {
    return this._bank.orderAction<MerchantReply>(
      ApiModule.LyvSbpService,
      ApiAction.SetAliasSubscription,
      { ...subscription },
      { test: isSuccess },
    );
  }

  GetAliasInfo<Subscription extends { RetailerName?: string }>(
    alias: string,
    account: string,
    status = 1,
  ): Observable<(MerchantReply & { AliasSubscriptions?: Rows<Subscription> }) | undefined> {
    return this._bank.action(ApiModule.LyvSbpService, ApiAction.GetAliasSubscriptions, {
      alias,
      account,
      status,
    });
  }

  /** The client's phone alias for payments to merchants; none when the number is not connected. */
  getAliasListOnlyC2B(): Observable<FpsAliasRecord | undefined> {
    return this._bank
      .action<ListReply<{ Alias?: Rows<FpsAliasRecord> }>>(
        ApiModule.FpsNspk,
        ApiAction.GetAliasList,
        undefined,
        { envelope: { service: 'fps-nspk-c2b' } },
      )
      .pipe(map((reply) => rowsOf(selectedLists(reply)?.Alias).at(0)));
  }
}
