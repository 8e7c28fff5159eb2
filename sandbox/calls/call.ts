import type { Bank } from '../bank.ts';
import type { Incoming } from './incoming.ts';

/** A call on its way through the bank: what was sent, and the bank that answers it. */
export class Call {
  readonly bank: Bank;
  readonly incoming: Incoming;

  constructor(bank: Bank, incoming: Incoming) {
    this.bank = bank;
    this.incoming = incoming;
  }

  get fields(): Record<string, unknown> {
    return this.incoming.fields;
  }

  /** A field as text, empty when it was not sent. */
  text(field: string): string {
    const value = this.fields[field];
    return value === undefined || value === null ? '' : String(value);
  }
}
