import { inject, Service } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { parseJsonSafe } from '../utils/object-utils';
import { AnonymousRequestService } from './anonymous-request.service';
import { ApiAction, ApiModule, TokenType } from './api-names';
import { UserDefinedActionName, UserModuleName } from './api-names';
import { BaseRequestService } from './base-request.service';
import { CoreConstants } from './core-constants';
import { EndpointConfig } from './endpoint-config';
import {
  judgeOrder,
  OrderJudgement,
  OrderTest,
  ServiceResult,
  unlessDeclined,
} from './judge-order';
import { unknownOutcome } from './lost-answer';
import { RequestService } from './request.service';
import { ContentType, GenericResponse, RequestOptions } from './request-types';

export type Fields = Record<string, unknown>;

export interface BankCallOptions extends Pick<
  RequestOptions,
  'survivesSignOut' | 'outlivesSession' | 'isOptional' | 'isDocument'
> {
  /** Laid over the usual fields of the envelope; `undefined` leaves one out. */
  envelope?: Fields;
  /** The same for the payload of a bank service. */
  payload?: Fields;
}

export type OrderOptions<Reply> = BankCallOptions & OrderJudgement<Reply>;

/** For addresses beside the JSON endpoint. A body travels as JSON unless `contentType` says otherwise. */
export interface PathOptions extends Omit<RequestOptions, 'token' | 'isOrder'> {
  /** To another service, without the bank's credentials. */
  anonymous?: boolean;
}

/** Such an address has no `Result` to go by, so its caller must name a test. */
export type PathOrderOptions<Body> = PathOptions & OrderJudgement<Body> & { test: OrderTest<Body> };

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

const valueOf = <Value>(result?: ServiceResult<Value>): Value => result?.Value as Value;

const resultOf = <Value>(response: unknown): ServiceResult<Value> | undefined =>
  (response as ActionReply<ServiceResult<Value>> | undefined)?.mcp?.Body?.ActionRs?.ActionResult;

interface PlatformReply<Data> {
  data?: Data;
}

/**
 * The way to the bank. A read is shared with an identical one still in flight, and sent again by
 * itself after a lost connection. An order (whatever moves money, opens, closes, blocks, signs or
 * deletes) is sent once and shared with nobody, and delivers only when the bank has said yes: a
 * refusal is an error with the bank's text, and a reply that is lost or says neither is one whose
 * `OutcomeUnknown` is set. Each request is sent when the method is called and has one of three ends:
 * a value, an `HttpError`, or an end without either.
 */
@Service()
export class BankCalls {
  private readonly _requests = inject(RequestService);
  private readonly _anonymous = inject(AnonymousRequestService);
  /** Part of every key for sharing: a read that follows an order never joins one from before it. */
  private _ordersEnded = 0;

  get CustomerId(): string {
    return this._requests.CustomerId;
  }

  /**
   * Reads from one of the bank's own services and delivers the reply's `Value`; a declined read
   * fails. Service code, client and language come first; where the server wants them elsewhere,
   * the fields name them.
   */
  call<Value>(service: string, fields?: Fields, options?: BankCallOptions): Observable<Value> {
    return this.callWithResult<Value>(service, fields, options).pipe(
      map(unlessDeclined),
      map(valueOf),
    );
  }

  /** The same for callers that also read the platform's `Result`. */
  callWithResult<Value>(
    service: string,
    fields?: Fields,
    options?: BankCallOptions,
  ): Observable<ServiceResult<Value> | undefined> {
    return this._service(service, fields, options, false);
  }

  /** Sends an order to one of the bank's own services. An approved one may come without a `Value`. */
  order<Value>(service: string, fields?: Fields, options?: OrderOptions<Value>): Observable<Value> {
    return this.orderWithResult<Value>(service, fields, options).pipe(map(valueOf));
  }

  /** The same with the platform's `Result` around the value, as `sendForm` wants it. */
  orderWithResult<Value>(
    service: string,
    fields?: Fields,
    options: OrderOptions<Value> = {},
  ): Observable<ServiceResult<Value>> {
    return this._service<Value>(service, fields, options, true).pipe(
      map((sent) => {
        if (!sent) throw unknownOutcome();
        const result = withValueRead(sent);
        judgeOrder(valueOf(result), result, options);
        return result;
      }),
    );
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

  /** Sends an order through an action of the platform. One that answers without a `Result` needs a `test`. */
  orderAction<Response>(
    module: ApiModule,
    action: ApiAction,
    data?: Fields,
    options: OrderOptions<Response> = {},
  ): Observable<Response> {
    return this._platform<Response>(module, action, data, options, true).pipe(
      map((response) => {
        if (!response) throw unknownOutcome();
        return judgeOrder<Response>(response, resultOf(response), options);
      }),
    );
  }

  /**
   * Reads settings or dictionaries of the server, whose names stand in the envelope itself, and
   * delivers the reply's `data`.
   */
  resources<Data>(module: ApiModule, names: Fields, options?: RequestOptions): Observable<Data> {
    return this._send<Data>(
      {
        module,
        action: ApiAction.GetResources,
        ...names,
      },
      options,
    ) as Observable<Data>;
  }

  /**
   * Posts these fields in the usual envelope and delivers the whole reply, for the few callers that
   * read more than its value. Nothing judges it, and it is shared only under a `token` of the caller's.
   */
  exchange<Body>(fields: Fields, options: RequestOptions = {}): Observable<GenericResponse<Body>> {
    const body = { data: this._envelope(fields) };
    const sent = { ...options, contentType: ContentType.FormUrlEncoded };
    if (options.token) return this._requests.postLocked<Body>(EndpointConfig.BasePath, body, sent);
    const reply$ = this._requests.post<Body>(EndpointConfig.BasePath, body, sent);
    return options.isOrder ? this._counted(reply$) : reply$;
  }

  /** Reads from an address by GET and delivers the body; the other two post to an address. */
  getPath<Body>(url: string, params?: Fields, options: PathOptions = {}): Observable<Body> {
    const sent = { params, ...options };
    return this._way(options)
      .getLocked<Body>(url, { ...sent, token: this._shareKey(url, sent) })
      .pipe(map(({ Data }) => Data));
  }

  readPath<Body>(url: string, body?: unknown, options: PathOptions = {}): Observable<Body> {
    const token = this._shareKey(url, options, body);
    return this._way(options)
      .postLocked<Body>(url, body, { contentType: ContentType.JSON, ...options, token })
      .pipe(map(({ Data }) => Data));
  }

  orderPath<Body>(url: string, body: unknown, options: PathOrderOptions<Body>): Observable<Body> {
    const sent = { contentType: ContentType.JSON, ...options, isOrder: true };
    return this._counted(this._way(options).post<Body>(url, body, sent)).pipe(
      map(({ Data }) => judgeOrder(Data, undefined, options)),
    );
  }

  private _counted<Reply>(order$: Observable<Reply>): Observable<Reply> {
    const count = (): number => ++this._ordersEnded;
    return order$.pipe(tap({ next: count, error: count }));
  }

  private _way({ anonymous }: PathOptions): BaseRequestService {
    return anonymous ? this._anonymous : this._requests;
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
    return this._send<{ response?: unknown }>(
      { module: UserModuleName.model, action: UserDefinedActionName.action, data, ...envelope },
      { ...options, isOrder },
    ).pipe(map((reply) => resultOf<Value>(reply?.response)));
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
    const token = options.isOrder ? undefined : this._ordersEnded + this._envelope(fields);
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

  private _shareKey(url: string, options: PathOptions, body?: unknown): string {
    const { params, anonymous, responseType } = options;
    const question = [this._requests.SessionId, url, params, body, anonymous, responseType];
    return this._ordersEnded + JSON.stringify(question);
  }
}

/** Some services write their value as a JSON text, which would hide its `ERRORCODE`. */
function withValueRead<Value>(result: ServiceResult<Value>): ServiceResult<Value> {
  const { Value } = result;
  const isJson = typeof Value === 'string' && Value.trimStart().startsWith('{');
  return isJson ? { ...result, Value: parseJsonSafe(Value) as Value } : result;
}
