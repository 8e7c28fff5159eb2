import { DestroyRef, inject } from '@angular/core';
import { Observable, Subject, Subscription, timer } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';

export const SECOND = 1000;

/**
 * Counts whole seconds down. What is left comes from the clock, since a page in the background, while
 * the client reads the message with the code, hardly ticks. A countdown that a component or service
 * creates with itself also stops with it; any other owner calls `stop`.
 */
export abstract class Countdown {
  /** The length of the countdown. */
  @tracked accessor timeOut = 0;
  /** What is left of it. */
  @tracked accessor timer = 0;
  @tracked accessor IsLive = false;
  /** The countdown has ended, by itself or by `dropTimer`. */
  readonly OnEnd = new Subject<boolean>();
  /** A new start is asked for while nothing runs. */
  readonly OnReset = new Subject<boolean>();
  /** The first second counts at once. */
  protected readonly firstTickAfter: number = 0;
  private _ticks?: Subscription;

  constructor() {
    try {
      inject(DestroyRef).onDestroy(() => this.stop());
    } catch {
      // Created later, by a tap: only the owner knows when it goes.
    }
  }

  /** The seconds left, with a leading zero: "09". */
  get Timer(): string {
    return String(this.timer).padStart(2, '0');
  }

  /** Starts the countdown, anew if it runs. */
  setTimeOut(seconds: number): void {
    this.stop();
    this.timeOut = seconds;
    this.timer = seconds;
    this.IsLive = true;
    let last = Date.now();
    let sinceFirstTick = -this.firstTickAfter;
    this._ticks = this.ticks().subscribe(() => {
      // Ticks that have piled up count only once. A clock that was set back says nothing.
      const now = Date.now();
      sinceFirstTick += now < last ? SECOND : now - last;
      last = now;
      this.timer = this.timeOut - 1 - Math.round(sinceFirstTick / SECOND);
      if (this.timer <= 0) this.dropTimer();
    });
  }

  /** Restarts the countdown from its full length. */
  resetTimer(): void {
    this.setTimeOut(this.timeOut);
  }

  /** Ends the countdown at once. */
  dropTimer(): void {
    this.stop();
    this.timer = 0;
    this.OnEnd.next(true);
  }

  /** Stops without an announcement. */
  stop(): void {
    this._ticks?.unsubscribe();
    this.IsLive = false;
  }

  /** Asks the owner for a new start, unless the countdown runs. */
  reset(): void {
    if (!this.IsLive) this.OnReset.next(false);
  }

  protected ticks(): Observable<unknown> {
    return timer(this.firstTickAfter, SECOND);
  }
}
