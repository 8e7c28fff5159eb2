import { namesOf, type Incoming } from '../calls/incoming.ts';

export const answers = [
  'fail',
  'late',
  'refuse-connection',
  'lose-reply',
  'unauthorised',
  'confirm',
] as const;

/** What a test or a demonstration wants to happen to the next call of a name. */
export interface Instruction {
  match: string;
  answer: (typeof answers)[number];
  ms?: number;
  errorCode?: string | number;
  errorText?: string;
}

/** A received call as tests see it. */
export interface Received {
  at: string;
  method: string;
  path: string;
  service?: string;
  module?: string;
  action?: string;
  /** Login of the client whose session the call carried. */
  client?: string;
  fields: unknown;
}

const secret = /pass|pin$|otp$|cvv|cvc|secret|codeword|keyword|code_word|^code$|^token$/i;

/** The same record with every password, PIN and code masked, however deep it lies. */
export function withoutSecrets(value: unknown, name = ''): unknown {
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, name));
  if (value !== null && typeof value === 'object') {
    return Object.fromEntries(
      Object.entries(value).map(([key, inner]) => [key, withoutSecrets(inner, key)]),
    );
  }
  return secret.test(name) && value !== '' && value !== null ? '***' : value;
}

/** What the bank was told to do, and what it heard. */
export class Told {
  calls: Received[] = [];
  private _instructions: Instruction[] = [];

  /** Takes the first instruction for this call; each holds for one call. */
  take(call: Incoming): Instruction | undefined {
    const names = namesOf(call);
    const index = this._instructions.findIndex(({ match }) => names.includes(match));
    return index < 0 ? undefined : this._instructions.splice(index, 1)[0];
  }

  add(instruction: Instruction): void {
    this._instructions.push(instruction);
  }

  forget(): void {
    this.calls = [];
    this._instructions = [];
  }
}
