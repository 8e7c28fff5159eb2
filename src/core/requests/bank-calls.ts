import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule, TokenType } from './api-names';
import { UserDefinedActionName, UserModuleName } from './api-names';
import { CoreConstants } from './core-constants';
import { EndpointConfig } from './endpoint-config';
import { RequestService } from './request.service';
import { ContentType, GenericResponse, RequestOptions } from './request-types';

export type Fields = Record<string, unknown>;

export interface BankCallOptions {
  /** Laid over the usual fields of the envelope; `undefined` leaves one out. */
  envelope?: Fields;
  /** The same for the payload of a bank service. */
  payload?: Fields;
  /** The sign-out request: neither cut by its own event nor parked. */
  survivesSignOut?: boolean;
}

/** Replies of the platform's actions, as `action` delivers them. */
export interface ActionReply<Result = unknown> {
  thisTranId?: string;
  mcp: { Body: { ActionRs: { ActionResult: Result } } };
}
export interface SelectReply<Lists> {
  mcp: { Body: { SelectRs: Lists } };
}
export interface ReadReply<Properties> {
  mcp: { Body: { ReadRs: { Properties: Properties } } };
}

export interface ServiceResult<Value> {
  Result?: string;
  Value?: Value;
}

const valueOf = <Value>(result?: ServiceResult<Value>): Value => result?.Value as Value;

interface PlatformReply<Data> {
  data?: Data;
}

/**
 * The way to the bank. A read is shared with an identical one still in flight, and sent again by
 * itself after a lost connection. An order (whatever moves money, opens, closes, blocks, signs or
 * deletes) is sent once and shared with nobody; when its answer is lost it ends with an error whose
 * `OutcomeUnknown` is set. Each request is sent when the method is called and has one of three ends:
 * a value, an `HttpError`, or an end without either.
 */
@Service()
export class BankCalls {
  private readonly _requests = inject(RequestService);

  get CustomerId(): string {
    return this._requests.CustomerId;
  }

  /**
   * Reads from one of the bank's own services and delivers the reply's `Value`. Service code,
   * client and language come first; where the server wants them elsewhere, the fields name them.
   */
  call<Value>(service: string, fields?: Fields, options?: BankCallOptions): Observable<Value> {
    return this._service<Value>(service, fields, options, false).pipe(map(valueOf));
  }

  /** Sends an order to one of the bank's own services. */
  order<Value>(service: string, fields?: Fields, options?: BankCallOptions): Observable<Value> {
    return this.orderWithResult<Value>(service, fields, options).pipe(map(valueOf));
  }

  /** The same for callers that also read how the platform judged the order. */
  orderWithResult<Value>(
    service: string,
    fields?: Fields,
    options?: BankCallOptions,
  ): Observable<ServiceResult<Value> | undefined> {
    return this._service(service, fields, options, true);
  }

  /** Reads through an action of the platform and delivers `data.response`. */
  action<Response>(
    module: ApiModule,
    action: ApiAction,
    data?: Fields,
    options?: BankCallOptions,
  ): Observable<Response> {
    return this._platform(module, action, data, options, false);
  }

  /** Sends an order through an action of the platform. */
  orderAction<Response>(
    module: ApiModule,
    action: ApiAction,
    data?: Fields,
    options?: BankCallOptions,
  ): Observable<Response> {
    return this._platform(module, action, data, options, true);
  }

  /**
   * Reads settings or dictionaries of the server, whose names stand in the envelope itself, and
   * delivers the reply's `data`.
   */
  resources<Data>(module: ApiModule, names: Fields): Observable<Data> {
    return this._send<Data>({
      module,
      action: ApiAction.GetResources,
      ...names,
    }) as Observable<Data>;
  }

  /**
   * Posts these fields in the usual envelope and delivers the whole reply, for the few callers that
   * read more than its value. It is shared only under a `token` of the caller's.
   */
  exchange<Body>(fields: Fields, options: RequestOptions = {}): Observable<GenericResponse<Body>> {
    const body = { data: this._envelope(fields) };
    const sent = { ...options, contentType: ContentType.FormUrlEncoded };
    return options.token
      ? this._requests.postLocked<Body>(EndpointConfig.BasePath, body, sent)
      : this._requests.post<Body>(EndpointConfig.BasePath, body, sent);
  }

  /** Reads from an address by GET and delivers the body; the other two post JSON to an address. */
  getPath<Body>(url: string, params?: Fields): Observable<Body> {
    const token = this._shareKey(url, params);
    return this._requests.getLocked<Body>(url, { params, token }).pipe(map(({ Data }) => Data));
  }

  readPath<Body>(url: string, body?: unknown, params?: Fields): Observable<Body> {
    const token = this._shareKey(url, params, body);
    return this._requests
      .postLocked<Body>(url, body, { params, token })
      .pipe(map(({ Data }) => Data));
  }

  orderPath<Body>(url: string, body?: unknown, params?: Fields): Observable<Body> {
    return this._requests
      .post<Body>(url, body, { params, isOrder: true })
      .pipe(map(({ Data }) => Data));
  }

  private _service<Value>(
    service: string,
    fields: Fields = {},
    { envelope, payload, ...options }: BankCallOptions = {},
    isOrder: boolean,
  ): Observable<ServiceResult<Value> | undefined> {
    const { CustomerId } = this._requests;
    const common = { SERVICE: service, IDCLIENT: CustomerId, LANG: CoreConstants.Localization };
    const first = Object.entries(common).filter(([name]) => !(name in fields));
    const data = {
      token: CustomerId,
      tokenType: TokenType.Identifier,
      infoType: 'CB',
      dataType: CoreConstants.DataType,
      parameters: JSON.stringify({ ...Object.fromEntries(first), ...fields }),
      ...payload,
    };
    return this._send<{ response?: ActionReply<ServiceResult<Value>> }>(
      { module: UserModuleName.model, action: UserDefinedActionName.action, data, ...envelope },
      { ...options, isOrder },
    ).pipe(map((reply) => reply?.response?.mcp?.Body?.ActionRs?.ActionResult));
  }

  private _platform<Response>(
    module: ApiModule,
    action: ApiAction,
    data: Fields | undefined,
    { envelope, ...options }: BankCallOptions = {},
    isOrder: boolean,
  ): Observable<Response> {
    return this._send<{ response?: Response }>(
      { module, action, data, ...envelope },
      { ...options, isOrder },
    ).pipe(map((reply) => reply?.response as Response));
  }

  private _send<Data>(fields: Fields, options: RequestOptions = {}): Observable<Data | undefined> {
    // The envelope holds the session, the service and all its fields: only the same question is shared.
    const token = options.isOrder ? undefined : this._envelope(fields);
    return this.exchange<PlatformReply<Data>>(fields, { ...options, token }).pipe(
      map(({ Data }) => Data?.data),
    );
  }

  private _envelope({ module, action, data, ...more }: Fields): string {
    return JSON.stringify({
      module,
      action,
      sessionId: this._requests.SessionId,
      language: CoreConstants.Localization,
      dataType: CoreConstants.DataType,
      data,
      ...more,
    });
  }

  private _shareKey(...question: unknown[]): string {
    return JSON.stringify([this._requests.SessionId, ...question]);
  }
}
