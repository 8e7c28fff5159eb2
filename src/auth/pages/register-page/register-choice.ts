import { Component, output, ViewEncapsulation } from '@angular/core';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { RegisterViewType } from './register-view-type';

/** The two ways to become a client of the application. */
@Component({
  selector: 'account-register-choice',
  imports: [UiButtonComponent],
  template: `
    <section class="settings-page__card register-choice">
      <h2 class="settings-page__title">Для действующих клиентов Банка</h2>
      <tv-ui-button type="secondary" (onClick)="changeType.emit(Type.Default)">
        Регистрация по карте/счету Банка
      </tv-ui-button>
    </section>
    <section class="settings-page__card register-choice">
      <h2 class="settings-page__title">
        Пройти регистрацию через Госуслуги при наличии биометрических данных в Единой биометрической
        системе (ЕБС)
      </h2>
      <tv-ui-button type="secondary" (onClick)="changeType.emit(Type.UBS)">
        <span class="register-choice__portal">
          <img src="/static/defaultImg/gos.svg" alt="" width="24" height="24" />
          Регистрация через Госуслуги
        </span>
      </tv-ui-button>
    </section>
  `,
  styles: `
    account-register-choice {
      display: grid;
      gap: var(--gap-4);
    }

    .register-choice {
      display: grid;
      gap: var(--gap-4);
      padding: var(--gap-4);

      &__portal {
        display: flex;
        justify-content: center;
        align-items: center;
        gap: var(--gap-2);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRegisterChoiceComponent {
  readonly changeType = output<RegisterViewType>();
  protected readonly Type = RegisterViewType;
}
