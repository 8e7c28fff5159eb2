import { Component, ViewEncapsulation } from '@angular/core';
import { ModalLayoutComponent } from '../modals/modal-layout';
import { ConfirmModalBase } from './confirm-modal-base';

@Component({
  selector: 'confirm-modal',
  imports: [ModalLayoutComponent],
  template: `
    <modal-layout
      [frameClass]="cssModifer"
      [visible]="visible"
      [offOverlayClose]="true"
      (onClose)="onFrameClose($event)"
      (onComplete)="complete.next()"
    >
      <h2 class="modal__title" [innerHTML]="cleaner.trusted(title)"></h2>
      <div class="modal__message" [innerHTML]="cleaner.trusted(message)"></div>
      <div modal-footer class="confirm-modal modal__footer">
        <div class="modal__controls">
          @if (okButton; as ok) {
            <button type="button" (click)="onClickButton(ok)">{{ ok.title }}</button>
          }
          @if (cancelButton; as cancel) {
            <button type="button" (click)="onClickButton(cancel)">{{ cancel.title }}</button>
          }
        </div>
      </div>
    </modal-layout>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ConfirmModalComponent extends ConfirmModalBase {}
