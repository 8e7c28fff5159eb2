import { Component, inject, ViewEncapsulation } from '@angular/core';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';
import { tracked } from '@bank/core/reactive/tracked';
import { ModalLayoutComponent } from '../modals/modal-layout';
import { Dlg } from './dlg';

/** Every error, information and success message of the application. */
@Component({
  selector: 'app-message-modal',
  imports: [ModalLayoutComponent],
  template: `
    <modal-layout [frameClass]="'message ' + css" [visible]="opened" (onClose)="onClickedExit()">
      <h2 class="message__title" [innerHTML]="cleaner.trusted(title)"></h2>
      <div class="modal__text" [innerHTML]="cleaner.trusted(message)"></div>
      <div modal-footer class="modal__footer">
        <button type="button" (click)="onClickedExit()">{{ customButton?.title || 'Ок' }}</button>
      </div>
    </modal-layout>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AppMessageModalComponent extends Dlg {
  /** Shown in place of the icon. */
  @tracked accessor errorSvg: string | null = null;
  /** Shows the mark of the Faster Payments System. */
  @tracked accessor logo = false;
  @tracked accessor link: {
    textBefore: string;
    text: string;
    textAfter: string;
    route: string;
  } | null = null;
  protected readonly cleaner = inject(MarkupCleaner);
}
