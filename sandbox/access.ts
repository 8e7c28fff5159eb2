const day = 86_400_000;

/** How often a client may still be wrong. A right answer, or a day, gives all tries back. */
export class Tries {
  private readonly _all: number;
  private _left: number;
  private _lastWrong = 0;

  constructor(all: number) {
    this._all = all;
    this._left = all;
  }

  left(now: Date): number {
    if (this._left === 0 && now.getTime() - this._lastWrong >= day) this._left = this._all;
    return this._left;
  }

  wrong(now: Date): void {
    this._left = Math.max(0, this.left(now) - 1);
    this._lastWrong = now.getTime();
  }

  right(): void {
    this._left = this._all;
  }
}

/** What decides whether a client gets in, beside the password. */
export class Access {
  /** Identifiers of the devices on which the client has signed in before. */
  readonly devices = new Set<string>();
  readonly codes = new Tries(3);
  readonly passwords = new Tries(5);
  /** When the client signed in this time, and the time before. */
  signIns: { last?: Date; before?: Date } = {};
}
