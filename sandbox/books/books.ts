import { Refusal } from '../refusals.ts';
import type { Account, Card, Client, Deposit, Kopecks, Loan, Operation, Paper } from './records.ts';

/** A line as it is written down; the books add its number. */
export type Entry = Omit<Operation, 'id' | 'twin'>;

export interface Transfer {
  from: Account;
  to: Account;
  amount: Kopecks;
  /** What arrives, when the accounts differ in currency. */
  arrives?: Kopecks;
  title: string;
  kind?: Operation['kind'];
  category?: string;
}

/**
 * What the bank knows and owes. A balance is never set: it is what an account's operations come
 * to, and whoever moves money writes an operation.
 */
export class Books {
  readonly clients: Client[] = [];
  readonly accounts: Account[] = [];
  readonly cards: Card[] = [];
  readonly deposits: Deposit[] = [];
  readonly loans: Loan[] = [];
  readonly papers: Paper[] = [];

  private readonly _operations = new Map<string, Operation[]>();
  private readonly _totals = new Map<string, Kopecks>();
  private _lastNumber = 0;

  write(entry: Entry): Operation {
    const operation = { ...entry, id: String(4_100_000_000 + ++this._lastNumber) };
    const lines = this._operations.get(entry.account);
    if (lines) lines.push(operation);
    else this._operations.set(entry.account, [operation]);
    this._totals.set(entry.account, this.balance(entry.account) + entry.amount);
    return operation;
  }

  /** Everything that came in and went out, holds included; below zero where the client owes. */
  balance(account: string): Kopecks {
    return this._totals.get(account) ?? 0;
  }

  /** What the client may spend. */
  available(account: Account): Kopecks {
    return this.balance(account.number) + (account.limit ?? 0);
  }

  /** Reserved by shops, and still part of the account until they take it. */
  held(account: string): Operation[] {
    return this.operations(account).filter(({ held }) => held);
  }

  /** An account's lines, the oldest first. */
  operations(account: string): readonly Operation[] {
    return this._operations.get(account) ?? [];
  }

  account(number: string): Account | undefined {
    return this.accounts.find((account) => account.number === number);
  }

  /** Refuses a transfer that could not be carried out as it stands. */
  check({ from, to, amount, arrives }: Transfer): void {
    if (!Number.isSafeInteger(amount) || amount <= 0) throw new Refusal('Transfer.Amount');
    if (from.number === to.number) throw new Refusal('Transfer.SameAccount');
    if (from.closed || to.closed) throw new Refusal('Transfer.Closed');
    if (this.available(from) < amount) throw new Refusal('Transfer.Funds');
    if (arrives === undefined && from.currency !== to.currency) {
      throw new Refusal('Transfer.Currency');
    }
  }

  /** Moves money between two accounts of this bank, whole or not at all. */
  move(transfer: Transfer & { at: Date }): { out: Operation; into: Operation } {
    this.check(transfer);
    const { from, to, amount, arrives = amount } = transfer;
    const { at, title, kind = 'transfer', category = 'Переводы' } = transfer;
    const line = { at, title, kind, category };
    const out = this.write({ ...line, account: from.number, amount: -amount });
    const into = this.write({ ...line, account: to.number, amount: arrives });
    out.twin = into.id;
    into.twin = out.id;
    return { out, into };
  }
}
