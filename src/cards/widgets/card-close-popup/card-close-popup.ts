import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CardCloseReasonFormModel, NotInUse } from '../../model/card-close-reason-form-model';

interface Question {
  formModel: CardCloseReasonFormModel;
  okButton: ButtonModel;
  isVirtual: boolean;
  cancelButton: ButtonModel;
  loading: () => boolean;
}

/** The web form of closing a card, which asks why. */
@Component({
  selector: 'card-close-popup',
  imports: [LoaderComponent, RadioButtonControl, UiButtonComponent],
  template: `
    <h2 class="modal__title">Закрытие карты</h2>
    @if (question(); as asked) {
      <div class="modal__content">
        @if (asked.isVirtual) {
          <p class="modal__subtitle">После закрытия карта будет недоступна. Продолжить?</p>
        } @else {
          <radio-button-control
            [model]="asked.formModel.getControl('CloseStatus')"
            [form]="asked.formModel.Form"
          />
        }
      </div>
      <div class="modal__footer">
        <div class="modal__controls">
          <tv-ui-button
            [enabled]="!!asked.formModel.statusVal"
            (onClick)="onClickButton(asked.okButton)"
            >{{ asked.okButton.title }}</tv-ui-button
          >
          <tv-ui-button type="link" (onClick)="close(asked.cancelButton)">{{
            asked.cancelButton.title
          }}</tv-ui-button>
        </div>
      </div>
      <loader typeBg="transparent" [loading]="asked.loading()" />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardClosePopupComponent extends ModalComponentBase {
  protected readonly question = signal<Question | null>(null);

  override initialize(
    formModel: CardCloseReasonFormModel,
    okButton: ButtonModel,
    isVirtual: boolean,
    cancelButton: ButtonModel,
    loading: () => boolean,
  ): void {
    formModel.setFormValue('CloseStatus', isVirtual ? NotInUse : '');
    this.question.set({ formModel, okButton, isVirtual, cancelButton, loading });
  }

  onClickButton(button: ButtonModel): void {
    if (!this.question()?.loading()) button.onClick();
  }

  close(button: ButtonModel): void {
    this.cancel.next(true);
    button.onClick();
  }
}
