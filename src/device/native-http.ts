import { Service } from '@angular/core';

/** Why the phone has no answer, in place of an HTTP status. */
export enum ConnectionFailure {
  /** The connection broke on the way: the server may have carried the request out. */
  Broken = 3,
  /** Nothing was sent: the server could not prove who it is. */
  NotSecure = -2,
  /** Nothing was sent: the server was not found. */
  ServerNotFound = -3,
  TimedOut = -4,
  /** Nothing was sent: there is no way to the server. */
  NoNetwork = -6,
}

export interface NativeRequest {
  url: string;
  method: string;
  headers: Record<string, string>;
  body: unknown;
  responseType: 'arraybuffer' | 'blob' | 'json' | 'text';
  withCredentials: boolean;
}

export interface NativeReply {
  /** An HTTP status, or a `ConnectionFailure` when there was no answer. */
  status: number;
  url: string;
  headers: Record<string, string>;
  /** The body in the kind asked for; JSON may still be a text. */
  body: unknown;
}

/** The phone's own HTTP client, which the web view's rules for foreign origins don't bind. */
@Service({ factory: () => new BrowserNativeHttp() })
export abstract class NativeHttp {
  /** Seconds after which a call is given up. */
  abstract timeout: number;
  /** Whether a request goes through this client; the application's own files don't. */
  abstract serves(url: string): boolean;
  /** Answers every reply and every failure with its status. The signal gives the call up. */
  abstract send(request: NativeRequest, signal: AbortSignal): Promise<NativeReply>;
}

/** In a browser every request goes through the browser's own client. */
class BrowserNativeHttp extends NativeHttp {
  timeout = 0;

  serves(): boolean {
    return false;
  }

  send(): Promise<never> {
    return Promise.reject(new Error('A browser has no native HTTP client'));
  }
}
