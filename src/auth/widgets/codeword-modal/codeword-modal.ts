import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { CodewordFormModel } from '../../model/codeword-form-model';

/** Asks for the whole code word. Its opener reads `codewordForm` and judges what stands there. */
@Component({
  selector: 'codeword-modal',
  imports: [TextControl, UiButtonComponent],
  template: `
    <div class="modal__content">
      <h2 class="modal__title">Кодовое слово</h2>
      <p class="modal__text codeword-modal__text">
        Введите кодовое слово полностью. Это необходимо для настройки входа по коду доступа и по
        биометрии
      </p>
      <text-control
        [model]="codewordForm.Codeword"
        [form]="codewordForm.Form"
        (keydown.enter)="sendCode()"
      />
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="sendCode()">Продолжить</tv-ui-button>
      <tv-ui-button class="modal__controls" type="link" (onClick)="close()">Отмена</tv-ui-button>
    </div>
  `,
  styles: '.codeword-modal__text { margin-bottom: var(--gap-4); }',
  encapsulation: ViewEncapsulation.None,
})
export class CodewordModalComponent extends ModalComponentBase<void> {
  readonly codewordForm = new CodewordFormModel();

  override initialize(): void {}

  sendCode(): void {
    this.submit.next();
  }

  close(): void {
    this.cancel.next(undefined);
  }
}
