import { Access } from './access.ts';
import { openBooks } from './books/open-books.ts';
import type { Client } from './books/records.ts';
import { Confirmations } from './calls/confirmations.ts';
import { Instructions } from './controls/instructions.ts';
import type { Received } from './controls/received.ts';
import { Sessions } from './sessions.ts';

/** What the bank has sent to a client's phone. */
export interface Message {
  to: string;
  kind: 'sms' | 'push';
  text: string;
  at: string;
}

export interface BankOptions {
  /** Nothing in the terminal. */
  quiet?: boolean;
  /** The day at which the bank's clock starts. */
  today?: Date;
}

/** Everything that one stand-in bank keeps. Two banks share nothing. */
export class Bank {
  private readonly _quiet: boolean;
  private readonly _clockAhead: number;
  private _memory: ReturnType<Bank['_remember']>;

  constructor(options: BankOptions = {}) {
    this._quiet = options.quiet ?? false;
    this._clockAhead = options.today ? options.today.getTime() - Date.now() : 0;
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

  /** Everything as at start: books, sessions, known devices, messages and instructions. */
  reset(): void {
    this._memory = this._remember();
  }

  /** The bank's own clock: it starts at the day it was told and runs on. */
  now(): Date {
    return new Date(Date.now() + this._clockAhead);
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
      books: openBooks(this.now()),
      sessions: new Sessions(),
      confirmations: new Confirmations(this),
      instructions: new Instructions(),
      access: new Map<string, Access>(),
      messages: [] as Message[],
      received: [] as Received[],
    };
  }
}
