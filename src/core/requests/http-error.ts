import { HttpErrorResponse, HttpHeaders, HttpResponse } from '@angular/common/http';
import { catchError, map, Observable, take, throwError } from 'rxjs';
import { parseJsonSafe } from '../utils/object-utils';
import { ErrorMessageOptions, ErrorTexts, ErrorTitles } from './error-texts';

export const EmptyErrorText = 'Неизвестная ошибка';

export interface ErrorRecord {
  errorCode?: string | number;
  errorText?: string;
}

/** The bank executes the operation only after the client has confirmed it. */
export class ConfirmationRequest<Data = unknown> {
  constructor(
    /** The server's number of the pending operation. */
    public ThisTranId: string | undefined,
    /** How it is to be confirmed, as the server sent it. */
    public ConfirmData: Data,
  ) {}
}

/** The one form in which failures travel: of requests, operations, the device, and plain messages. */
export class HttpError {
  ErrorCode?: string | number;
  /** The message for the client. */
  ErrorText?: string;
  /** The server's symbolic name, such as "PLATFORM_INTERNAL_ERROR". */
  ErrorCodeText?: string;
  /** The HTTP status, or the negative status of a lost connection on a phone. */
  StatusCode?: number;
  Url?: string | null;
  /** With `title` and `route` the error dialog offers a button that opens the route. */
  Data?: unknown;
  /** Shown as a short toast in place of a dialog. */
  ShowToast?: boolean;
  /** The request may have reached the bank, its answer was lost: the client has to look first. */
  OutcomeUnknown?: boolean;
  /** A dialog has told the client already: `showError` stays silent. */
  IsTold?: boolean;

  CustomerConfirmation?: ConfirmationRequest;
  SecretWord?: ConfirmationRequest;
  OTPAddress?: ConfirmationRequest;
  OTP?: ConfirmationRequest;

  ErrorTitle?: string;
  /** The status text of an HTTP failure. */
  WarningText?: string;
  Headers?: HttpHeaders;
  /** What the error was made from. */
  OriginError?: unknown;

  constructor(record?: ErrorRecord | null) {
    this.ErrorCode = record?.errorCode;
    this.ErrorText = record?.errorText;
  }

  static create(text: string, code: string | number = 0, title?: string): HttpError {
    const error = new HttpError({ errorCode: String(code), errorText: text });
    error.ErrorTitle = title;
    error.OriginError = text;
    return error;
  }

  /** Whatever was caught, as an `HttpError`. */
  static safeCast(origin: unknown): HttpError {
    if (origin instanceof HttpError) return origin;
    const error = fromOrigin(origin);
    error.OriginError = origin;
    return error;
  }

  /** Turns a value that carries an error code, and any failure, into an `HttpError`. */
  static handleOperationError<T>(stream: Observable<T>): Observable<T> {
    return stream.pipe(
      take(1),
      map((value) => {
        if (isRecord(value) && 'errorCode' in value) throw new HttpError(value as ErrorRecord);
        return value;
      }),
      catchError((error: unknown) => throwError(() => HttpError.safeCast(error))),
    );
  }

  /** Whether the bank waits for a confirmation by the client. */
  get NeedsConfirmation(): boolean {
    return !!(this.CustomerConfirmation ?? this.SecretWord ?? this.OTPAddress ?? this.OTP);
  }

  /** Reads the confirmation requests of a reply's body. */
  checkConfirm(body: unknown): void {
    const response = (body as ConfirmableReply | undefined)?.data?.response;
    const request = response?.mcp?.Body?.ActionRs;
    if (!request) return;
    const confirm = (data: unknown): ConfirmationRequest | undefined =>
      data ? new ConfirmationRequest(response.thisTranId, data) : undefined;

    this.CustomerConfirmation = confirm(request['CustomerConfirmation']);
    this.SecretWord = confirm(request['SecretWord']);
    this.OTPAddress = confirm(request['OTPAddress']);
    this.OTP = confirm(request['OTP']);
    if (!this.OTP && !this.CustomerConfirmation) {
      this.CustomerConfirmation = confirm(Object.values(request).flat());
    }
  }

  /** Replaces the server's text by the application's own, where that is switched on. */
  SetCustomText(): void {
    const { UseCustomErrorMessage, UnusedCustomErrorMessageForCodes } =
      ErrorMessageOptions.Instance;
    if (!UseCustomErrorMessage) return;
    if (!this.ErrorCode && this.Data === 'Bad credentials') this.ErrorCode = '1000';
    if (UnusedCustomErrorMessageForCodes.some((code) => String(code) === String(this.ErrorCode))) {
      return;
    }
    this.ErrorText = ErrorTexts[`_${this.ErrorCode}`] ?? this.ErrorText;
    this.ErrorTitle = ErrorTitles[`_${this.ErrorCode}`];
  }
}

interface ConfirmableReply {
  data?: {
    response?: {
      thisTranId?: string;
      mcp?: { Body?: { ActionRs?: Record<string, unknown> } };
    };
  };
}

function fromOrigin(origin: unknown): HttpError {
  if (origin instanceof TypeError) {
    const error = HttpError.create(origin.message);
    error.Data = origin.stack;
    return error;
  }
  if (origin instanceof HttpResponse) return fromHttp(origin, origin.body);
  if (origin instanceof HttpErrorResponse) return fromHttp(origin, origin.error);
  if (isRecord(origin) && 'errorCode' in origin && 'errorText' in origin) {
    return new HttpError(origin as ErrorRecord);
  }
  return HttpError.create(typeof origin === 'string' ? origin : EmptyErrorText);
}

function fromHttp(reply: HttpResponse<unknown> | HttpErrorResponse, body: unknown): HttpError {
  const error = new HttpError(errorRecord(body));
  error.StatusCode = reply.status;
  error.WarningText = reply.statusText;
  error.Headers = reply.headers;
  error.SetCustomText();
  return error;
}

function errorRecord(body: unknown): ErrorRecord | null {
  if (!body) return null;
  const unknown = { errorCode: 0, errorText: EmptyErrorText };
  if (typeof body === 'string') {
    const record = parseJsonSafe(body);
    return isRecord(record) ? record : unknown;
  }
  return isRecord(body) && ('errorCode' in body || 'errorText' in body)
    ? (body as ErrorRecord)
    : unknown;
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
