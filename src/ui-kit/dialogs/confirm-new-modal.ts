import { Component, ViewEncapsulation } from '@angular/core';
import { UiButtonComponent } from '../button/button';
import { ModalLayoutComponent } from '../modals/modal-layout';
import { ConfirmModalBase } from './confirm-modal-base';
import { DialogMarkupPipe } from './dialog-markup.pipe';

/** A question in a sheet, as tall as its text. */
@Component({
  selector: 'confirm-new-modal',
  imports: [ModalLayoutComponent, DialogMarkupPipe, UiButtonComponent],
  template: `
    <modal-layout
      [isText]="true"
      [frameClass]="cssModifer"
      [visible]="visible"
      [offOverlayClose]="true"
      (onClose)="onFrameClose($event)"
      (onComplete)="complete.next()"
    >
      @if (withIcon) {
        <div class="modal__icon"></div>
      }
      @if (title) {
        <h2 class="modal__title" [innerHTML]="title | dialogMarkup"></h2>
      }
      <div class="modal__message" [innerHTML]="message | dialogMarkup"></div>
      @if (okButton || cancelButton) {
        <div modal-footer class="confirm-modal modal__footer">
          <div class="modal__controls">
            @if (okButton; as ok) {
              <tv-ui-button (onClick)="onClickButton(ok)">{{ ok.title }}</tv-ui-button>
            }
            @if (cancelButton; as cancel) {
              <tv-ui-button type="link" (onClick)="onClickButton(cancel)">
                {{ cancel.title }}
              </tv-ui-button>
            }
          </div>
        </div>
      }
    </modal-layout>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ConfirmNewModalComponent extends ConfirmModalBase {}
