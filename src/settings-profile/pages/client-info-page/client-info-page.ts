/*
 * Shows three rows about the client inside one load view: a phone without a link, then an e-mail
 * and a passport that each lead to a page of their own. The load state, the values and the two
 * attention marks all come from one ShownClientRecords, so the class only chooses what to show and
 * sends no changes. The e-mail label is derived here, because its wording depends on whether the
 * contact record has come and whether it holds an address.
 */
import { Component, computed, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { FormatPhoneNumberPipe } from '@bank/ui-kit/pipes/format-phone-number.pipe';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { ShownClientRecords } from '../../shown-client-records';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';

/** Phone, e-mail and passport, marked where the client has something to do. */
@Component({
  imports: [
    FormatPhoneNumberPipe,
    IonContent,
    LoadComponent,
    NavItemComponent,
    NewHeaderComponent,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Мои данные" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <tv-load page failed="Не удалось загрузить ваши данные" [count]="3" [of]="records.load">
          <div class="settings-page__card cabinet-client-info">
            <nav-item
              class="cabinet-client-info__phone"
              mainIcon="call"
              [label]="(records.clientInfo()?.phoneno | formatPhoneNumber) || 'Телефон не указан'"
            />
            <nav-item
              mainIcon="alternate-email"
              arrowIcon="chevron_right"
              routerLink="/cabinet/settings/client-info/email"
              [label]="email()"
              [attentionIcon]="records.needsEmail"
            />
            <nav-item
              label="Паспорт"
              mainIcon="contact-page"
              arrowIcon="chevron_right"
              routerLink="/cabinet/settings/client-info/passport"
              [attentionIcon]="records.expiredPassport"
            />
          </div>
        </tv-load>
      </div>
    </ion-content>
  `,
  styles: `
    .cabinet-client-info__phone :is(.nav-item__title-block, .nav-item__label) {
      color: var(--text-soft);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ClientInfoPageComponent {
  protected readonly records = new ShownClientRecords(['base'], ['mail']);
  /** The page of the e-mail reads it by itself. */
  protected readonly email = computed(() => {
    const contacts = this.records.clientReclameInfo();
    // Without a record nothing is known of the address, so the row keeps the neutral "E-mail". A
    // record with an address shows that address, and a record whose email is missing or empty
    // shows the prompt to enter one. The || matters: with ?? an empty string would pass through
    // and leave the row without a label.
    return contacts ? contacts.email || 'Введите e-mail' : 'E-mail';
  });
}
