import { Access } from './access.ts';
import { openBooks, type Seed } from './books/open-books.ts';
import type { Client } from './books/records.ts';
import { Confirmations } from './calls/confirmations.ts';
import type { Reply } from './calls/replies.ts';
import { Signings } from './calls/signings.ts';
import { Instructions } from './controls/instructions.ts';
import type { Received } from './controls/received.ts';
import { Sessions } from './sessions.ts';

/** What the bank has sent to a client's phone. */
export interface Message {
  to: string;
  kind: 'sms' | 'push';
  text: string;
  at: string;
  /** The device that a push message is for, and what it carries beside its text. */
  push?: { token: string; id: string; title: string; link?: string };
}

export interface BankOptions {
  /** Nothing in the terminal. */
  quiet?: boolean;
  /** The day at which the bank's clock starts. */
  today?: Date;
  /** What the areas add to the books at the opening. */
  seeds?: readonly Seed[];
}

/** Everything that one stand-in bank keeps. Two banks share nothing. */
export class Bank {
  private readonly _quiet: boolean;
  private readonly _clockAhead: number;
  private readonly _seeds: readonly Seed[];
  private _memory: ReturnType<Bank['_remember']>;

  constructor(options: BankOptions = {}) {
    this._quiet = options.quiet ?? false;
    this._clockAhead = options.today ? options.today.getTime() - Date.now() : 0;
    this._seeds = options.seeds ?? [];
    this._memory = this._remember();
  }

  get books() {
    return this._memory.books;
  }
  get sessions() {
    return this._memory.sessions;
  }
  get confirmations() {
    return this._memory.confirmations;
  }
  get signings() {
    return this._memory.signings;
  }
  /** By the key that an order bears. */
  get answeredOrders() {
    return this._memory.answeredOrders;
  }
  get instructions() {
    return this._memory.instructions;
  }
  /** Newest first. */
  get messages() {
    return this._memory.messages;
  }
  /** In the order in which they came. */
  get received() {
    return this._memory.received;
  }

  /** Everything as at start: books, sessions, known devices, the areas' own state. */
  reset(): void {
    this._memory = this._remember();
  }

  /** The bank's own clock: it starts at the day it was told and runs on. */
  now(): Date {
    return new Date(Date.now() + this._clockAhead);
  }

  /**
   * What an area keeps beside the books. `start` stands in the area's own file: it makes the state
   * at its first use, and again after a reset, and is the key under which it is kept.
   */
  state<State>(start: (bank: Bank) => State): State {
    const { states } = this._memory;
    if (!states.has(start)) states.set(start, start(this));
    return states.get(start) as State;
  }

  access(client: Client): Access {
    const known = this._memory.access.get(client.login);
    if (known) return known;
    const access = new Access();
    this._memory.access.set(client.login, access);
    return access;
  }

  /** One clear line for whoever watches the terminal. */
  say(line: string): void {
    if (!this._quiet) console.log(line);
  }

  sms(client: Client, text: string): void {
    const [, area, first, second, third] = /(\d{3})(\d{3})(\d\d)(\d\d)/.exec(client.phone) ?? [];
    const to = `+7 ${area} ${first}-${second}-${third}`;
    this.messages.unshift({ to, kind: 'sms', text, at: this.now().toISOString() });
    this.say(`СМС на ${to}: ${text}`);
  }

  private _remember() {
    return {
      books: openBooks(this.now(), this._seeds),
      sessions: new Sessions(),
      confirmations: new Confirmations(this),
      signings: new Signings(this),
      answeredOrders: new Map<string, Promise<Reply>>(),
      instructions: new Instructions(),
      states: new Map<unknown, unknown>(),
      access: new Map<string, Access>(),
      messages: [] as Message[],
      received: [] as Received[],
    };
  }
}
