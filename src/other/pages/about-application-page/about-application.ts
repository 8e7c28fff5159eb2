import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { UserService } from '@bank/auth/user.service';
import { isPartnerCard, partnerHotlines } from '@bank/communication/help/partner-hotlines';
import { BankInfoModel, BankInfoService } from '@bank/core/lookups/bank-info.service';
import { compareAppVersions } from '@bank/core/utils/compare-app-versions';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { ServiceCardComponent } from '../../widgets/service-row/service-card';
import { ServiceRowComponent } from '../../widgets/service-row/service-row';

interface Contact {
  icon: string;
  label: string;
  note?: string;
  address: string;
}

/** Which application this is, and whom to call about it. */
@Component({
  selector: 'about-application',
  imports: [
    AlertComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ServiceCardComponent,
    ServiceRowComponent,
  ],
  templateUrl: './about-application.html',
  styleUrl: './about-application.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AboutApplicationComponent {
  private readonly _user = inject(UserService);
  private readonly _bankInfo = inject(BankInfoService);

  protected readonly appName = APP_NAME;
  protected readonly appVersion = APP_VERSION;
  protected readonly bankInfo = new Load(() => this._bankInfo.getBankInfo(true));
  /** Only for a version that the bank has already been asked about. */
  protected readonly updateNotice =
    this._user.version && compareAppVersions(this._user.version, APP_VERSION) > 0
      ? this._user.userMenuText
      : '';

  ionViewWillEnter(): void {
    this.bankInfo.load();
  }

  protected contactsOf({ tel, formatTel, email }: BankInfoModel): Contact[] {
    const hotlines = isPartnerCard(this._user.tbCustomerPan) ? partnerHotlines() : [];
    if (hotlines.length) {
      return formatTel ? hotlines.map((line) => phone(line.shown, line.dialled, line.note)) : [];
    }
    return [
      ...(formatTel ? [phone(formatTel, tel ?? formatTel)] : []),
      ...(email ? [{ icon: 'sprite.svg#mail', label: email, address: `mailto:${email}` }] : []),
    ];
  }
}

function phone(label: string, number: string, note?: string): Contact {
  return { icon: 'sprite.svg#call', label, note, address: `tel:${number}` };
}
