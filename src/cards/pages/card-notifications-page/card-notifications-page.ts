import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { tariffAddress } from '@bank/products/model/product-resources';
import { NotificationParametersComponent } from '@bank/settings-profile/widgets/notification-parameters/notification-parameters';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';

/** Who gets a card's codes and notices. */
@Component({
  imports: [
    AlertComponent,
    InAppBrowserDirective,
    IonContent,
    NewHeaderComponent,
    NotificationParametersComponent,
    PageContentComponent,
  ],
  template: `
    <new-header label="Оповещение" />
    <ion-content [forceOverscroll]="false">
      <tv-page-content data-with-equal-paddings>
        <tv-alert type="attention" withIcon withMarginBottom [disabledParts]="['Header']">
          Стоимость услуг согласно
          <a class="card-text-link" regime="pureUrl" [href]="ratesUrl" [inAppBrowser]="ratesUrl"
            >тарифам Банка</a
          >
        </tv-alert>
        <tv-alert withIcon withMarginBottom [disabledParts]="['Header']">
          Здесь осуществляется управление номерами телефонов и e-mail, на которые отправляются
          одноразовые пароли для подтверждения операций и оповещения по операциям в интернет-банке.
        </tv-alert>
        @if (tokenId(); as tokenId) {
          <notification-parameters tokenType="card" [tokenId]="tokenId" />
        }
      </tv-page-content>
    </ion-content>
  `,
  styleUrl: '../card-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardNotificationsPageComponent {
  protected readonly ratesUrl = tariffAddress();
  protected readonly tokenId = toSignal(
    inject(ActivatedRoute).paramMap.pipe(map((params) => params.get('id'))),
  );
}
