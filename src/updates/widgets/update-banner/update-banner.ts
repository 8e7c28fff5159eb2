import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { AppUpdateService } from '../../app-update.service';
import { UploadState } from '../../model/upload-state';
import { ProgressRingComponent } from '../progress-ring/progress-ring';

const MORE = 'Нажмите, чтобы узнать подробнее';

/** Without an icon the banner shows the progress. */
const looks: Record<UploadState, { subtitle: string; iconClass?: string }> = {
  [UploadState.AwaitDownloading]: { subtitle: MORE, iconClass: 'update-available' },
  [UploadState.Downloading]: { subtitle: 'Обновите приложение после загрузки' },
  [UploadState.AwaitInstalling]: {
    subtitle: 'Нажмите, чтобы установить',
    iconClass: 'success-download',
  },
  [UploadState.ErrorDownload]: {
    subtitle: 'Нажмите, чтобы повторить попытку',
    iconClass: 'failed-download',
  },
  [UploadState.ErrorInstall]: { subtitle: MORE, iconClass: 'failed-install' },
};

/** Offers a newer version on the main page and follows its download; takes no room without one. */
@Component({
  selector: 'update-banner',
  imports: [ProgressRingComponent, SvgComponent],
  template: `
    @if (isChecked() && updates.updateAvailable) {
      <button type="button" class="update-banner__wrapper" (click)="preCheckUpdate()">
        @if (look().iconClass; as icon) {
          <span class="update-banner__icon" [class]="icon"></span>
        } @else {
          <progress-ring class="update-banner__progress" [size]="40" [percent]="progress()" />
        }
        <span class="update-banner__words">
          <span class="update-banner__title">{{ state() }}</span>
          <span class="update-banner__subtitle">{{ look().subtitle }}</span>
        </span>
        <tv-svg class="update-banner__chevron" iconPath="sprite.svg#chevron_right" />
      </button>
    }
  `,
  styleUrl: './update-banner.scss',
  encapsulation: ViewEncapsulation.None,
})
export class UpdateBannerComponent {
  protected readonly updates = inject(AppUpdateService);
  protected readonly isChecked = toSignal(this.updates.serviceInitialized$);
  protected readonly state = toSignal(this.updates.currentState$, { requireSync: true });
  protected readonly progress = toSignal(this.updates.progress$, { requireSync: true });
  protected readonly look = computed(() => looks[this.state()]);
  private readonly _navigation = inject(NavController);
  private readonly _browser = inject(InAppBrowser);

  constructor() {
    this.updates.checkAgain();
    // The main page lives as long as the session, so this also serves the suggestion page.
    this.updates.toFailedPage$
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(
        () => void this._navigation.navigateForward('/cabinet/update-failed', { replaceUrl: true }),
      );
  }

  protected preCheckUpdate(): void {
    const { playStoreUrl, playStoreBuild, screenUpdateData } = this.updates;
    if (playStoreUrl || playStoreBuild) {
      const url = playStoreUrl || screenUpdateData?.ExternalInstructionLink;
      if (url) this._browser.open(url, '_system');
      return;
    }
    switch (this.state()) {
      case UploadState.AwaitInstalling:
        this.updates.checkAvailableInstallAndInstall();
        break;
      case UploadState.ErrorDownload:
        this.updates.downloading();
        break;
      case UploadState.ErrorInstall:
        void this._navigation.navigateForward('/cabinet/update-failed');
        break;
      default:
        void this._navigation.navigateForward('/cabinet/update-suggestion');
    }
  }
}
