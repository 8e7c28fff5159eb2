import { Countdown } from './countdown';

/** The plain countdown of confirmation dialogs. */
export class CountdownTimer extends Countdown {}
