import { CapacitorHttp, HttpOptions } from '@capacitor/core';
import { DeviceFacts } from '../device-facts';
import { ConnectionFailure, NativeHttp, NativeReply, NativeRequest } from '../native-http';
import { toBase64 } from '../to-base64';

/** Failures of an Android phone that prove that nothing was sent. */
const NOTHING_SENT: Record<string, ConnectionFailure> = {
  UnknownHostException: ConnectionFailure.ServerNotFound,
  ConnectException: ConnectionFailure.NoNetwork,
  NoRouteToHostException: ConnectionFailure.NoNetwork,
  SSLHandshakeException: ConnectionFailure.NotSecure,
  SSLPeerUnverifiedException: ConnectionFailure.NotSecure,
};

const byName = new Intl.Collator('ru', { numeric: true });
/** "Нет" and "Не согласен", but not "Неделя". */
const isNo = (name: string): boolean => /^нет?(?![а-яё])/i.test(name);
const byPlace = (one: string, other: string): number =>
  Number(isNo(one)) - Number(isNo(other)) || byName.compare(one, other);
/** In the names of fields that stand for a list: its numbers, or what the client reads. */
const placed = /[\dА-яЁё]/;

export class CapacitorNativeHttp extends NativeHttp {
  timeout = 60;

  constructor(private readonly _facts: DeviceFacts) {
    super();
  }

  serves(url: string): boolean {
    return /^https?:\/\//.test(url);
  }

  async send(request: NativeRequest): Promise<NativeReply> {
    const { url, method, responseType } = request;
    const noAnswer = (status: ConnectionFailure): NativeReply => ({
      status,
      url,
      headers: {},
      body: null,
    });
    // An iPhone doesn't say whether it lost the network before or after sending.
    if (!navigator.onLine) return noAnswer(ConnectionFailure.NoNetwork);
    const isAndroid = this._facts.platform === 'android';
    try {
      const { headers, ...body } = await content(request, isAndroid);
      const reply = await CapacitorHttp.request({
        url,
        method,
        ...body,
        // On a connection used before, Android sends again by itself what has got no reply.
        headers: isAndroid ? { ...headers, Connection: 'close' } : headers,
        responseType,
        // Addresses come encoded.
        shouldEncodeUrlParams: false,
        connectTimeout: this.timeout * 1000,
        readTimeout: this.timeout * 1000,
      });
      // An iPhone puts its own words in the place of an empty JSON reply.
      const isEmpty = reply.headers['content-length'] === '0';
      const data: unknown = isAndroid ? reply.data : isEmpty ? '' : inOrder(reply.data);
      return { ...reply, body: readBody(data, responseType, reply.headers) };
    } catch (error) {
      const { code = '', message = '' } = error as { code?: string; message?: string };
      if (code === 'SocketTimeoutException' || /timed out/i.test(message)) {
        return noAnswer(ConnectionFailure.TimedOut);
      }
      return noAnswer(NOTHING_SENT[code] ?? ConnectionFailure.Broken);
    }
  }
}

/** Forms with files cross the bridge as a list of fields, files as Base64. */
async function content(
  { headers, body }: NativeRequest,
  isAndroid: boolean,
): Promise<Partial<HttpOptions>> {
  // An iPhone refuses to send "null", and Android writes it into the body.
  if (body === null) return { headers };
  if (!(body instanceof FormData)) return { headers, data: body };
  const fields = [...body.entries()].map(async ([key, value]) =>
    typeof value === 'string'
      ? { key, value, type: 'string' }
      : {
          key,
          value: await toBase64(value),
          type: 'base64File',
          contentType: value.type,
          fileName: isAndroid ? byteLetters(value.name) : value.name,
        },
  );
  return {
    // Phones send no body without a type; the boundary between the parts they add themselves.
    headers: { ...headers, 'Content-Type': 'multipart/form-data' },
    data: await Promise.all(fields),
    dataType: 'formData',
  };
}

/** A letter for each byte of a text: of a file's name, Android sends one byte for each letter. */
function byteLetters(text: string): string {
  return String.fromCharCode(...new TextEncoder().encode(text));
}

/**
 * An iPhone mixes the fields of a JSON reply, and those of some objects stand for a list. "COL2"
 * gets its place before "COL10" again, and the code of a yes the one before that of its no.
 */
function inOrder(data: unknown): unknown {
  if (Array.isArray(data)) return data.map(inOrder);
  if (typeof data !== 'object' || data === null) return data;
  const fields = Object.entries(data).map(([name, value]) => [name, inOrder(value)] as const);
  // The others are found by name. Sorting them in each row of a long list would hold up the screen.
  if (fields.some(([name]) => placed.test(name))) {
    fields.sort(([one], [other]) => byPlace(one, other));
  }
  return Object.fromEntries(fields);
}

/** Binary replies arrive as Base64; a JSON reply always arrives parsed. */
function readBody(
  data: unknown,
  responseType: NativeRequest['responseType'],
  headers: Record<string, string>,
): unknown {
  if (responseType !== 'blob' && responseType !== 'arraybuffer') return data;
  if (typeof data !== 'string') return new Blob([JSON.stringify(data)]);
  const type = headers['Content-Type'] ?? headers['content-type'] ?? '';
  try {
    const bytes = Uint8Array.from(atob(data), (character) => character.charCodeAt(0));
    return responseType === 'blob' ? new Blob([bytes], { type }) : bytes.buffer;
  } catch {
    // Android leaves the text of a refusal as it is.
    return new Blob([data], { type });
  }
}
