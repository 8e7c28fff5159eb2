import { Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';

/** Lets the last dot be seen filled before the screen moves on, in ms. */
const COMPLETION_DELAY = 300;

export interface PinCodeDigit {
  readonly Value?: string;
  readonly Filled: boolean;
}

/** The dots of one PIN. */
export class PinCodeDigitsModel {
  @tracked accessor Items: readonly PinCodeDigit[] = [];
  @tracked accessor Complete = false;
  Valid = true;
  /** Tells `Complete` after every update. */
  readonly updateEvent = new Subject<boolean>();

  private _completion?: ReturnType<typeof setTimeout>;

  constructor(readonly Length: number) {
    this.reset();
  }

  /** What goes beyond `Length` is ignored. */
  update(text?: string | null): void {
    this._fill(text ?? '');
    if (this.Items.every(({ Filled }) => Filled)) {
      this._completion = setTimeout(() => this._report(true), COMPLETION_DELAY);
    } else {
      this._report(false);
    }
  }

  getValue(): string {
    return this.Items.map(({ Value }) => Value ?? '').join('');
  }

  /** Empties the dots without telling anybody. */
  reset(): void {
    this.Valid = true;
    this.Complete = false;
    this._fill('');
  }

  private _fill(text: string): void {
    clearTimeout(this._completion);
    this.Items = Array.from({ length: this.Length }, (_, at) => ({
      Value: text.at(at),
      Filled: at < text.length,
    }));
  }

  private _report(isComplete: boolean): void {
    this.Complete = isComplete;
    this.updateEvent.next(isComplete);
  }
}
