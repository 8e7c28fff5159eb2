/// <reference types="node" />
import { ChildProcess, spawn } from 'node:child_process';
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, forkJoin } from 'rxjs';
import { provideCore } from '../provide-core';
import { SessionIdStoreService } from '../storage/session-id-store.service';
import { ApiAction, ApiModule } from './api-names';
import { ActionReply, BankCalls, ReadReply } from './bank-calls';
import { EndpointConfig } from './endpoint-config';
import { HttpError } from './http-error';
import { RequestService } from './request.service';

const START = `
  import { startBank } from './sandbox/server.ts';
  console.log((await startBank({ port: 0, quiet: true })).url);
`;

interface Received {
  service?: string;
}

/** The request layer against the stand-in bank, over a real network. */
describe('with the bank', () => {
  let server: ChildProcess;
  let url: string;
  let bank: BankCalls;

  beforeAll(async () => {
    server = spawn(process.execPath, ['--input-type=module', '-e', START]);
    url = await new Promise((resolve, reject) => {
      server.stdout?.once('data', (line) => resolve(String(line).trim()));
      server.stderr?.once('data', (line) => reject(new Error(String(line))));
    });
  });
  afterAll(() => server.kill());

  const tell = (name: string, body?: object) =>
    fetch(`${url}/sandbox/${name}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body ?? {}),
    });
  const received = async (service: string): Promise<number> => {
    const calls = (await (await fetch(`${url}/sandbox/calls`)).json()) as Received[];
    return calls.filter((call) => call.service === service).length;
  };

  beforeEach(async () => {
    await tell('reset');
    EndpointConfig.setOptions({ apiEndpoint: `${url}/api/` });
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideCore()] });
    bank = TestBed.inject(BankCalls);
    const store = TestBed.inject(SessionIdStoreService);
    const { sessionId } = await firstValueFrom(
      bank.action<{ sessionId: string }>(ApiModule.User, ApiAction.CreateSession, undefined, {
        envelope: { sessionId: undefined },
      }),
    );
    store.setSessionId(sessionId);
    const password = TestBed.inject(RequestService).passwordEncryption('Second-2026');
    await firstValueFrom(
      bank.orderAction<ActionReply>(ApiModule.User, ApiAction.DoLogon, {
        login: 'second',
        password,
      }),
    );
    const info = await firstValueFrom(
      bank.action<ReadReply<{ CustomerId: string }>>(ApiModule.User, ApiAction.GetInfo),
    );
    await firstValueFrom(store.setCustomerId(info.mcp.Body.ReadRs.Properties.CustomerId));
  });

  it('answers each question once, however many ask it at the same time', async () => {
    const [first, second, cards] = await firstValueFrom(
      forkJoin([
        bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
        bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
        bank.call<object>('CB_GETCLIENTCARDLIST_V2'),
      ]),
    );
    expect(first.ACCOUNTLIST).toHaveLength(1);
    expect(second).toBe(first);
    expect(cards).not.toHaveProperty('ACCOUNTLIST');
    expect(await received('CB_GETCHECKINGACCOUNT')).toBe(1);
  });

  it('says no inside a good reply, in its own words', async () => {
    const refusal = { errorCode: 17, errorText: 'Счёт закрыт' };
    await tell('next', { match: 'CB_GETCHECKINGACCOUNT', answer: 'fail', ...refusal });
    const error = await firstValueFrom(bank.call('CB_GETCHECKINGACCOUNT')).catch(
      (reason: unknown) => reason,
    );
    expect(error).toBeInstanceOf(HttpError);
    expect(error).toMatchObject({ ErrorCode: '17', ErrorText: 'Счёт закрыт' });
  });

  it('carries an order out once though its answer is lost, and the client hears of it', async () => {
    await tell('next', { match: 'CB_GETCHECKINACCOUNTS', answer: 'lose-reply' });
    const error = await firstValueFrom(bank.order('CB_GETCHECKINACCOUNTS')).catch(
      (reason: unknown) => reason,
    );
    expect(error).toMatchObject({ OutcomeUnknown: true });
    expect(await received('CB_GETCHECKINACCOUNTS')).toBe(1);
    const { ACCOUNTLIST } = await firstValueFrom(
      bank.call<{ ACCOUNTLIST: object[] }>('CB_GETCHECKINGACCOUNT'),
    );
    expect(ACCOUNTLIST).toHaveLength(2);
  });
});
