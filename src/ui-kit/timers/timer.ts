/*
 * Draws the `Countdown` it is given: the seconds show while `IsLive` holds, and the button is
 * disabled just as long. A click calls `reset`, which only emits `OnReset`; the owner of the model
 * has to answer with `setTimeOut`.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { SecondsToTimePipe } from '../pipes/seconds-to-time.pipe';
import { Countdown } from './countdown';
import { TimerModel } from './timer-model';

/** A running countdown and the link that asks for another code after it. */
@Component({
  selector: 'tv-timer',
  imports: [SecondsToTimePipe],
  template: `
    <div class="timer">
      @if (!hideReset()) {
        <button
          type="button"
          class="timer__repeat-link"
          [class.is-disabled]="model().IsLive"
          [disabled]="model().IsLive"
          (click)="model().reset()"
        >
          Выслать пароль повторно
        </button>
      }
      @if (model().IsLive) {
        <span
          class="timer__counter"
          role="timer"
          animate.enter="soft-height-enter"
          animate.leave="soft-height-leave"
          >{{ model().Timer | secondsToTime }}</span
        >
      }
    </div>
  `,
  styleUrl: './timer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TimerComponent {
  readonly hideReset = input(false);
  /**
   * The default is created along with the component and so stops with it; a model passed in
   * follows its own owner.
   */
  readonly model = input<Countdown>(new TimerModel());
}
