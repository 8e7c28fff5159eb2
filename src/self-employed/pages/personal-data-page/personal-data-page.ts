import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedRegisterFormManagerService } from '../../register-form-manager.service';
import { SelfEmployedClientInfoComponent } from '../../widgets/client-info/client-info';

/** Who the client is, and what they are registered with. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    SelectControl,
    SelfEmployedClientInfoComponent,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Мой профиль" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <self-employed-client-info class="settings-page__card" />
        <tv-load
          class="self-employed-registration"
          shape="fields"
          failed="Не удалось загрузить данные регистрации"
          [count]="2"
          [of]="model"
        >
          @if (model.value(); as form) {
            <select-control [model]="form.getControl('Region')" [form]="form.Form" />
            <select-control [model]="form.getControl('Activities')" [form]="form.Form" />
          }
        </tv-load>
      </div>
    </ion-content>
  `,
  styles: `
    // Nothing else shows the whole name of a region that can't be chosen.
    .self-employed-registration .choice-field__text {
      white-space: normal;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedPersonalDataPageComponent {
  private readonly _manager = inject(SelfEmployedRegisterFormManagerService);
  protected readonly model = new Load(() => this._manager.createBecomeInfoModel(true));

  constructor() {
    this.model.load();
  }
}
