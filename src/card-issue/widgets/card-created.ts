import { Component, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';

/** Tells that a card has been created. */
@Component({
  selector: 'card-created',
  imports: [OperationSuccessCss, RouterLink, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content">
        <div class="operation-success__icon" style="background-color: var(--accent)">
          <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#operation-wait" />
        </div>
        <h1 class="operation-success__title">
          Карта успешно создана и будет доступна через 10 минут
        </h1>
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <tv-ui-button type="link" routerLink="/cabinet">Вернуться на главную</tv-ui-button>
      </div>
    </div>
  `,
  styles: 'card-created { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class CardCreatedComponent {}
