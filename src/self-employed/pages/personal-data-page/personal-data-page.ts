import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedRegisterFormModel } from '../../model/register-form-model';
import { SelfEmployedRegisterFormManagerService } from '../../register-form-manager.service';
import { SelfEmployedClientInfoComponent } from '../../widgets/client-info/client-info';
import { FactsCss } from '../../widgets/facts/facts-css';

/** Who the client is, and what they are registered with. */
@Component({
  imports: [
    FactsCss,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    SelfEmployedClientInfoComponent,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Мой профиль" headerBGColor="lightgrey" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <self-employed-client-info class="settings-page__card" />
        <tv-load
          class="settings-page__card self-employed-registration"
          shape="facts"
          failed="Не удалось загрузить данные регистрации"
          [count]="2"
          [of]="registration"
        >
          <dl class="self-employed-facts" self-employed-facts-shared-css>
            @for (row of registration.items(); track row.caption) {
              <div>
                <dt>{{ row.caption }}</dt>
                <dd>{{ row.value }}</dd>
              </div>
            }
          </dl>
        </tv-load>
      </div>
    </ion-content>
  `,
  styles: `
    .self-employed-registration {
      padding: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedPersonalDataPageComponent {
  private readonly _manager = inject(SelfEmployedRegisterFormManagerService);
  protected readonly registration = new Load(() =>
    this._manager.createBecomeInfoModel(true).pipe(map(factsOf)),
  );

  constructor() {
    this.registration.load();
  }
}

function factsOf(form: SelfEmployedRegisterFormModel) {
  const region = form.regions.find(({ oktmo }) => oktmo === form.getFormValue('Region'));
  const activities = form.activitiesItems.filter(({ Selected }) => Selected);
  return [
    { caption: 'Регион деятельности:', value: region?.name || '—' },
    { caption: 'Вид деятельности:', value: activities.map(({ Name }) => Name).join(', ') || '—' },
  ];
}
