import { Component, computed, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { parseUserAgent } from '@bank/auth/model/user-agent';
import { UserService } from '@bank/auth/user.service';
import { bankAddress } from '@bank/core/requests/bank-address';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { DeviceFacts } from '@bank/device/device-facts';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { BiometricsItemComponent } from '../../widgets/biometrics-item/biometrics-item';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';

/** How well the way into the bank is protected, and everything that protects it. */
@Component({
  imports: [
    BiometricsItemComponent,
    IconComponent,
    InAppBrowserDirective,
    IonContent,
    LoadComponent,
    NavItemComponent,
    NewHeaderComponent,
    SettingsPageCss,
  ],
  templateUrl: './security-page.html',
  styleUrl: './security-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SecurityPageComponent {
  private readonly _user = inject(UserService);
  private readonly _biometrics = viewChild(BiometricsItemComponent);
  private readonly _isBrowserOnPhone =
    !inject(DeviceFacts).isPhone && parseUserAgent().kind !== 'desktop';

  protected readonly securityShields = this._isBrowserOnPhone ? [0, 1] : [0, 1, 2];
  protected readonly securityUrl = bankAddress('resources/Documents/Security_best_practices.pdf');
  protected readonly privacyUrl = SettingsLoader.Instance.privacyPolicyLink;
  protected readonly clientInfo = new Load(() => this._user.getClientBaseInfo());

  protected readonly isCheckTest = computed(() => this.clientInfo.value()?.checkTestCW === 1);
  protected readonly isEnabledBiometrics = computed(() => !!this._biometrics()?.touchIdEnabled());
  /** The password is the first protection. */
  protected readonly securityLevel = computed(
    () => 1 + Number(this.isCheckTest()) + Number(this.isEnabledBiometrics()),
  );

  ionViewWillEnter(): void {
    this.clientInfo.load();
    this._biometrics()?.initialize();
  }

  protected shield(isOn: boolean): string {
    return isOn ? 'verification-icon' : 'shield-icon';
  }
}
