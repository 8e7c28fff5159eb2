import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';

@Component({
  selector: 'restructuring-success-modal',
  imports: [OperationSuccessCss, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content">
        <div class="operation-success__icon" style="background-color: var(--success)">
          <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
        </div>
        <h1 class="operation-success__title">Заявка успешно отправлена</h1>
        <p class="restructuring__result">
          Ваше заявление на изменение условий кредитного договора направлено в Банк. Специалисты
          Банка рассмотрят его и свяжутся с Вами в течение 10 дней.
        </p>
      </div>
      <tv-ui-button class="restructuring__ok" (onClick)="ok()">Ок</tv-ui-button>
    </div>
  `,
  styles: `
    restructuring-success-modal {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 100%;
    }

    .restructuring__result {
      margin-top: var(--gap-3);
      color: var(--text-soft);
      font: var(--type-row);
      text-align: center;
    }

    .restructuring__ok {
      display: block;
      padding-top: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class RestructuringSuccessModalComponent extends ModalComponentBase {
  private readonly _modals = inject(ModalService);

  ok(): void {
    void this._modals.closeAll();
  }
}
