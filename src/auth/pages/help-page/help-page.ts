import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, of } from 'rxjs';
import { dialledForm } from '@bank/communication/help/telephone-link.directive';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';

/** What the application is, and how to reach the bank without signing in. */
@Component({
  imports: [
    InAppBrowserDirective,
    IonContent,
    NgTemplateOutlet,
    PageContentComponent,
    SvgComponent,
  ],
  templateUrl: './help-page.html',
  styleUrl: './help-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountHelpPageComponent {
  private readonly _phone = SettingsLoader.Instance.callCenterPhone ?? '';
  protected readonly facts = [
    { label: 'Название', value: APP_NAME },
    { label: 'Версия', value: APP_VERSION },
  ].filter(({ value }) => value);
  protected readonly site = SettingsLoader.Instance.bankSite;
  protected readonly siteName = this.site?.replace(/^\w+:\/\/|\/$/g, '');
  /** The settings know a number for when the bank's own contacts don't come. */
  protected readonly bank = toSignal(
    inject(BankInfoService)
      .getBankInfo(true)
      .pipe(
        catchError(() =>
          of({ tel: dialledForm(this._phone), formatTel: this._phone, email: null }),
        ),
      ),
  );
}
