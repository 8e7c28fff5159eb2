import { HttpBackend, HttpErrorResponse, HttpRequest, HttpResponse } from '@angular/common/http';
import { provideHttpClient } from '@angular/common/http';
import { EnvironmentProviders, Provider } from '@angular/core';
import { defer, isObservable, map, Observable, of, throwError } from 'rxjs';
import { provideCore } from '@bank/core/provide-core';
import { DeviceFacts } from '@bank/device/device-facts';
import { SecureKeys, SecureStore } from '@bank/device/secure-store';

export interface Envelope {
  action: string;
  sessionId?: string;
  data?: Record<string, unknown>;
  [field: string]: unknown;
}

const response = (body: object) => ({ code: '1', data: { response: body } });
export const actionReply = (ActionResult: object = {}) =>
  response({ mcp: { Body: { ActionRs: { ActionResult } } } });
export const infoReply = (Properties: object) =>
  response({ mcp: { Body: { ReadRs: { Properties } } } });
export const refusal = (code: string, errorCodeText?: string) =>
  throwError(() => new HttpErrorResponse({ status: 400, error: { code, errorCodeText } }));

/** For tests: a bank that answers at once with what `replies` holds for an action or a service code. */
export class ScriptedBank implements HttpBackend {
  readonly received: Envelope[] = [];
  readonly replies: Record<string, object> = {
    createSession: response({ sessionId: 'session' }),
    getResources: { data: { settings: ['<a><SessionTimeout>600</SessionTimeout></a>'] } },
    getInfo: infoReply({ CustomerId: '7', Name: 'ИЛЬИН ПЁТР ОЛЕГОВИЧ' }),
  };

  get providers(): (Provider | EnvironmentProviders)[] {
    return [provideHttpClient(), provideCore(), { provide: HttpBackend, useValue: this }];
  }

  sent(name: string): Envelope[] {
    return this.received.filter((envelope) => nameOf(envelope) === name);
  }

  handle(request: HttpRequest<unknown>): Observable<HttpResponse<unknown>> {
    return defer(() => {
      const text = new URLSearchParams(String(request.serializeBody())).get('data');
      const envelope = JSON.parse(text ?? '{}') as Envelope;
      this.received.push(envelope);
      const reply =
        this.replies[nameOf(envelope)] ?? actionReply({ Result: 'Approved', Value: {} });
      return isObservable(reply) ? reply : of(reply);
    }).pipe(map((body) => new HttpResponse({ body })));
  }
}

function nameOf({ action, data }: Envelope): string {
  const service = /"SERVICE":"(\w+)"/.exec(String(data?.['parameters']))?.[1];
  return service ?? action.replace('server/', '');
}

/** For tests: a phone whose secure store is this map, and takes its time as a real one does. */
export function providePhone(kept = new Map<string, string>()): Provider[] {
  const keys: SecureKeys = {
    keys: async () => [...kept.keys()],
    get: async (key) => kept.get(key) ?? null,
    set: async (key, value) => void kept.set(key, value),
    remove: async (key) => void kept.delete(key),
    clear: () => new Promise((done) => setTimeout(() => done(kept.clear()), 5)),
  };
  return [
    { provide: DeviceFacts, useValue: { isPhone: true, platform: 'android' } },
    { provide: SecureStore, useValue: { open: async () => keys } },
  ];
}
