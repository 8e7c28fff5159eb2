import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, map, Observable, tap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ProductType } from '@bank/core/products/product-enums';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { afterOrder } from '@bank/core/requests/after-order';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { approvedValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import type { SentCode } from '@bank/operations/signing/signing';
import {
  readSmsPacket,
  SmsPacketAccountInfo,
  SmsPacketAccountRecord,
} from './model/sms-packet-info';

const TYPE = 'SMSPACK';

/** The packages of SMS notices that the bank sells for each account. */
@Service()
export class ProductNotificationService {
  private readonly _bank = inject(BankCalls);
  private readonly _info$ = new BehaviorSubject<SmsPacketAccountInfo[] | null>(null);
  private readonly _loadPush$ = new BehaviorSubject(false);
  private readonly _packets = fetchOnce(() =>
    this._read<{ ACCOUNTS?: Rows<SmsPacketAccountRecord> }>('CB_GET_SMS_PACKET_INFO').pipe(
      map(({ ACCOUNTS }) => rowsOf(ACCOUNTS).map(readSmsPacket)),
      tap((list) => this._info$.next(list)),
    ),
  );

  /** The kept list, then every new one; null while there is none. Asks nothing by itself. */
  readonly smsPacketInfo$ = this._info$.asObservable();
  readonly observeLoadPush$ = this._loadPush$.asObservable();

  constructor() {
    onSessionEnd(() => {
      this._info$.next(null);
      this.loadPush = false;
    });
    inject(AccountService)
      .createAccountEvent.pipe(takeUntilDestroyed())
      .subscribe(() => this.clearStoredData());
  }

  /** Push messages are being switched on or off. */
  set loadPush(isBusy: boolean) {
    this._loadPush$.next(isBusy);
  }

  getSmsPacketInfo(force = false): Observable<SmsPacketAccountInfo[]> {
    if (force) this._packets.expire();
    return this._packets.read();
  }

  clearStoredData(): void {
    this._packets.forget();
    this._info$.next(null);
  }

  /** `FEE`: roubles a month. */
  getSmsPacketFee(accountNo: string): Observable<{ FEE?: number }> {
    return this._read('CB_GET_SMS_PACKET_FEE', { ACCOUNTNO: accountNo });
  }

  /** The bank sends a new code. */
  requestSign(): Observable<SentCode> {
    return this._order('CB_REQUESTSIGN', { TYPE });
  }

  checkSmsCode(guid: string | undefined, code: string): Observable<unknown> {
    const service = 'CB_CHECKSMSCODE';
    const fields = { USERDATA: { GUID: guid }, TYPE, CODE: code };
    return this._bank.order(service, this._inBanksOrder(service, fields));
  }

  /** `number` is an account's number or a card's `HASHPAN`. */
  createSmsPacket(
    productType: `${ProductType}`,
    number: string,
    guid?: string,
  ): Observable<object> {
    return this._switch('CB_CREATE_SMS_PACKET', guid, productOf(productType, number));
  }

  /** An account's package takes the notices of all its cards along. */
  closeSmsPacket(productType: `${ProductType}`, number: string, guid?: string): Observable<object> {
    const ALL = productType === 'account' ? 1 : undefined;
    return this._switch('CB_CLOSE_SMS_PACKET', guid, { ...productOf(productType, number), ALL });
  }

  private _switch(service: string, GUID: string | undefined, product: Fields): Observable<object> {
    return afterOrder(this._order(service, { GUID, ...product }), () => this.clearStoredData());
  }

  private _read<Value>(service: string, fields?: Fields): Observable<Value> {
    return this._bank
      .callWithResult<Value>(service, this._inBanksOrder(service, fields))
      .pipe(map(approvedValue));
  }

  private _order<Value>(service: string, fields: Fields): Observable<Value> {
    return this._bank.order<Value>(service, this._inBanksOrder(service, fields), {
      test: (value) => (value ? 'done' : 'unknown'),
    });
  }

  /** These services want the client and the language before their own code. */
  private _inBanksOrder(SERVICE: string, fields?: Fields): Fields {
    return {
      IDCLIENT: this._bank.CustomerId,
      LANG: CoreConstants.Localization,
      SERVICE,
      ...fields,
    };
  }
}

function productOf(productType: `${ProductType}`, number: string): Fields {
  if (productType === 'account') return { ACCOUNTNO: number };
  return productType === 'card' ? { HASHPAN: number } : {};
}
