import { Observable } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { Countdown, SECOND } from './countdown';
import { workerInterval } from './worker-interval';

/** A countdown that keeps its pace in the background, with the measures of a ring that shows it. */
export class CircleTimer extends Countdown {
  @tracked accessor Radius = 9;
  @tracked accessor Cx = 10;
  @tracked accessor Cy = 10;
  /** The ring's circumference, as of the last start. */
  @tracked accessor Lr = 0;
  protected override readonly firstTickAfter = SECOND;

  /** The length that is left of the ring. */
  get StyleAngle(): number {
    return this.timer > 0 ? (this.Lr * this.timer) / this.timeOut : 0;
  }

  /** The dash pattern of the ring: what is left and what has passed. */
  get StyleDasharray(): string {
    const passed = Math.round((this.Lr / this.timeOut) * (this.timeOut - this.timer)) || 0;
    return `${this.Lr - passed} ${passed}`;
  }

  /** The new circumference counts from the next start. */
  setSize(cx: number, cy: number, radius: number): void {
    this.Cx = cx;
    this.Cy = cy;
    this.Radius = radius;
  }

  override setTimeOut(seconds: number): void {
    this.Lr = 2 * Math.PI * this.Radius;
    super.setTimeOut(seconds);
  }

  protected override ticks(): Observable<unknown> {
    return workerInterval(SECOND);
  }
}
