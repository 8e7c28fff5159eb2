import { signal } from '@angular/core';

export type Phase = 'opening' | 'open' | 'closing' | 'closed';

/** How long frames take to come and to go, in ms; their styles draw a little less. */
export const FRAME_TIME = 300;

/**
 * The life of something that comes and goes. Timers drive it and styles only draw it, so it ends
 * the same way without animations. It can be opened again while it is still going.
 */
export class Phases {
  private readonly _phase = signal<Phase>('closed');
  readonly phase = this._phase.asReadonly();
  private _timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly _closed: () => void,
    private readonly _time = FRAME_TIME,
  ) {}

  open(): void {
    if (this._phase() === 'closed' || this._phase() === 'closing') this._pass('opening', 'open');
  }

  /** What is there already counts as just come. */
  reopen(): void {
    this._pass('opening', 'open');
  }

  close(): void {
    if (this._phase() === 'opening' || this._phase() === 'open') {
      this._pass('closing', 'closed', this._closed);
    }
  }

  /** Ends without an announcement, for an owner that goes away. */
  stop(): void {
    clearTimeout(this._timer);
  }

  private _pass(now: Phase, then: Phase, done?: () => void): void {
    clearTimeout(this._timer);
    this._phase.set(now);
    this._timer = setTimeout(() => {
      this._phase.set(then);
      done?.();
    }, this._time);
  }
}
