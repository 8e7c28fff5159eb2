/*
 * Shows the forced update and offers exactly one way to get it: a button that opens an address
 * outside, or the download button that fetches the package through the service. Which of them
 * appears is settled once, when the page is created, from what the finished check has left in the
 * service. The page also moves on to the failure page when an installation fails, and makes going
 * back exit the application.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, of } from 'rxjs';
import { onBack } from '@bank/core/navigation/back-hooks';
import { AppLife } from '@bank/device/app-life';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { AppUpdateService } from '../../app-update.service';
import { DownloadButtonComponent } from '../../widgets/download-button/download-button';
import { UpdateScreenComponent } from '../../widgets/update-screen/update-screen';

/** Stands in place of the whole application while its version is one that the bank no longer accepts. */
@Component({
  imports: [DownloadButtonComponent, UiButtonComponent, UpdateScreenComponent],
  template: `
    <update-screen
      [picture]="texts?.ImageWarning"
      [note]="'Текущая версия приложения ' + updates.currentInstalledVersion"
      [heading]="texts?.TitleWarning"
      [text]="texts?.TextWarning"
    >
      @if (outside; as way) {
        <tv-ui-button [model]="way" (onClick)="open(way.url)" />
      } @else {
        <download-button (download)="updates.downloading()" />
      }
    </update-screen>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CriticalUpdatePageComponent {
  protected readonly updates = inject(AppUpdateService);
  protected readonly texts = this.updates.screenUpdateData;
  /**
   * Has to follow the two fields above, because the method reads both of them while it runs.
   */
  protected readonly outside = this._wayOutside();
  private readonly _browser = inject(InAppBrowser);

  constructor() {
    const navigation = inject(NavController);
    // The subject replays its current value, so a failure reported before this page existed also
    // leads on at once.
    this.updates.toFailedPage$
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => void navigation.navigateForward('/critical-update/update-failed'));

    // Injected here and not in the callback, which runs later, outside the injection context.
    const app = inject(AppLife);
    onBack(() => {
      app.exit();
      return of(false);
    });
  }

  protected open(url: string | undefined): void {
    if (url) this._browser.open(url, '_system');
  }

  /** A store or the bank's instruction; nothing when the application fetches the update by itself. */
  private _wayOutside(): { Title: string; url?: string } | undefined {
    const { playStoreUrl, playStoreBuild, externalStore, screenSettingData } = this.updates;
    const Title = 'Обновить приложение';
    // The platform's store comes first, even when another store is installed too.
    if (playStoreUrl) return { Title, url: playStoreUrl };
    // Where there is neither a store nor a package, only the instruction helps.
    if (playStoreBuild || !(externalStore || screenSettingData?.AppUrlDownload)) {
      // With || an empty button title falls back to the usual one as well. The address may be
      // missing, and then a tap does nothing.
      return {
        Title: this.texts?.ButtonTitleReject || Title,
        url: this.texts?.ExternalInstructionLink,
      };
    }
    // Without another store this is undefined, and the template shows the download button. For
    // example, no store but a filled AppUrlDownload passes the condition above and ends here; an
    // empty AppUrlDownload would have led to the instruction.
    return externalStore && { Title, url: externalStore.Url };
  }
}
