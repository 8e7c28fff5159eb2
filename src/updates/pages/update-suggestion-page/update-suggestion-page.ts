/*
 * Offers a suggested update through another installed store or, failing that, as a download by the
 * service. A tap first repeats the search for stores and then acts on the fresh result, while the
 * choice of button follows the store known at creation and the current state of the download.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { AppUpdateService } from '../../app-update.service';
import { needsDownload } from '../../model/upload-state';
import { DownloadButtonComponent } from '../../widgets/download-button/download-button';
import { UpdateScreenComponent } from '../../widgets/update-screen/update-screen';

/** Explains a suggested update and fetches it. The download goes on when the client leaves. */
@Component({
  imports: [DownloadButtonComponent, NewHeaderComponent, UiButtonComponent, UpdateScreenComponent],
  template: `
    <new-header />
    <update-screen
      [picture]="texts?.ImageSuggestion"
      [heading]="texts?.TitleSuggestion"
      [text]="texts?.SubtitleSuggestion"
    >
      @if (leadsToStore) {
        <tv-ui-button
          [model]="{ Title: 'Обновить приложение' }"
          (onClick)="checkPreDownloading()"
        />
      } @else {
        <download-button (download)="checkPreDownloading()" />
      }
    </update-screen>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class UpdateSuggestionPageComponent {
  private readonly _updates = inject(AppUpdateService);
  private readonly _browser = inject(InAppBrowser);
  /**
   * Kept from creation, so the repeated search does not by itself swap the button.
   */
  private readonly _hadStore = !!this._updates.externalStore;
  protected readonly texts = this._updates.screenUpdateData;
  private readonly _state = toSignal(this._updates.currentState$, { requireSync: true });

  protected get leadsToStore(): boolean {
    // If the store has been removed meanwhile, a tap starts a download; the state becomes
    // Downloading, this turns false, and the download button takes over with its progress. A
    // package that awaits installation likewise gets that button, store or not.
    return this._hadStore && needsDownload(this._state());
  }

  /** A store may have been installed or removed since the check. */
  protected checkPreDownloading(): void {
    this._updates.getExternalMarket().subscribe(() => {
      // Read only now, since the search replaces the service's value. A store whose lookup fails
      // counts as not installed.
      const store = this._updates.externalStore;
      if (store) this._browser.open(store.Url, '_system');
      else this._updates.downloading();
    });
  }
}
