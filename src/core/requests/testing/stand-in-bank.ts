/// <reference types="node" />
import { ChildProcess, spawn } from 'node:child_process';
import {
  HttpErrorResponse,
  HttpInterceptorFn,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER, of, throwError } from 'rxjs';
import { provideCore } from '../../provide-core';
import { SessionEnds } from '../../reactive/session-end';
import { SettingsLoader } from '../../settings/settings-loader';
import { SessionIdStoreService } from '../../storage/session-id-store.service';
import { ApiAction, ApiModule } from '../api-names';
import { BankCalls, ReadReply } from '../bank-calls';
import { EndpointConfig } from '../endpoint-config';
import { HttpError } from '../http-error';
import { RequestService } from '../request.service';

const START = `
  import './sandbox/test-day.ts';
  import { startBank } from './sandbox/server.ts';
  console.log((await startBank({ port: 0, quiet: true })).url);
`;

/** For tests: the stand-in bank over a real network, with fresh books for each test of the group that makes it. */
export class StandInBank {
  /**
   * How every call ends for as long as it is set: with a failure, with a good status and `{}`, or
   * never. In a silence, the seconds for which anybody waits pass in as many hundredths.
   */
  outage?: 'failed' | 'empty' | 'silent';

  private _server?: ChildProcess;
  private _url = '';
  private _sessionId = '';

  constructor() {
    beforeAll(async () => {
      const server = (this._server = spawn(process.execPath, ['--input-type=module', '-e', START]));
      this._url = await new Promise((resolve, reject) => {
        server.stdout.once('data', (line) => resolve(String(line).trim()));
        server.stderr.once('data', (line) => reject(new Error(String(line))));
      });
    }, 60_000);
    afterAll(() => this._server?.kill());
    const startInterval = globalThis.setInterval;
    afterEach(() => (globalThis.setInterval = startInterval));
    // What this returns runs once the page has gone, which is not to outlive its test meanwhile.
    beforeEach(() => async () => {
      expect(await this.look('untaken'), 'instructions that no call has met').toEqual([]);
    });
    beforeEach(async () => {
      this.outage = undefined;
      globalThis.setInterval = ((run: () => void, ms = 0) =>
        startInterval(
          run,
          this.outage === 'silent' && ms >= 5000 ? ms / 100 : ms,
        )) as typeof setInterval;
      await this.tell('reset');
      sessionStorage.clear();
      EndpointConfig.setOptions({
        apiEndpoint: `${this._url}/api/`,
        selfEmployedEndpoint: `${this._url}/szn/api/`,
      });
      SettingsLoader.Instance = {
        ...SettingsLoader.Instance,
        vendorsApiEndPoint: `${this._url}/lyv-vendrix`,
      };
      // Calls without an envelope are known by a cookie, which only a browser keeps by itself.
      const withCookie: HttpInterceptorFn = (request, next) =>
        next(
          request.url.includes('rest/')
            ? request.clone({ setHeaders: { Cookie: `bank_session=${this._sessionId}` } })
            : request,
        );
      const outage: HttpInterceptorFn = (request, next) => {
        if (!this.outage) return next(request);
        if (this.outage === 'silent') return NEVER;
        const { url } = request;
        return this.outage === 'empty'
          ? of(new HttpResponse({ status: 200, body: {}, url }))
          : throwError(() => new HttpErrorResponse({ status: 500, error: {}, url }));
      };
      TestBed.configureTestingModule({
        providers: [provideHttpClient(withInterceptors([outage, withCookie])), provideCore()],
      });
    });
  }

  /** Signs one of the demo clients in, in place of whoever was. */
  async signIn(login: 'demo' | 'second' | 'novice'): Promise<void> {
    const bank = TestBed.inject(BankCalls);
    const store = TestBed.inject(SessionIdStoreService);
    TestBed.inject(SessionEnds).end('session');
    const { sessionId } = await firstValueFrom(
      bank.action<{ sessionId: string }>(ApiModule.User, ApiAction.CreateSession, undefined, {
        envelope: { sessionId: undefined },
      }),
    );
    this._sessionId = sessionId;
    store.setSessionId(sessionId);
    const password = TestBed.inject(RequestService).passwordEncryption(
      `${login[0].toUpperCase()}${login.slice(1)}-2026`,
    );
    await firstValueFrom(
      bank.orderAction(ApiModule.User, ApiAction.DoLogon, { login, password }),
    ).catch((question: HttpError) => this._typeCode(question));
    const info = await firstValueFrom(
      bank.action<ReadReply<{ CustomerId: string }>>(ApiModule.User, ApiAction.GetInfo),
    );
    await firstValueFrom(store.setCustomerId(info.mcp.Body.ReadRs.Properties.CustomerId));
  }

  /** What is to happen to the next call of a name. */
  next(instruction: { match: string; answer: string; [more: string]: unknown }): Promise<void> {
    return this.tell('next', instruction);
  }

  /** How often a service or an action has been called. */
  async received(name: string): Promise<number> {
    const calls = await this.look<{ service?: string; action?: string }[]>('calls');
    return calls.filter(({ service, action }) => (service ?? action) === name).length;
  }

  async look<Seen>(what: string): Promise<Seen> {
    return (await fetch(`${this._url}/sandbox/${what}`)).json() as Promise<Seen>;
  }

  private async _typeCode(question: HttpError): Promise<void> {
    if (!question.OTP) throw question;
    const [{ text }] = await this.look<{ text: string }[]>('messages');
    await firstValueFrom(
      TestBed.inject(BankCalls).exchange({
        module: ApiModule.Refinements,
        action: 'server/processRefinement',
        data: { thisTranId: question.OTP.ThisTranId, refinements: { OTP: /\d+/.exec(text)?.[0] } },
      }),
    );
  }

  /** A word that an area of the bank understands: one of its `controls`. */
  async tell(name: string, body: object = {}): Promise<void> {
    await this.ask(name, body);
  }

  /** The same for a word that the bank answers. */
  async ask<Answer>(name: string, body: object = {}): Promise<Answer> {
    const url = `${this._url}/sandbox/${name}`;
    const reply = await fetch(url, { method: 'POST', body: JSON.stringify(body) });
    return (reply.status === 204 ? undefined : await reply.json()) as Answer;
  }
}
