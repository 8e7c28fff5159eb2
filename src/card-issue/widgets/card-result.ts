import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { HyphenNoWordBreakDirective } from '@bank/ui-kit/directives/hyphen-no-word-break.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';

export type CardResultType = 'success' | 'attention';

/** The outcome of an order: its badge, up to three texts, and the way to the main page. */
@Component({
  selector: 'card-result',
  imports: [
    HyphenNoWordBreakDirective,
    OperationSuccessCss,
    StatementItemActionButtonsComponent,
    SvgComponent,
  ],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        @switch (type()) {
          @case ('success') {
            <tv-svg
              class="operation-success__sign"
              style="color: var(--success)"
              iconPath="sprite.svg#status-success-round"
            />
          }
          @case ('attention') {
            <tv-svg
              class="operation-success__sign"
              style="color: var(--warning)"
              iconPath="sprite.svg#status-attention-round"
            />
          }
        }
        @if (heading()) {
          <h2 class="operation-success__title">{{ heading() }}</h2>
        }
        @if (message()) {
          <p class="card-result__message" hyphenNoWordBreak>{{ message() }}</p>
        }
        @if (addition()) {
          <p class="card-result__message card-result__message_apart">{{ addition() }}</p>
        }
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <statement-item-action-buttons [actions]="actions" (executeAction)="toMain.emit()" />
      </div>
    </div>
  `,
  styles: `
    :is(card-create-result-modal, school-card-result-modal, card-result) {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 100%;
    }

    .card-result__message {
      max-width: 320px;
      margin-top: var(--gap-3);
      text-wrap: balance;

      &_apart {
        margin-top: var(--gap-6);
        color: var(--text-soft);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardResultComponent {
  readonly type = input<CardResultType>();
  readonly heading = input<string>();
  readonly message = input<string>();
  readonly addition = input<string>();
  readonly toMain = output();

  protected readonly actions = [{ action: 'to-main', title: 'На главную' }];
}
