import { catchError, defer, map, Observable, of, take, throwError } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { CodeTurn, SentCode, Signing } from './signing';

const DEFAULT_TRIES = 2;
/** How many codes the bank sends for one signing. */
const ALL_SENDS = 3;

/** Sends the codes of one signing and keeps their count, which only a real send raises. */
export class SentCodes {
  /** How many new codes the client may still ask for. */
  triesLeft = DEFAULT_TRIES;
  lifeTime: number | undefined;

  private _trying: number;
  private _guid: string | undefined;
  private _isFirst = true;

  constructor(private readonly _signing: Signing<unknown, unknown>) {
    const { firstTrying = 1 } = _signing;
    this._trying = (firstTrying === 'bank' ? 1 : firstTrying) - 1;
  }

  /** The last code that went out. */
  get turn(): CodeTurn {
    return { trying: this._trying, guid: this._guid };
  }

  get isAtLimit(): boolean {
    return this._trying >= (this._signing.lastTrying ?? ALL_SENDS);
  }

  /** Tells whether the next code went out. */
  send(): Observable<boolean> {
    const ready = this._isFirst && this._signing.firstCode;
    const turn = { ...this.turn, trying: this._trying + 1 };
    return defer(() => (ready ? of(ready) : this._signing.send(turn))).pipe(
      take(1),
      map((reply) => {
        if (reply instanceof HttpError) throw reply;
        if (reply) this._count(reply === true ? {} : reply);
        return !!reply;
      }),
      // A code moves no money: the client must not be sent to look for it in the history.
      catchError((error: unknown) =>
        HttpError.safeCast(error).OutcomeUnknown ? of(false) : throwError(() => error),
      ),
    );
  }

  private _count(sent: SentCode): void {
    const { firstTrying, triesByAttemptNo } = this._signing;
    const attemptNo = numberOf(sent.ATTEMPTNO);
    const told = numberOf(sent.ATTEMPTLEFT);
    this._trying++;
    if (!this._isFirst) {
      this.triesLeft = told ?? Math.max(0, this.triesLeft - 1);
    } else {
      if (firstTrying === 'bank') this._trying = attemptNo ?? this._trying;
      this.triesLeft = (triesByAttemptNo ? triesAfter(attemptNo) : told) ?? DEFAULT_TRIES;
    }
    this._isFirst = false;
    this._guid = sent.GUID || this._guid;
    this.lifeTime = numberOf(sent.lifeTime) || this.lifeTime;
    this._signing.onSent?.(this._trying);
  }
}

function triesAfter(attemptNo: number | undefined): number | undefined {
  return attemptNo !== undefined && attemptNo <= ALL_SENDS ? ALL_SENDS - attemptNo : undefined;
}

function numberOf(count: unknown): number | undefined {
  const number = Number.parseInt(String(count), 10);
  return number >= 0 ? number : undefined;
}
