/** Chance that falls the same way every time, so that a demo client always has the same past. */
export class Chance {
  private _state: number;

  constructor(seed: number) {
    this._state = seed;
  }

  /** From 0 up to 1. */
  next(): number {
    this._state = (this._state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this._state ^ (this._state >>> 15), 1 | this._state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  between(low: number, high: number): number {
    return low + (high - low) * this.next();
  }

  /** How often something happens that happens `average` times. */
  times(average: number): number {
    return Math.floor(average) + (this.next() < average % 1 ? 1 : 0);
  }
}
