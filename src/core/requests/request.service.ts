import { catchError, Observable, of, throwError } from 'rxjs';
import { BaseRequestService } from './base-request.service';
import { HttpError } from './http-error';
import { GenericResponse, RequestOptions } from './request-types';

/**
 * Calls to the bank in the name of the client. Domain services reach the bank through `BankCalls`,
 * which builds the envelope; this service is for what has a form of its own.
 */
export abstract class RequestService extends BaseRequestService {
  /** The client whose data the session serves, "" without a session. */
  abstract readonly CustomerId: string;
  abstract readonly SessionId: string;

  /** Like `post`, but an error without a code arrives as a value: so the bank asks for a confirmation. */
  postWithCatch<Data = unknown>(
    url: string,
    data: unknown,
    options?: RequestOptions,
  ): Observable<GenericResponse<Data> | HttpError> {
    return this.post<Data>(url, data, options).pipe(
      catchError((error: HttpError) => (error.ErrorCode ? throwError(() => error) : of(error))),
    );
  }

  /** The only form in which passwords, PINs and code words travel. */
  passwordEncryption(text: string): string {
    return `#bm#${btoa(encodeURIComponent(text))}#em#`;
  }
}
