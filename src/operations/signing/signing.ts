import { Observable } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';

/** Services write their counts as numbers or as texts. */
type Count = number | string | null;

/** What the bank says of a code that it has sent. A reply with these names is passed as it is. */
export interface SentCode {
  /** Names the signing; the newest one goes with the check and the order. */
  GUID?: string | null;
  /** The bank's own number of this send. */
  ATTEMPTNO?: Count;
  /** How many new codes may still be asked for. */
  ATTEMPTLEFT?: Count;
  /** Seconds for which the codes after the first are good. */
  lifeTime?: Count;
}

/** Which code a call is about. */
export interface CodeTurn {
  /** The number of the send: of this one in `send`, else of the last that really went out. */
  trying: number;
  /** The newest `GUID` so far. */
  guid: string | undefined;
}

/** A no without words: "not sent" from a send, "wrong code" from a check. */
type No = false | null | undefined;

/** One signing by a code that a screen requests, resends and checks by calls of its own. */
export interface Signing<Checked, Result = Checked> {
  /** Has a code sent. An error as a value counts as a thrown one. */
  send(turn: CodeTurn): Observable<SentCode | true | No | HttpError>;
  /** Without `order` the check is itself the deed, and its value the result. */
  check(code: string, turn: CodeTurn): Observable<Checked | No | HttpError>;
  /** What follows the accepted code, unless the dialog has been closed by then. */
  order?(turn: CodeTurn, checked: Checked): Observable<Result>;
  /** The error codes, of the check or the order, that mean a wrong code. */
  wrongCodes: readonly (string | number)[];

  /** The first code is out already, and this is what the bank said of it. */
  firstCode?: SentCode;
  /** The phone that the dialog names; the profile's without it. */
  phone?: string | null;
  /** The number of the first send: 1 without it; with "bank", the `ATTEMPTNO` of its reply. */
  firstTrying?: number | 'bank';
  /** No new code goes out under a higher number; 3 without it. */
  lastTrying?: number;
  /** The dialog starts with 3 less `ATTEMPTNO` tries, not with `ATTEMPTLEFT`. Else it has 2. */
  triesByAttemptNo?: boolean;
  texts?: {
    /** In place of "Повторите попытку позднее". */
    notSent?: string;
    /** What the dialog says when no new code is left. */
    noTries?: string;
    /** With it, asking for a code beyond `lastTrying` ends the signing with this message. */
    exhausted?: string;
  };
  /** The dialog goes with the accepted code: the screen shows the order's progress and its failure. */
  closesBeforeOrder?: boolean;
  /** No failure is shown: the stream fails with each. */
  passesFailures?: boolean;

  /** A code has really gone out under this number: for a count that goes on in the next attempt. */
  onSent?(trying: number): void;
  /** The client has closed the dialog, and nothing was signed. */
  onGivenUp?(): void;
}
