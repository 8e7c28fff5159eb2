/*
 * Ties a circle timer to a modal: `initialize` gives the timer its seconds, and when they run out
 * the modal emits `cancel`, so a client who does nothing ends the session.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CircleTimer } from '@bank/ui-kit/timers/circle-timer';
import { TimerComponent } from '@bank/ui-kit/timers/timer';

/** Counts down the last seconds of a silent session: `submit` goes on, `cancel` ends it. */
@Component({
  selector: 'session-warning',
  imports: [SvgComponent, TimerComponent, UiButtonComponent],
  templateUrl: './session-warning.html',
  styleUrl: './session-warning.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SessionWarningModalComponent extends ModalComponentBase<void> {
  protected readonly timer = new CircleTimer();

  constructor() {
    super();
    this.timer.setSize(100, 100, 94);
    // Subscribed here, before `initialize` sets any time, so that no end of the countdown can be
    // missed.
    this.timer.OnEnd.subscribe(() => this.cancel.next(undefined));
  }

  override initialize(seconds: number): void {
    this.timer.setTimeOut(seconds);
  }
}
