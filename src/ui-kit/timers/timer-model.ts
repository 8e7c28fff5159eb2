import { Countdown } from './countdown';

const RADIUS = 6;

/** The countdown of a code that can be sent again. */
export class TimerModel extends Countdown {
  /** The share that is left of a ring around it. */
  get StyleAngle(): number {
    return this.timer > 0 ? (2 * Math.PI * RADIUS * this.timer) / this.timeOut : 0;
  }
}
