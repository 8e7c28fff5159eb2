import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { UserService } from '@bank/auth/user.service';
import { WayOut } from '@bank/auth/way-out.service';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { ShownClientRecords } from '../../shown-client-records';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';
import { UserDataComponent } from './user-data';

/** Marks of what the client has seen in this session. */
const SHOWN_ONCE = ['onBoardingWasShown', 'promoWasShown', 'notifyWasShown'];

/** The first page of the settings, with the way out of the bank. */
@Component({
  selector: 'setting-layout',
  imports: [
    IconComponent,
    IonContent,
    LoadComponent,
    NavItemComponent,
    NewHeaderComponent,
    SettingsPageCss,
    UserDataComponent,
  ],
  templateUrl: './setting-layout.html',
  styleUrl: './setting-layout.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SettingLayoutComponent {
  private readonly _user = inject(UserService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _wayOut = inject(WayOut);
  protected readonly records = new ShownClientRecords();

  /** A phone only locks: its owner comes back with the PIN. */
  logout(): void {
    if (this._platform.isMobile()) {
      sessionStorage.setItem('pushPermissionRequested', 'false');
      for (const mark of SHOWN_ONCE) sessionStorage.removeItem(mark);
      this._wayOut.toLockScreen();
    } else {
      this._user.logout();
    }
  }
}
