/*
 * Shows a picture and the numbered steps by which a client connects SBPay, beginning in that
 * application. The only choice is made by `isAdaptive`, from which `steps` is computed anew;
 * nothing is requested or sent.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';

/** How a client connects SBPay, which has to begin it. */
@Component({
  selector: 'connection-hint',
  template: `
    <img class="fps-notice__picture" alt="" [src]="picture" />
    <h2 class="fps-notice__title">Сервис СБПэй не подключен</h2>
    <div class="connection-hint">
      <p>Для подключения:</p>
      <ol>
        @for (step of steps(); track step) {
          <li>{{ step }}</li>
        }
      </ol>
    </div>
  `,
  styleUrls: ['../../widgets/fps-notice.scss', './connection-hint.scss'],
  host: { class: 'fps-notice' },
  encapsulation: ViewEncapsulation.None,
})
export class ConnectionHintComponent {
  readonly isAdaptive = input(false);

  protected readonly picture = `${EndpointConfig.ContentPath}defaultImg/fast_payment_system_error_connect.svg`;
  /**
   * The first step is common to both ways. With `isAdaptive` one more follows, two in all; without
   * it three more, four in all. The template tracks the steps by their text, so no two may be
   * alike.
   */
  protected readonly steps = computed(() => [
    'Выберите Травен Банк в списке банков в приложении «СБПэй»',
    ...(this.isAdaptive()
      ? ['В появившимся окне введите номер телефона и номер счета, открытого в Травен Банке']
      : [
          'Нажмите «ОК», чтобы перейти в приложение «ЛЮВ-Mobile» и авторизоваться в нём',
          'Выберите счет списания для приложения «СБПэй» и нажмите «Подключить»',
          'Перейдите обратно в приложение «СБПэй»',
        ]),
  ]);
}
