import { Component, input, output } from '@angular/core';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { dialledForm, TelephoneLinkDirective } from '../../help/telephone-link.directive';

@Component({
  selector: 'chat-unavailable',
  imports: [TelephoneLinkDirective, UiButtonComponent],
  template: `
    <img src="/static/products/load-error.svg" width="150" height="150" alt="" />
    <h2>Чат временно недоступен</h2>
    <p>
      Приносим свои извинения. Скоро все починим. Если у Вас срочный вопрос, позвоните в банк:
      @if (phone) {
        <a [telephoneLink]="dialled">{{ phone }}</a>
      }
    </p>
    <tv-ui-button
      type="secondary"
      [model]="{ Title: 'Повторить' }"
      [enabled]="!isTrying()"
      [loading]="isTrying()"
      (onClick)="retry.emit()"
    />
  `,
  host: { class: 'chat-unavailable' },
})
export class ChatUnavailableComponent {
  readonly isTrying = input(false);
  readonly retry = output();
  protected readonly phone = SettingsLoader.Instance.callCenterPhone ?? '';
  protected readonly dialled = dialledForm(this.phone);
}
