/*
 * Shows the browser camera's picture in a frame and hands the first accepted reading to the
 * payment service. A watch starts when the page has been entered or the client retries, and it
 * ends with that reading, an error, or the leaving or destruction of the page. The page holds one
 * subscription at a time, and dropping it is how the watch is stopped.
 */
import { Component, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { filter, Subscription, take } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { CodeCamera } from '@bank/device/code-camera';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { QrScannerFrameComponent } from '../../widgets/qr-scanner-frame/qr-scanner-frame';

/** Scans with a browser's camera. Whatever the code says, the page that pays shops gets it. */
@Component({
  selector: 'qr-scanner-ng-page',
  imports: [LoadFailureComponent, QrScannerFrameComponent],
  template: `
    <qr-scanner-frame (leave)="leave()">
      <video #view playsinline muted></video>
    </qr-scanner-frame>
    @if (hasFailed()) {
      <div class="qr-scanner-failure">
        <tv-load-failure
          text="Камера недоступна"
          note="Разрешите доступ к камере в настройках браузера"
          (retry)="start()"
        />
      </div>
    }
  `,
  styles: `
    .qr-scanner-failure {
      position: absolute;
      inset: auto var(--gutter) calc(var(--safe-bottom) + var(--gap-4));
      z-index: 3;
      border-radius: var(--radius-card);
      background: var(--surface);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class QrScannerNgPageComponent {
  private readonly _camera = inject(CodeCamera);
  private readonly _codes = inject(QrScannerService);
  private readonly _history = inject(RoutingState);
  private readonly _view = viewChild.required<ElementRef<HTMLVideoElement>>('view');
  private readonly _isOnDisplay = onDisplay();
  /**
   * Starts as an empty subscription, so that _stop can be called before the first start.
   */
  private _watching = new Subscription();

  protected readonly hasFailed = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => this._stop());
  }

  ionViewDidEnter(): void {
    this.start();
  }

  /**
   * The page may live on beneath the next one: its camera must not. It stays on until then, since a
   * swipe back may be broken off.
   */
  ionViewDidLeave(): void {
    this._stop();
  }

  protected start(): void {
    // A retry or another entry drops the earlier watch first, so the page does not hold two at
    // once.
    this._stop();
    this.hasFailed.set(false);
    // The filter has to stand before take(1). The other way round, a reading made during a swipe
    // back would use up the only one allowed, and a client who broke the swipe off would stay with
    // a scanner that reads nothing more.
    this._watching = this._camera
      .watch(this._view().nativeElement)
      .pipe(
        // The camera still runs while the page is being left.
        filter(() => this._isOnDisplay()),
        take(1),
      )
      .subscribe({
        next: (text) => this._codes.openPayment(text),
        error: (error: unknown) => {
          log(error);
          this.hasFailed.set(true);
        },
      });
  }

  protected leave(): void {
    this._history.replaceBy(['/cabinet/payment'], { queryParamsHandling: 'preserve' });
  }

  /**
   * Unsubscribing a second time does nothing, so leaving and destruction may both come here.
   */
  private _stop(): void {
    this._watching.unsubscribe();
  }
}
