import { expect } from '@playwright/test';
import type { Message } from '../sandbox/bank.ts';
import type { Operation } from '../sandbox/books/records.ts';
import { innerName } from '../sandbox/calls/incoming.ts';
import type { Instruction } from '../sandbox/controls/instructions.ts';
import type { Received } from '../sandbox/controls/received.ts';

/** The stand-in bank of one test: what it saw, what it holds, what it does next. */
export class BankDesk {
  readonly url: string;

  constructor(url: string) {
    this.url = url;
  }

  /** Calls since the last reset, in order; of one service code, "module action" or path when it is named. */
  async calls(match?: string): Promise<Received[]> {
    const calls = await this._get<Received[]>('calls');
    return match
      ? calls.filter(
          (call) =>
            [
              call.service,
              `${call.module} ${call.action}`,
              innerName(call.fields as Record<string, unknown>),
            ].includes(match) || call.path.endsWith(match),
        )
      : calls;
  }

  /** SMS and push texts, newest first. */
  messages(): Promise<Message[]> {
    return this._get('messages');
  }

  /**
   * Accounts, cards, deposits and loans of a client as the bank holds them, in kopecks, with the
   * newest operations: all of them take longer than many an order.
   */
  books<Books>(login: string): Promise<Books> {
    return this._get(`books/${login}?latest=50`);
  }

  /** Every operation of a client, newest first. */
  async operations(login: string): Promise<Operation[]> {
    return (await this._get<{ operations: Operation[] }>(`books/${login}`)).operations;
  }

  /** What happens to the next call that matches a service code, a "module action" or a path. */
  async next(instruction: Instruction): Promise<void> {
    await this._post('next', instruction);
  }

  /** Lets the replies go that were "held". */
  async release(): Promise<void> {
    await this._post('release');
  }

  /** A word that an area of the bank understands: one of its `controls`. */
  async tell<Result>(name: string, fields: object = {}): Promise<Result> {
    return (await (await this._post(name, fields)).json()) as Result;
  }

  async reset(): Promise<void> {
    await this._post('reset');
  }

  /** The newest one-time code, once it has been sent. */
  async code(): Promise<string> {
    let code: string | undefined;
    await expect(async () => {
      code = (await this.messages())[0]?.text.match(/\b\d{4,6}\b/)?.[0];
      expect(code, 'a message with a code').toBeDefined();
    }).toPass({ timeout: 10_000 });
    return String(code);
  }

  private async _get<Reply>(name: string): Promise<Reply> {
    const reply = await fetch(`${this.url}/sandbox/${name}`);
    if (!reply.ok) throw new Error(`The bank answers ${reply.status} to ${name}`);
    return (await reply.json()) as Reply;
  }

  private async _post(name: string, body: object = {}): Promise<Response> {
    const reply = await fetch(`${this.url}/sandbox/${name}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
    if (!reply.ok) throw new Error(`The bank refuses ${name}: ${await reply.text()}`);
    return reply;
  }
}
