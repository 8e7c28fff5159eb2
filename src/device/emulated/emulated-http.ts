import { ConnectionFailure, NativeHttp, NativeReply, NativeRequest } from '../native-http';
import { EmulatedPhone } from './emulated-phone';

/** The phone's HTTP client, played over the browser's. */
export class EmulatedHttp extends NativeHttp {
  timeout = 60;

  constructor(private readonly _phone: EmulatedPhone) {
    super();
  }

  serves(url: string): boolean {
    return /^https?:\/\//.test(url);
  }

  async send(request: NativeRequest, signal: AbortSignal): Promise<NativeReply> {
    const { url, method, headers, body, responseType, withCredentials } = request;
    const noAnswer = (status: number): NativeReply => ({ status, url, headers: {}, body: null });
    if (!this._phone.settings.network || !navigator.onLine)
      return noAnswer(ConnectionFailure.NoNetwork);
    try {
      const reply = await fetch(url, {
        method,
        // The stand-in bank answers an emulated phone with the status that a native client would give.
        headers: { ...headers, 'X-Emulated-Phone': this._phone.kind },
        body: body as BodyInit | null,
        credentials: withCredentials ? 'include' : 'omit',
        signal: AbortSignal.any([signal, AbortSignal.timeout(this.timeout * 1000)]),
      });
      const broken = Number(reply.headers.get('X-Network-Status'));
      if (broken) return noAnswer(broken);
      return {
        status: reply.status,
        url: reply.url,
        headers: Object.fromEntries(reply.headers),
        body: await readBody(reply, responseType),
      };
    } catch (error) {
      const isLate = error instanceof DOMException && error.name === 'TimeoutError';
      // A browser doesn't tell whether anything was sent, so an order may have been carried out.
      return noAnswer(isLate ? ConnectionFailure.TimedOut : ConnectionFailure.Broken);
    }
  }
}

function readBody(reply: Response, responseType: NativeRequest['responseType']): Promise<unknown> {
  if (responseType === 'blob') return reply.blob();
  return responseType === 'arraybuffer' ? reply.arrayBuffer() : reply.text();
}
