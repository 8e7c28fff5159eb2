import { type Incoming, namesOf } from '../calls/incoming.ts';

export const answers = [
  'fail',
  'late',
  /** Carried out, and answered at `POST /sandbox/release`. */
  'held',
  'refuse-connection',
  'lose-reply',
  /** Carried out, and the connection closes without a word: browsers send the call again by themselves. */
  'hang-up',
  'unauthorised',
  'confirm',
  /** Carried out, and answered by a good status with `{}`. */
  'empty',
  /** Not carried out: a good envelope whose `Result` is "Declined". */
  'declined',
  /** Not carried out: an approved envelope whose `ERRORCODE` is 1. */
  'code-one',
  /** Not carried out: a good status with `body`, for services that say no in a way of their own. */
  'body',
] as const;

/** What a test or a demonstration wants to happen to the next call of a name. */
export interface Instruction {
  /** Service code, `module action`, or path. */
  match: string;
  answer: (typeof answers)[number];
  /** How long a late answer takes. */
  ms?: number;
  errorCode?: string | number;
  errorText?: string;
  body?: object;
  /** The test may end without such a call. */
  isOptional?: boolean;
}

/** What was ordered for calls still to come; each instruction holds for one call. */
export class Instructions {
  private _waiting: Instruction[] = [];
  private _held: (() => void)[] = [];

  add(instruction: Instruction): void {
    this._waiting.push(instruction);
  }

  take(call: Incoming): Instruction | undefined {
    const names = namesOf(call);
    const index = this._waiting.findIndex(({ match }) => names.includes(match));
    return index < 0 ? undefined : this._waiting.splice(index, 1)[0];
  }

  /** What no call has met, though its test was about it: a wrong name, or a call that never came. */
  get untaken(): string[] {
    return this._waiting
      .filter(({ isOptional }) => !isOptional)
      .map(({ match, answer }) => `${match}: ${answer}`);
  }

  hold(): Promise<void> {
    return new Promise((goOn) => this._held.push(goOn));
  }

  release(): void {
    for (const goOn of this._held.splice(0)) goOn();
  }
}
