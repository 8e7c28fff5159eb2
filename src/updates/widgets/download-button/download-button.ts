/*
 * Draws a single button whose label and action both follow the service's current state. Stopping
 * and installing go directly to the service, whereas the start is emitted to the page, since the
 * suggestion page looks for a store first.
 */
import { Component, computed, inject, output, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { AppUpdateService } from '../../app-update.service';
import { needsDownload, UploadState } from '../../model/upload-state';
import { ProgressRingComponent } from '../progress-ring/progress-ring';

/** The one button of an update without a store: it downloads, stops the download, and installs. */
@Component({
  selector: 'download-button',
  imports: [ProgressRingComponent, UiButtonComponent],
  template: `
    <tv-ui-button [model]="label()" (onClick)="executeAction()">
      <progress-ring [size]="24" [percent]="progress()">
        <span class="download-button__stop"></span>
      </progress-ring>
      <span class="download-button__name">Остановить загрузку</span>
    </tv-ui-button>
  `,
  styleUrl: './download-button.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DownloadButtonComponent {
  /** The client wants the download; the page starts it. */
  readonly download = output();

  private readonly _updates = inject(AppUpdateService);
  /**
   * The service's subjects hold a value from the start, which requireSync relies on.
   */
  protected readonly state = toSignal(this._updates.currentState$, { requireSync: true });
  protected readonly progress = toSignal(this._updates.progress$, { requireSync: true });
  /** Without words the button shows the progress. */
  protected readonly label = computed(() => {
    if (this.state() === UploadState.Downloading) return null;
    // "Установить" also covers ErrorInstall: the package is already there, so a tap tries the
    // installation again without a download.
    return { Title: needsDownload(this.state()) ? 'Загрузить' : 'Установить' };
  });

  protected executeAction(): void {
    // After a stop the state stays Downloading until the service sees the download end; only then
    // does the button offer to load again.
    if (needsDownload(this.state())) this.download.emit();
    else if (this.state() === UploadState.Downloading) this._updates.stopDownloading();
    else this._updates.checkAvailableInstallAndInstall();
  }
}
