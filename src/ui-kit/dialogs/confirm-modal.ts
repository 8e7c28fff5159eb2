import { Component, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '../alerts/alert';
import { UiButtonComponent } from '../button/button';
import { ModalLayoutComponent } from '../modals/modal-layout';
import { ConfirmModalBase } from './confirm-modal-base';
import { DialogMarkupPipe } from './dialog-markup.pipe';

/** A question that takes the whole screen. */
@Component({
  selector: 'confirm-modal',
  imports: [AlertComponent, ModalLayoutComponent, DialogMarkupPipe, UiButtonComponent],
  template: `
    <modal-layout
      [isText]="true"
      [frameClass]="cssModifer"
      [visible]="visible"
      [offOverlayClose]="true"
      (onClose)="onFrameClose($event)"
      (onComplete)="complete.next()"
    >
      <div class="modal__content">
        @if (withIcon) {
          <div class="modal__icon"></div>
        }
        @if (title) {
          <h2 class="modal__title" [innerHTML]="title | dialogMarkup"></h2>
        }
        @if (message) {
          <tv-alert class="modal__text" [disabledParts]="['Header', 'Aside']" withIcon>
            <div [innerHTML]="message | dialogMarkup"></div>
          </tv-alert>
        }
      </div>
      <div modal-footer class="confirm-modal modal__footer">
        <div class="modal__controls">
          <tv-ui-button (onClick)="onClickButton(okButton)">{{ okButton?.title }}</tv-ui-button>
          @if (cancelButton; as cancel) {
            <tv-ui-button type="link" (onClick)="onClickButton(cancel)">
              {{ cancel.title }}
            </tv-ui-button>
          }
        </div>
      </div>
    </modal-layout>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ConfirmModalComponent extends ConfirmModalBase {}
