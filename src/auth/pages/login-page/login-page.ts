import { Component, inject, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { SignedInService } from '../../signed-in.service';
import { AccountLoginComponent } from './account-login';

/** The password sign-in, and where it leads. */
@Component({
  imports: [AccountLoginComponent],
  template: `<account-login (success)="onLogin()" />`,
  encapsulation: ViewEncapsulation.None,
})
export class AccountLoginPageComponent {
  private readonly _platform = inject(PlatformMobileService);
  private readonly _navigation = inject(NavController);
  private readonly _signedIn = inject(SignedInService);

  onLogin(): void {
    if (this._platform.isMobile()) void this._navigation.navigateRoot('/account/pincode');
    else void this._signedIn.openCabinet();
  }
}
