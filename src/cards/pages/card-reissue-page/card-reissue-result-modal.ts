import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';

@Component({
  selector: 'card-reissue-result-modal',
  imports: [OperationSuccessCss, StatementItemActionButtonsComponent, SvgComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        <tv-svg
          class="operation-success__sign"
          [style.color]="isSuccess() ? 'var(--success)' : 'var(--warning)'"
          [iconPath]="
            isSuccess() ? 'sprite.svg#status-success-round' : 'sprite.svg#status-attention-round'
          "
        />
        <h2 class="operation-success__title">{{ title() }}</h2>
        @if (message()) {
          <p class="operation-success__text-info" style="margin-top: var(--gap-3)">
            {{ message() }}
          </p>
        }
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <statement-item-action-buttons [actions]="actions" (executeAction)="toMainPage()" />
      </div>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardReissueResultModalComponent extends ModalComponentBase<void> {
  protected readonly isSuccess = signal(false);
  protected readonly title = signal('');
  protected readonly message = signal('');
  protected readonly actions = [{ action: 'to-main', title: 'На главную' }];

  override initialize(type: 'success' | 'attention', title: string, message = ''): void {
    this.isSuccess.set(type === 'success');
    this.title.set(title);
    this.message.set(message);
  }

  toMainPage(): void {
    this.submit.next();
  }
}
