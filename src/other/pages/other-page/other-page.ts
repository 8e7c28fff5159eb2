import { Component, computed, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { merge, Subscription, take, tap } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsStories, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { whileShown } from '@bank/core/navigation/while-shown';
import { OnBoardingService } from '@bank/core/onboarding/on-boarding.service';
import { OnboardingPopupModel } from '@bank/core/onboarding/onboarding-popup-model';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { ClickAnimationDirective } from '@bank/ui-kit/directives/click-animation.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { ServiceCardComponent } from '../../widgets/service-row/service-card';
import { ServiceRowComponent } from '../../widgets/service-row/service-row';

interface Entry {
  label: string;
  icon: string;
  open(): void;
}

/** The last tab: whatever has no tab of its own. */
@Component({
  imports: [
    ClickAnimationDirective,
    IonContent,
    NewHeaderComponent,
    ServiceCardComponent,
    ServiceRowComponent,
  ],
  template: `
    <new-header label="Ещё из важного" headerBGColor="lightgrey" [hideBackArrow]="true" />
    <ion-content>
      <div class="other-page">
        @for (group of groups(); track $index) {
          <div serviceCard>
            @for (entry of group; track entry.label) {
              <button type="button" serviceRow [icon]="entry.icon" (clickAnimation)="open(entry)">
                {{ entry.label }}
              </button>
            }
          </div>
        }
      </div>
    </ion-content>
  `,
  styles: `
    .other-page {
      display: grid;
      gap: var(--gap-3);
      padding: var(--gap-2) var(--gutter) var(--gap-6);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class OtherPageComponent {
  private readonly _router = inject(Router);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _onboarding = inject(OnBoardingService);
  private readonly _modals = inject(ModalService);
  private readonly _settings = SettingsLoader.Instance;
  private _asking = Subscription.EMPTY;

  /** What is new in this version, once its pictures are on the phone. */
  protected readonly popup = signal<readonly OnboardingPopupModel[]>([]);
  protected readonly groups = computed((): Entry[][] => [
    [
      this._page('Расчетный листок', 'raschetniy_list_32', '/cabinet/other/payslip'),
      this._page('Выписки и справки', 'references', '/cabinet/other/statments'),
      this._page('Самозанятые', 'business_center_32', '/cabinet/self-employed/main'),
    ],
    [
      this._page('Курсы валют', 'exchange_32', '/cabinet/other/currency-exchange'),
      ...this._outside('Банкоматы', 'distance', this._settings.atmLink),
      ...this._outside('Банкноты Банка России', 'payments', this._settings.banknotesLink),
    ],
    [
      ...(this.popup().length
        ? [
            {
              label: 'Что нового в приложении',
              icon: 'sprite.svg#grade',
              open: () => this._showNews(),
            },
          ]
        : []),
      this._page('О приложении', 'info_32', '/cabinet/other/about-app'),
    ],
  ]);
  private readonly _isShown = whileShown();
  private readonly _isOnDisplay = onDisplay();

  constructor() {
    inject(DestroyRef).onDestroy(() => this._asking.unsubscribe());
  }

  /** The page outlives many visits, and the pictures may have come since the last one. */
  ionViewWillEnter(): void {
    this._asking.unsubscribe();
    this._asking = this._onboarding
      .getOnBoardingModel(true, true)
      .subscribe((popup) => this.popup.set(popup));
  }

  /** The tap is told after its highlight, when the client may have gone elsewhere. */
  protected open(entry: Entry): void {
    if (this._isShown()) entry.open();
  }

  private _page(label: string, icon: string, address: string): Entry {
    return {
      label,
      icon: `sprite.svg#${icon}`,
      open: () => void this._router.navigateByUrl(address),
    };
  }

  /** An address that the settings leave empty has no entry. */
  private _outside(label: string, icon: string, address: string | undefined): Entry[] {
    if (!address) return [];
    const open = (): void =>
      this._links.checkLinkAndOpen(address, undefined, { inBrowserView: true, noFrame: true });
    return [{ label, icon: `sprite.svg#${icon}`, open }];
  }

  private _showNews(): void {
    this._openOnboarding().catch((error: unknown) => {
      if (this._isOnDisplay()) this._modals.showError(error);
    });
  }

  private async _openOnboarding(): Promise<void> {
    const popup = this.popup();
    const { StoriesModalComponent } =
      await import('@bank/dashboard/widgets/onboarding/stories-modal');
    if (!this._isOnDisplay()) return;
    const modal = openModal(this._modals, StoriesModalComponent, [popup], AsStories);
    if (!modal) return;
    const played$ = merge(modal.content.cancel, modal.content.submit).pipe(tap(modal.close));
    merge(played$, modal.onClose)
      .pipe(take(1))
      .subscribe(() => this._onboarding.setStatusViewedForOnBoarding(popup));
  }
}
