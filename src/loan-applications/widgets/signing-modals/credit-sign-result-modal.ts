/*
 * Shows the outcome of a signing, which the opener already knows and passes in, and waits for
 * "Ок". Success has a title for a contract and another for an application; failure has one text
 * for both. The button emits submit in either case, so a submit means that the message was read,
 * not that the signing went well.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';

/** Whether an application or a contract has been signed. */
@Component({
  selector: 'credit-sign-result-modal',
  imports: [OperationSuccessCss, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        @if (isSuccess()) {
          <div class="operation-success__icon" style="background-color: var(--success)">
            <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
          </div>
          <h1 class="operation-success__title">
            {{ isContract() ? 'Документы успешно подписаны' : 'Заявка успешно подписана' }}
          </h1>
        } @else {
          <div class="operation-success__icon operation-success__icon_error">
            <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#x_small" />
          </div>
          <h1 class="operation-success__title">Произошла ошибка</h1>
          <p class="operation-success__error-text">
            К сожалению, подписать заявление не удалось. Ваше заявление отправлено в Банк.<br />
            Кредитный специалист свяжется с Вами и пригласит в отделение Банка для уточнения деталей
          </p>
        }
      </div>
      <tv-ui-button (onClick)="submitEvent()"> Ок </tv-ui-button>
    </div>
  `,
  styles: `
    credit-sign-result-modal {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 100%;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditSignResultModalComponent extends ModalComponentBase<void> {
  /**
   * False to begin with, so the template would draw the failure until initialize has run.
   */
  protected readonly isSuccess = signal(false);
  /**
   * Read only in the successful view; it changes nothing when the signing failed.
   */
  protected readonly isContract = signal(false);

  /**
   * Two booleans in a row are easy to swap: true and false give "Заявка успешно подписана", while
   * false and true give the error.
   */
  override initialize(isSuccess: boolean, isContract: boolean): void {
    this.isSuccess.set(isSuccess);
    this.isContract.set(isContract);
  }

  /**
   * Carries no value; an opener that acts on the outcome has to remember what it passed to
   * initialize.
   */
  submitEvent(): void {
    this.submit.next();
  }
}
