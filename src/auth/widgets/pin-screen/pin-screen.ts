import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { PinCodeDigitsModel } from '../../model/pin-code-digits-model';
import { BankLogo } from '../bank-logo/bank-logo';

/** The screen around a keypad: the logo, a heading, the content marked `pin-note`, and the dots. */
@Component({
  selector: 'pin-screen',
  imports: [BankLogo],
  template: `
    <div class="pin-screen__head">
      <bank-logo />
      <h1 class="pin-screen__title" aria-live="polite">{{ heading() }}</h1>
      <ng-content select="[pin-note]" />
    </div>
    <div class="pin-screen__dots" [class.pin-screen__dots_error]="isError()" role="status">
      @for (item of digits().Items; track $index) {
        <i class="pin-screen__dot" [class.pin-screen__dot_filled]="item.Filled || isAccepted()"></i>
      }
      <span class="pin-screen__count">{{ count() }}</span>
    </div>
    <ng-content />
  `,
  styleUrl: './pin-screen.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'pin-screen', '[class.pin-screen_accepted]': 'isAccepted()' },
})
export class PinScreen {
  readonly heading = input.required<string>();
  readonly digits = input.required<PinCodeDigitsModel>();
  readonly isError = input(false);
  /** The dots stay filled, though the digits are forgotten, and the keypad makes room for the waiting mark. */
  readonly isAccepted = input(false);

  /** A screen reader tells how far the client has got, never the digits. */
  protected readonly count = computed(() => {
    const { Length } = this.digits();
    const typed = this.isAccepted() ? Length : this.digits().getValue().length;
    return `Введено цифр: ${typed} из ${Length}`;
  });
}
