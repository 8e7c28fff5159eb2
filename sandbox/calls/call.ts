import type { Bank } from '../bank.ts';
import type { Client } from '../books/records.ts';
import { Refusal, SessionGone } from '../refusals.ts';
import type { Session } from '../sessions.ts';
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

  /** A header of the request, empty when it was not sent. */
  header(name: string): string {
    return this.incoming.headers.get(name) ?? '';
  }

  /** The client whom a service beside the bank knows by identifier alone, without a session. */
  customer(customerId: unknown): Client {
    const client = this.bank.books.clients.find((one) => one.customerId === String(customerId));
    if (!client) throw new Refusal('ClientNotFound');
    return client;
  }

  /** The session of the call; without a live one the caller is told that it is gone. */
  get session(): Session {
    const session = this.bank.sessions.find(this.incoming.sessionId, this.bank.now());
    if (!session) throw new SessionGone();
    return session;
  }

  /** The signed-in client. */
  get client(): Client {
    const { client: login } = this.session;
    const client = this.bank.books.clients.find((one) => one.login === login);
    if (!client) throw new SessionGone();
    return client;
  }
}
