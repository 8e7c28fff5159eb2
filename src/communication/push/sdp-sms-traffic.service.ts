/*
 * Registers the phone's push token with the message provider, removes it again, and reports a
 * message as delivered. Each of these requests goes through one private post, which adds the
 * bearer header and hands back only the Data of the reply. The bearer and the application
 * identifier are shared by all of them and come from setSdpAuthorizedData, so that call has to
 * come first; until then the requests fail without anything being sent.
 */
import { HttpHeaders } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable, throwError } from 'rxjs';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { ContentType, RequestOptions } from '@bank/core/requests/request-types';
import { SdpSmsTrafficOptions } from '@bank/core/settings/sdp-sms-traffic-options';
import { DeviceFacts } from '@bank/device/device-facts';

export type SdpPlatformType = 'ios' | 'gcm';

export interface SdpTokenResult {
  verified?: boolean;
  type?: string;
}

interface SdpTokenRequest {
  appId: string;
  auth: [{ id: string }];
  token: string;
  type: SdpPlatformType;
  multiple: false;
}

interface SdpTokenDeleteRequest {
  appId: string;
  msisdn: string;
  token: string;
}

interface SdpPushDeliveredRequest {
  sdUuid: string;
  status: number;
  sdLogin?: string;
}

const DELIVERED = 9;

/** The provider through which the bank sends push messages. It never sees the bank's session. */
@Service()
export class SdpSmsTrafficService {
  /**
   * Any platform other than 'ios' is registered as 'gcm'.
   */
  readonly type: SdpPlatformType = inject(DeviceFacts).platform === 'ios' ? 'ios' : 'gcm';
  private readonly _requests = inject(AnonymousRequestService);
  private _bearer = '';
  private _appId = '';

  get headers(): HttpHeaders {
    return new HttpHeaders({ Authorization: `Bearer ${this._bearer}` });
  }

  /**
   * A null or missing field becomes empty, so passing {} forgets both values, as the end of a
   * sign-out does.
   */
  setSdpAuthorizedData(reply: { tokenSD?: string | null; appIdSD?: string | null }): void {
    this._bearer = reply.tokenSD ?? '';
    this._appId = reply.appIdSD ?? '';
  }

  sdpsetToken(token: string, phone: string): Observable<SdpTokenResult> {
    const { _appId: appId, type } = this;
    if (!appId) return refused();
    const body: SdpTokenRequest = { appId, auth: [{ id: phone }], token, type, multiple: false };
    // A sign-out has to know when it has arrived: its removal comes after it.
    const how = { isOptional: true, survivesSignOut: true };
    // A null reply still gives an object, with both fields undefined, so callers need no null
    // check.
    return this._post<SdpTokenResult>('app/token', body, how).pipe(
      map((reply) => ({ verified: reply?.verified, type: reply?.type })),
    );
  }

  sdpDeleteToken(token: string, phone: string): Observable<true> {
    if (!this._appId) return refused();
    const body: SdpTokenDeleteRequest = { appId: this._appId, msisdn: phone, token };
    return this._post<{ error?: number }>('app/token/delete', body, { survivesSignOut: true }).pipe(
      map((reply) => {
        // Only an explicit 0 is a success. A null reply or one without the field gives undefined
        // and throws too, which stops sdpPushDelete before it clears the stored registration.
        if (reply?.error !== 0) throw HttpError.create('SDP delete token error');
        return true;
      }),
    );
  }

  sdpPushDelivered(sdUuid: string): Observable<unknown> {
    const sdLogin = SdpSmsTrafficOptions.Instance.login;
    const body: SdpPushDeliveredRequest = { sdUuid, status: DELIVERED, sdLogin };
    return this._post('push/delivered', body);
  }

  private _post<Reply>(path: string, body: object, how?: RequestOptions): Observable<Reply | null> {
    // The bearer is checked and the headers are built when the method is called, not on
    // subscription: a later setSdpAuthorizedData does not alter a request already prepared.
    if (!this._bearer) return refused();
    const options = { contentType: ContentType.JSON, headers: this.headers, ...how };
    return this._requests
      .post<Reply | null>(EndpointConfig.SdpSmsTraffic + path, body, options)
      .pipe(map(({ Data }) => Data));
  }
}

function refused(): Observable<never> {
  return throwError(() => HttpError.create(''));
}
