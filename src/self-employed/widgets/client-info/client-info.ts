import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { map } from 'rxjs';
import { ClientBaseInfoModel } from '@bank/auth/model/client-base-info-model';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { formatPhone } from '@bank/core/money/text-format-utils';
import { ChangeClientInfoPageComponent } from '@bank/settings-profile/widgets/change-client-info/change-client-info-page';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { FactsCss } from '../facts/facts-css';

/** Who the client is, as the bank knows them. */
@Component({
  selector: 'self-employed-client-info',
  imports: [FactsCss, LoadComponent, UiButtonComponent],
  template: `
    @if (showTitle()) {
      <h2 class="self-employed-client-info__title">Проверьте данные</h2>
    }
    <tv-load shape="facts" failed="Не удалось загрузить ваши данные" [count]="5" [of]="clientInfo">
      <dl class="self-employed-facts" self-employed-facts-shared-css>
        @for (row of rows(); track row.caption) {
          <div>
            <dt>{{ row.caption }}</dt>
            <dd>{{ row.value }}</dd>
          </div>
        }
      </dl>
      <tv-ui-button
        class="self-employed-client-info__change"
        type="secondary"
        size="xs"
        (onClick)="change()"
        >Изменить</tv-ui-button
      >
    </tv-load>
  `,
  styles: `
    self-employed-client-info {
      display: block;
      padding: var(--gap-4);
    }

    .self-employed-client-info__title {
      margin: 0 0 var(--gap-3);
      font: var(--type-h2);
    }

    .self-employed-client-info__change {
      width: max-content;
      margin-top: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedClientInfoComponent {
  readonly showTitle = input(false, { transform: booleanAttribute });

  private readonly _modals = inject(ModalService);
  private readonly _user = inject(UserService);

  protected readonly clientInfo = new Load(() =>
    this._user.getClientBaseInfo().pipe(map((info) => new ClientBaseInfoModel(info))),
  );
  protected readonly rows = computed(() => {
    const info = this.clientInfo.value();
    return [
      { caption: 'ФИО:', value: info?.fio.trim() },
      { caption: 'Дата рождения:', value: info?.birthdayTitle },
      { caption: 'Серия и номер паспорта:', value: info?.documentnum },
      { caption: 'ИНН:', value: info?.inn },
      { caption: 'Мобильный телефон:', value: formatPhone(info?.phoneno) },
    ].filter(({ value }) => value);
  });

  constructor() {
    this.clientInfo.load();
  }

  protected change(): void {
    openModal(this._modals, ChangeClientInfoPageComponent, undefined, AsSheet);
  }
}
