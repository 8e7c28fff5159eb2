import { Refusal } from '../refusals.ts';
import { bank, shortNumber } from './numbers.ts';
import type {
  Account,
  Card,
  Client,
  Deposit,
  Kopecks,
  Loan,
  Operation,
  Paper,
  Party,
} from './records.ts';
import { StoredFiles } from './stored-files.ts';

/** What a movement says of itself. Without `kind` and `category` it is a transfer. */
export type Particulars = Partial<Omit<Operation, 'id' | 'account' | 'amount' | 'twin'>> &
  Pick<Operation, 'title'>;

/** Money that leaves the bank: `amount` reaches the far side, `fee` is taken on top. */
export interface Payment extends Particulars {
  from: Account;
  amount: Kopecks;
}

/** Money that comes from outside, or from the bank itself. */
export interface Receipt extends Omit<Particulars, 'fee'> {
  to: Account;
  amount: Kopecks;
}

/** Money that goes from one account of this bank to another. */
export interface Transfer extends Payment {
  to: Account;
  /** What arrives, when the accounts differ in currency. */
  arrives?: Kopecks;
}

export interface Repayment {
  loan: Loan;
  from: Account;
  principal: Kopecks;
  interest: Kopecks;
  title?: string;
}

type Dated<Movement> = Movement & { at: Date };

/** The two lines of a movement inside the bank. */
export interface Twins {
  out: Operation;
  into: Operation;
}

/** What an operation moved, without its fee and without a sign: the sum of details and receipts. */
export const sumOf = ({ amount, fee = 0 }: Operation): Kopecks => Math.abs(amount) - fee;

const isSum = (sum: Kopecks) => Number.isSafeInteger(sum) && sum >= 0;

/**
 * What the bank knows and owes. A balance is never set: it is what an account's operations come
 * to. Operations are written only by `pay`, `receive`, `move`, `lend` and `repay`, each of which
 * happens whole or is refused.
 */
export class Books {
  readonly clients: Client[] = [];
  readonly accounts: Account[] = [];
  readonly cards: Card[] = [];
  readonly deposits: Deposit[] = [];
  readonly loans: Loan[] = [];
  readonly papers: Paper[] = [];
  readonly files = new StoredFiles();

  private readonly _operations = new Map<string, Operation[]>();
  private readonly _totals = new Map<string, Kopecks>();
  private _lastLine = 0;
  private _lastOrder = 0;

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

  /** The lines of all accounts of a client, the newest first. */
  operationsOf(login: string): Operation[] {
    return this.accounts
      .filter(({ client }) => client === login)
      .flatMap(({ number }) => this.operations(number))
      .sort(
        (one, other) => other.at.getTime() - one.at.getTime() || Number(other.id) - Number(one.id),
      );
  }

  /** A client's operation by its `orderId`; of a transfer between own accounts, the debit. */
  byOrder(login: string, orderId: string): Operation | undefined {
    return this.operationsOf(login).findLast((line) => line.orderId === orderId);
  }

  account(number: string): Account | undefined {
    return this.accounts.find((account) => account.number === number);
  }

  /** By the number that balances and orders name: a deposit has a short one for them. */
  payable(name: string): Account | undefined {
    return this.accounts.find(
      ({ kind, number }) => name === (kind === 'deposit' ? shortNumber(number) : number),
    );
  }

  /** Refuses a payment or a transfer that could not be carried out as it stands. */
  check(order: Payment | Transfer): void {
    const { from, amount, fee = 0 } = order;
    const { to, arrives } = order as Partial<Transfer>;
    if (![amount, fee, arrives ?? 0].every(isSum) || amount === 0 || arrives === 0) {
      throw new Refusal('Transfer.Amount');
    }
    if (from.number === to?.number) throw new Refusal('Transfer.SameAccount');
    this._checkOpen(from);
    if (to) this._checkOpen(to);
    if (this.available(from) < amount + fee) throw new Refusal('Transfer.Funds');
    if (to && (from.currency === to.currency ? (arrives ?? amount) !== amount : !arrives)) {
      throw new Refusal('Transfer.Currency');
    }
  }

  /** Pays out: to a shop, a vendor, another bank, or to this bank for a service. */
  pay(payment: Dated<Payment>): Operation {
    this.check(payment);
    const { from, amount, ...particulars } = payment;
    return this._write(from, -amount - (payment.fee ?? 0), this._numbered(particulars));
  }

  /** Takes money in: a salary, interest, a transfer from another bank. */
  receive({ to, amount, ...particulars }: Dated<Receipt>): Operation {
    if (!isSum(amount) || amount === 0) throw new Refusal('Transfer.Amount');
    this._checkOpen(to);
    return this._write(to, amount, this._numbered(particulars));
  }

  /**
   * Moves money between two accounts of this bank, of one client or of two. Each line names the
   * other side by itself; `party` adds to the debit what the sender chose, as the phone or the card.
   * `arrivesAs` is the title that the recipient sees.
   */
  move(transfer: Dated<Transfer> & { arrivesAs?: string }): Twins {
    this.check(transfer);
    const { from, to, amount, arrives = amount, arrivesAs, ...rest } = transfer;
    const { fee, card, party, ...shared } = this._numbered(rest);
    const payer = this._side(from, party?.phone !== undefined);
    const paidWith = this.cards.find(({ hash }) => hash === card);
    const paidTo = this.cards.find((one) => one.pan === party?.card && one.account === to.number);
    const own = from.client === to.client;
    return this._join(
      this._write(from, -amount - (fee ?? 0), {
        ...shared,
        ...(fee && { fee }),
        ...(card && { card }),
        party: { ...this._side(to, false), ...party },
      }),
      this._write(to, arrives, {
        ...shared,
        title: arrivesAs ?? (own ? shared.title : `Перевод от: ${payer.name}`),
        ...(paidTo && { card: paidTo.hash }),
        party: { ...payer, ...(paidWith && { card: paidWith.pan }) },
      }),
    );
  }

  /** Starts a loan's debt, and pays its sum out; without `to` it goes straight to a seller. */
  lend({ loan, to, at }: Dated<{ loan: Loan; to?: Account }>): void {
    const debt = this._debtOf(loan);
    if (to) this._checkBeside(debt, to);
    const line = { at, title: loan.title, kind: 'loan', category: 'Кредиты' } as const;
    const out = this._write(debt, -loan.sum, line);
    if (to) this._join(out, this._write(to, loan.sum, line));
  }

  /** Refuses a repayment that could not be carried out as it stands. */
  checkRepayment({ loan, from, principal, interest }: Repayment): void {
    if (![principal, interest].every(isSum)) throw new Refusal('Transfer.Amount');
    this.check({ from, amount: principal + interest, title: loan.title });
    this._checkBeside(this._debtOf(loan), from);
    if (principal > -this.balance(loan.account)) throw new Refusal('Transfer.OverDebt');
  }

  /**
   * Repays a loan: principal and interest leave the account, the principal lessens the debt. After a
   * payment outside of the schedule the caller gives the loan a new one. A credit card is refilled
   * by `move`.
   */
  repay(repayment: Dated<Repayment>): Twins {
    this.checkRepayment(repayment);
    const { loan, from, principal, interest, at } = repayment;
    const title = repayment.title ?? `Погашение: ${loan.title.toLowerCase()}`;
    const line = { at, title, interest, kind: 'loan', category: 'Кредиты' } as const;
    return this._join(
      this._write(from, -principal - interest, line),
      this._write(this._debtOf(loan), principal, line),
    );
  }

  private _checkOpen(account: Account): void {
    // Only `lend` and `repay` touch a debt.
    if (account.kind === 'loan' || !this.accounts.includes(account)) {
      throw new Refusal('Transfer.Account');
    }
    if (account.closed) throw new Refusal('Transfer.Closed');
  }

  private _checkBeside(debt: Account, account: Account): void {
    this._checkOpen(account);
    if (account.currency !== debt.currency) throw new Refusal('Transfer.Currency');
  }

  private _debtOf(loan: Loan): Account {
    const debt = this.account(loan.account);
    if (!debt) throw new Error(`The account of loan ${loan.no} is not in the books`);
    return debt;
  }

  /** An account's holder as the other side sees them. */
  private _side({ client: login, number }: Account, withPhone: boolean): Party {
    const client = this.clients.find((one) => one.login === login);
    if (!client) throw new Error(`The holder of ${number} is not in the books`);
    return {
      name: `${client.name} ${client.patronymic} ${client.surname[0]}.`,
      account: number,
      bank: bank.name,
      ...(withPhone && { phone: client.phone }),
    };
  }

  /** Whatever was ordered in the application gets the identifier by which it is asked for later. */
  private _numbered(particulars: Dated<Particulars>): Dated<Particulars> {
    if (!particulars.way || particulars.orderId) return particulars;
    return { ...particulars, orderId: String(730_000_000 + ++this._lastOrder) };
  }

  private _write({ number }: Account, amount: Kopecks, line: Dated<Particulars>): Operation {
    const operation: Operation = {
      ...line,
      id: String(4_100_000_000 + ++this._lastLine),
      account: number,
      amount,
      kind: line.kind ?? 'transfer',
      category: line.category ?? 'Переводы',
    };
    const lines = this._operations.get(number);
    if (lines) lines.push(operation);
    else this._operations.set(number, [operation]);
    this._totals.set(number, this.balance(number) + amount);
    return operation;
  }

  private _join(out: Operation, into: Operation): Twins {
    out.twin = into.id;
    into.twin = out.id;
    return { out, into };
  }
}
