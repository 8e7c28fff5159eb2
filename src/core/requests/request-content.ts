import { HttpHeaders, HttpResponse } from '@angular/common/http';
import { parseJsonSafe } from '../utils/object-utils';
import { isNil } from '../utils/values';
import { ErrorRecord, HttpError } from './http-error';
import { ContentType, GenericResponse } from './request-types';
import { xmlTree } from './xml-tree';

/** The server expects names as they are and encoded values. */
export function appendQueryParams(url: string, params?: Record<string, unknown>): string {
  if (!params) return url;
  const query = Object.entries(params)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}

export function formEncode(fields: object): string {
  return Object.entries(fields)
    .filter(([, value]) => !isNil(value))
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&');
}

/** The body of a request; an empty payload travels as it is, one that can't be written gives none. */
export function prepareContent(data: unknown, contentType: ContentType): unknown {
  if (!data || contentType === ContentType.Raw) return data;
  try {
    if (contentType === ContentType.FormUrlEncoded) return formEncode(data);
    if (contentType === ContentType.MultipartFormData) return multipartForm(data);
    return JSON.stringify(data);
  } catch {
    return undefined;
  }
}

function multipartForm(fields: object): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) {
    if (isNil(value)) continue;
    if (value instanceof FileList) {
      for (const file of value) form.append(name, file, file.name);
    } else if (Array.isArray(value)) {
      for (const part of value as File[]) form.append(name, part, part.name);
    } else {
      form.append(name, value as string | Blob);
    }
  }
  return form;
}

/** The header of the content types that name a character set; others have none. */
export function contentTypeHeader(contentType?: ContentType): string {
  switch (contentType) {
    case ContentType.FormUrlEncoded:
      return 'application/x-www-form-urlencoded;charset=UTF-8';
    case ContentType.JSON:
      return 'application/json;charset=UTF-8';
    case ContentType.MultipartFormData:
      return 'multipart/form-data';
    default:
      return '';
  }
}

/** An XML body becomes an object tree; any other is passed on as it came. */
export function parseGenericResponse(reply: HttpResponse<unknown>): GenericResponse {
  return { Data: readBody(reply), StatusCode: reply.status, Headers: reply.headers };
}

export function isXml(headers: HttpHeaders): boolean {
  const [media] = (headers.get('Content-Type') ?? '').split(';');
  return ['text/xml', 'application/atom+xml'].includes(media.trim().toLowerCase());
}

function readBody(reply: HttpResponse<unknown>): unknown {
  const { body } = reply;
  return typeof body === 'string' && isXml(reply.headers) ? xmlTree(body) : body;
}

/** An error made of a reply that arrived whole. */
export function responseToErrorModel(reply: unknown): HttpError {
  const isReply = reply instanceof HttpResponse;
  const body = isReply ? parseJsonSafe(readBody(reply)) : reply;
  const hasCode = typeof body === 'object' && body !== null && 'errorCode' in body;
  const error = new HttpError(hasCode ? (body as ErrorRecord) : null);
  if (!hasCode) error.Data = body;
  if (isReply) error.StatusCode = reply.status;
  return error;
}
