import { HttpHeaders } from '@angular/common/http';

export enum ContentType {
  Raw = 0,
  JSON = 1,
  FormUrlEncoded = 2,
  MultipartFormData = 3,
  Text = 4,
  Blob = 5,
  Array_buffer = 6,
  TextXml = 7,
}

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'DELETE';
export type ResponseType = 'json' | 'blob' | 'text' | 'arraybuffer';

/** What a caller may say about a request. */
export interface RequestOptions {
  /** Appended to the address. */
  params?: Record<string, unknown>;
  headers?: HttpHeaders;
  contentType?: ContentType;
  /** The kind of body the caller wants; JSON unless it says otherwise. */
  responseType?: ResponseType;
  /** Locked requests with the same key share one request in flight. */
  token?: string;
  /**
   * The request moves money, opens, closes, blocks, signs or deletes. It is sent again only when
   * nothing had been sent; a lost answer becomes an error that says so (`OutcomeUnknown`).
   */
  isOrder?: boolean;
  /** The reply is a document, which the bank may have to make first: its silence may last longer. */
  isDocument?: boolean;
  /** The sign-out request: its own event would cut it, and nobody waits to send it again. */
  survivesSignOut?: boolean;
  /** A good reply is delivered also when the session has been lost or locked meanwhile. */
  outlivesSession?: boolean;
  /** The client can do without the answer: its lost connection alone opens no dialog, and goes to the caller. */
  isOptional?: boolean;
}

/** A request as an operation sends it. */
export interface SentRequest extends RequestOptions {
  url: string;
  method: HttpMethod;
  data?: unknown;
}

export interface GenericResponse<Data = unknown> {
  /** The parsed JSON, the object tree of an XML body, or a blob. */
  Data: Data;
  StatusCode?: number;
  Headers?: HttpHeaders;
}
