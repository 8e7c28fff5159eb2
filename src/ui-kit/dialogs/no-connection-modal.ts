import { Component, isDevMode, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '../button/button';

/** Tells that there is no connection and offers to try again. Its opener decides when it ends. */
@Component({
  selector: 'no-connection-modal',
  imports: [UiButtonComponent],
  template: `
    <div class="no-connection">
      <svg
        class="no-connection__icon"
        viewBox="0 0 46 46"
        aria-hidden="true"
        focusable="false"
        (click)="close()"
      >
        <path
          d="M5 17.500a26 26 0 0 1 36 0M11 24a17.500 17.500 0 0 1 24 0M17 30.500a9 9 0 0 1 12 0M23 37h.01M7 6l32 34"
        />
      </svg>
      <h2 class="no-connection__title">Отсутствует подключение к&nbsp;интернету</h2>
    </div>
    @if (ShowRepeat) {
      <div class="modal__footer">
        <tv-ui-button
          class="modal__controls"
          type="secondary"
          [model]="{ Title: 'Повторить попытку' }"
          [loading]="Loading"
          [enabled]="!Loading"
          (onClick)="submitModel()"
        />
      </div>
    }
  `,
  styleUrl: './no-connection-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NoConnectionModalComponent extends ModalComponentBase<void> {
  /** An attempt is under way. */
  @tracked accessor Loading = false;
  @tracked accessor ShowRepeat = true;
  /** The client wants another attempt. */
  readonly TryRepeat = new Subject<void>();
  /** A developer closes it without a connection. */
  readonly OnClose = new Subject<void>();

  submitModel(): void {
    this.TryRepeat.next();
  }

  close(): void {
    if (isDevMode()) this.OnClose.next();
  }
}
