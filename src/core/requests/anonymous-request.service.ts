import { HttpHeaders } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { BaseRequestService } from './base-request.service';
import { HttpService } from './http.service';
import { appendQueryParams, contentTypeHeader, prepareContent } from './request-content';
import { ContentType, GenericResponse, SentRequest } from './request-types';

/** Calls without the client's credentials: the bank's resources and the services beside the bank. */
@Service()
export class AnonymousRequestService extends BaseRequestService {
  private readonly _http = inject(HttpService);

  protected withoutBodyRequest(options: SentRequest): Observable<GenericResponse> {
    const url = appendQueryParams(options.url, options.params);
    return this.handleResponse(
      () => this._http.request(url, options.method, options),
      // What anybody may fetch belongs to no session.
      { outlivesSession: true, ...options },
    );
  }

  protected withBodyRequest(options: SentRequest): Observable<GenericResponse> {
    const { method, data, contentType = ContentType.Raw } = options;
    const isForm = contentType === ContentType.FormUrlEncoded && typeof data === 'object';
    const body = isForm ? prepareContent(data, contentType) : data;
    const url = appendQueryParams(options.url, options.params);
    // The boundary between the parts of a form is known to the HTTP client alone.
    const type = body instanceof FormData ? '' : contentTypeHeader(contentType);
    const given = options.headers ?? new HttpHeaders();
    const headers = type ? given.set('Content-Type', type) : given;
    return this.handleResponse(
      () => this._http.request(url, method, { ...options, body, headers, contentType }),
      options,
    );
  }
}
