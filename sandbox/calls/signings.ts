import { randomInt, randomUUID } from 'node:crypto';
import type { Client } from '../books/records.ts';
import { Refusal } from '../refusals.ts';

const ALL_SENDS = 3;
const CODE_LIFE = 180_000;
/** After this long without a send the count starts anew, and an accepted code is worth nothing. */
const SIGNING_LIFE = 600_000;

interface Office {
  now(): Date;
  sms(client: Client, text: string): void;
}

/** What is signed: its kind, and the case, contract or payment where the caller names one. */
export interface Signed {
  type: string;
  subject?: string;
}

interface Signing {
  guid: string;
  code: string;
  sends: number;
  sentAt: number;
  isAccepted: boolean;
}

/** The codes that screens request and check by calls of their own. Only the newest one is good. */
export class Signings {
  private readonly _bank: Office;
  private readonly _open = new Map<string, Signing>();

  constructor(bank: Office) {
    this._bank = bank;
  }

  /** Sends a code, three at most for one thing. `purpose` follows it, as "для подписания договора". */
  send(client: Client, what: Signed, purpose: string) {
    const former = this._find(client, what);
    const sends = former && !former.isAccepted ? former.sends + 1 : 1;
    if (sends > ALL_SENDS) throw new Refusal(-20680, 'Превышено количество попыток подписания');
    const code = String(randomInt(10_000)).padStart(4, '0');
    const guid = randomUUID();
    const sentAt = this._bank.now().getTime();
    this._open.set(keyOf(client, what), { guid, code, sends, sentAt, isAccepted: false });
    this._bank.sms(client, `Код ${code} ${purpose}. Никому его не сообщайте`);
    return { GUID: guid, ATTEMPTNO: sends, ATTEMPTLEFT: ALL_SENDS - sends };
  }

  /** Whether this is the newest code, in time and not yet used. */
  accept(client: Client, what: Signed, code: string, guid?: string): boolean {
    const signing = this._find(client, what, guid);
    if (!signing || signing.isAccepted || this._age(signing) > CODE_LIFE) return false;
    signing.isAccepted = signing.code === code;
    return signing.isAccepted;
  }

  /** For the order that follows: an accepted code serves one, and without one it is refused. */
  spend(client: Client, what: Signed, guid?: string): void {
    if (!this._find(client, what, guid)?.isAccepted) {
      throw new Refusal(-20682, 'Операция не подписана');
    }
    this._open.delete(keyOf(client, what));
  }

  private _find(client: Client, what: Signed, guid?: string): Signing | undefined {
    const signing = this._open.get(keyOf(client, what));
    if (!signing || this._age(signing) > SIGNING_LIFE) return undefined;
    return guid === undefined || guid === signing.guid ? signing : undefined;
  }

  private _age({ sentAt }: Signing): number {
    return this._bank.now().getTime() - sentAt;
  }
}

const keyOf = ({ login }: Client, { type, subject = '' }: Signed) => `${login} ${type} ${subject}`;
