import './test-day.ts';
import assert from 'node:assert/strict';
import { type RunningBank, startBank, type StartOptions } from './server.ts';

type Fields = Record<string, unknown>;

interface Answer {
  status: number;
  /** Body of the reply; its branches differ by call. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
}

/** Speaks with a bank as the application does. */
export class TestClient {
  readonly bank: RunningBank;
  sessionId = '';
  customerId = '';
  private _cookie = '';

  constructor(bank: RunningBank) {
    this.bank = bank;
  }

  /** A bank of its own, closed when the test ends; its books must agree then, and nothing prepared be left. */
  static async open(
    test: { after: (end: () => Promise<void>) => void },
    options: Partial<StartOptions> = {},
  ): Promise<TestClient> {
    const bank = await startBank({ port: 0, quiet: true, ...options });
    test.after(async () => {
      await bank.close();
      assert.deepEqual(bank.disagreements(), []);
      assert.deepEqual(bank.untaken(), [], 'instructions that no call has met');
    });
    return new TestClient(bank);
  }

  async act(module: string, action: string, data: Fields = {}, more: Fields = {}): Promise<Answer> {
    const { sessionId } = this;
    const envelope = { module, action: `server/${action}`, sessionId, data, ...more };
    const body = new URLSearchParams({ data: JSON.stringify(envelope) });
    const reply = await fetch(`${this.bank.url}/api/http-json`, { method: 'POST', body });
    [this._cookie] = reply.headers.getSetCookie()[0]?.split(';') ?? [this._cookie];
    return { status: reply.status, body: await reply.json() };
  }

  /** A call of the client's REST interface. */
  async rest(method: string, path: string, body?: Fields): Promise<Answer> {
    const reply = await fetch(`${this.bank.url}/api/http-jsonrest/personal/${path}`, {
      method,
      headers: { Cookie: this._cookie },
      ...(body && { body: JSON.stringify(body) }),
    });
    return { status: reply.status, body: await reply.json() };
  }

  /** One of the bank's own services. */
  ask(SERVICE: string, fields: Fields = {}): Promise<Answer> {
    const parameters = JSON.stringify({
      SERVICE,
      IDCLIENT: this.customerId,
      LANG: 'RU',
      ...fields,
    });
    return this.act('models/lyvUserModule', 'lyvDoUserDefinedAction', { parameters });
  }

  /** The value that a service gives; a refusal comes as its `ERRORCODE`. */
  async value(service: string, fields: Fields = {}) {
    return (await this.ask(service, fields)).body.data.response.mcp.Body.ActionRs.ActionResult
      .Value;
  }

  answer(question: Answer, refinements: Fields): Promise<Answer> {
    const { thisTranId } = question.body.data.response;
    return this.act('system/refinements', 'processRefinement', { thisTranId, refinements });
  }

  async logon(login: string, password: string, deviceData: Fields = {}): Promise<Answer> {
    const { body } = await this.act('models/user', 'createSession');
    this.sessionId = body.data.response.sessionId;
    return this.act('models/user', 'doLogon', { login, password: wrap(password), deviceData });
  }

  /** All the way in, code included; gives the identifier that the bank has for the device. */
  async signIn(login: string): Promise<string> {
    const password = `${login[0].toUpperCase()}${login.slice(1)}-2026`;
    let reply = await this.logon(login, password);
    if (reply.status !== 200)
      reply = await this.answer(reply, { type: 'OTP', OTP: await this.code() });
    const info = await this.act('models/user', 'getInfo');
    this.customerId = info.body.data.response.mcp.Body.ReadRs.Properties.CustomerId;
    return reply.body.data.response.mcp.Body.ActionRs.ActionResult.DeviceId;
  }

  async code(): Promise<string> {
    const [message] = await this.look('messages');
    return /Код (\d+)/.exec(message?.text)?.[1] ?? '';
  }

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  async look(what: string): Promise<any> {
    return (await fetch(`${this.bank.url}/sandbox/${what}`)).json();
  }

  async tell(what: string, body: Fields = {}): Promise<void> {
    const url = `${this.bank.url}/sandbox/${what}`;
    const reply = await fetch(url, { method: 'POST', body: JSON.stringify(body) });
    if (!reply.ok) throw new Error(await reply.text());
  }
}

export const wrap = (text: string) => `#bm#${btoa(encodeURIComponent(text))}#em#`;
