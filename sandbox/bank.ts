import type { Message } from './messages.ts';
import { Told } from './web/told.ts';

export interface BankOptions {
  quiet?: boolean;
  today?: Date;
}

/** Everything that one stand-in bank keeps. Two banks share nothing. */
export class Bank {
  readonly told = new Told();
  messages: Message[] = [];

  private readonly _quiet: boolean;
  private readonly _clockAhead: number;

  constructor(options: BankOptions = {}) {
    this._quiet = options.quiet ?? false;
    this._clockAhead = options.today ? options.today.getTime() - Date.now() : 0;
  }

  /** The bank's own clock: it starts at the day it was told and runs on. */
  now(): Date {
    return new Date(Date.now() + this._clockAhead);
  }

  /** One clear line for whoever watches the terminal. */
  say(line: string): void {
    if (!this._quiet) console.log(line);
  }

  send(message: Omit<Message, 'at'>): void {
    this.messages.unshift({ ...message, at: this.now().toISOString() });
    this.say(`${message.kind === 'sms' ? 'СМС' : 'Push'} ${message.to}: ${message.text}`);
  }

  /** Everything as at start. */
  reset(): void {
    this.messages = [];
    this.told.forget();
  }
}
