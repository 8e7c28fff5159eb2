import { inject } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCallOptions, Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { yesBy } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { RequestService } from '@bank/core/requests/request.service';
import { GenericResponse } from '@bank/core/requests/request-types';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { DeviceFacts } from '@bank/device/device-facts';
import { ClientRecords, withoutInfoType } from './client-records';
import {
  ClientVolatileInfoReply,
  FpsAliasRecord,
  LastTransferListReply,
  MailConfirmationReply,
  PushAuthDataRecord,
  PushAuthDataReply,
  readClientVolatileInfo,
  readLastTransfers,
  readMailConfirmation,
} from './model/client-replies';
import { NoInformationText } from './model/sign-in-texts';

/** How the platform says that an order is done. */
export interface ActionResult {
  Result?: string;
}

type Aliases = ListReply<{ Alias?: Rows<FpsAliasRecord> }>;

/** The side of `UserService` that reads and changes the client's profile. */
export abstract class ClientRequests extends ClientRecords {
  /** The client's phone alias in the Faster Payments System, once `getAliasList` has answered. */
  clientFPSPhone = '';
  /** The client's card number as the push registration names it. */
  tbCustomerPan = '';
  version = '';
  userMenuText = '';
  userModalText = '';

  protected readonly requests = inject(RequestService);
  private readonly _device = inject(DeviceFacts);

  constructor() {
    super();
    onSessionEnd(() => {
      this.clearStoredFPSData();
      this.tbCustomerPan = '';
    }, 'client');
  }

  /** Has the bank send a letter to the address. */
  requestMailConfirmationCB(
    mail: string,
    advertAgree: number | string,
  ): Observable<MailConfirmationReply | undefined> {
    return this.bank
      .order<object | undefined>('CB_REQUESTMAILCONFIRMATION', {
        MAIL: mail,
        ADVERTAGREE: advertAgree,
      })
      .pipe(map((value) => value && readMailConfirmation(value)));
  }

  getClientVolatileInfo(): Observable<ClientVolatileInfoReply> {
    const OS = this._device.isPhone ? this._device.platform : undefined;
    return this.bank.call<object | undefined>('CB_GETACTUALVERSION', { OS }, withoutInfoType).pipe(
      map((value) => readClientVolatileInfo(value)),
      tap((info) => {
        this.version = info.version ?? '';
        this.userMenuText = info.userMenuText ?? '';
        this.userModalText = info.userModalText ?? '';
      }),
    );
  }

  getLastTransfer(): Observable<LastTransferListReply> {
    return this.bank
      .call<object | undefined>('SN_GETLASTTRANSFERS', {}, withoutInfoType)
      .pipe(map((value) => readLastTransfers(value)));
  }

  getAliasList(): Observable<FpsAliasRecord | undefined> {
    return this._aliases(ApiAction.GetAliasList).pipe(
      map((aliases) => aliases?.[0]),
      tap((alias) => (this.clientFPSPhone = alias?.Pid?.Id ?? '')),
      this.untilSessionEnds(),
    );
  }

  getAliasInfo(alias: string): Observable<FpsAliasRecord | undefined> {
    return this._aliases(ApiAction.GetAliasInfo, { alias, service: 'fps-nspk-c2c' }).pipe(
      map((aliases) => {
        if (!aliases) throw HttpError.create(NoInformationText);
        return aliases[0];
      }),
    );
  }

  /** Allows or forbids these banks to pull the client's money to the client's own accounts. */
  setAliasPermission(
    alias: string,
    allow: boolean,
    bicList: readonly string[],
  ): Observable<string | undefined> {
    const data = { alias, permissions: ['Me2Me'], action: allow, bicList };
    return this.order(ApiModule.FpsNspk, ApiAction.SetAliasPermission, data).pipe(
      map((result) => result?.Result),
    );
  }

  clearStoredFPSData(): void {
    this.clientFPSPhone = '';
  }

  /** The content of the promotion screen, as the bank gives it. */
  getPromoInfo<Promo = unknown>(): Observable<Promo> {
    const data = { method: 'promo_data', clientId: this.bank.CustomerId };
    return this.bank.action(ApiModule.LyvPromoService, ApiAction.GetResponse, data, {
      isOptional: true,
    });
  }

  /** The client's answer to a campaign: an order, which the bank takes once. */
  getPromoSuccess<Reply = unknown>(promoId: string, isAgree: 'Y' | 'N'): Observable<Reply> {
    const data = { method: 'success_data', clientId: this.bank.CustomerId, promoId, isAgree };
    return this.bank.orderAction<Reply>(ApiModule.LyvPromoService, ApiAction.GetResponse, data, {
      test: yesBy('result', 'OK'),
    });
  }

  /** Registers the device for push messages; the token is empty when they are off. */
  initPushToken(
    token: string,
    phone: string,
    enabled: boolean,
    type: string | number,
    sessionId?: string,
  ): Observable<PushAuthDataReply> {
    return this.bank
      .action<PushAuthDataRecord | undefined>(
        ApiModule.LyvFcmService,
        ApiAction.initAuthData,
        { token, phone, switch: String(enabled), type },
        { envelope: { sessionId: this.requests.SessionId || sessionId }, isOptional: true },
      )
      .pipe(
        map((reply) => {
          const { success, responseText, appIdSD, tokenSD, tbCustomerPan } = reply ?? {};
          this.tbCustomerPan = tbCustomerPan ?? '';
          return { success: success === 'true', responseText, appIdSD, tokenSD };
        }),
        this.untilSessionEnds(),
      );
  }

  getUserPermissionList(): Observable<GenericResponse> {
    return this.bank.exchange({ module: ApiModule.User, action: ApiAction.GetPermissionList });
  }

  /** The picture is a JPEG as Base64 text. */
  setUserAvatar(imageData: string): Observable<GenericResponse> {
    const data = { avatar: { data: imageData, type: 'image/jpeg' } };
    return this.bank.exchange({ module: ApiModule.User, action: ApiAction.SetAvatar, data });
  }

  protected order(
    module: ApiModule,
    action: ApiAction,
    data: Fields,
    options?: BankCallOptions,
  ): Observable<ActionResult | undefined> {
    return this.bank
      .orderAction<ActionReply<ActionResult> | undefined>(module, action, data, options)
      .pipe(map((reply) => reply?.mcp?.Body?.ActionRs?.ActionResult));
  }

  private _aliases(action: ApiAction, data?: Fields): Observable<FpsAliasRecord[] | undefined> {
    return this.bank.action<Aliases>(ApiModule.FpsNspk, action, data).pipe(
      map((reply) => {
        const aliases = selectedLists(reply)?.Alias;
        return aliases ? rowsOf(aliases) : undefined;
      }),
    );
  }
}
