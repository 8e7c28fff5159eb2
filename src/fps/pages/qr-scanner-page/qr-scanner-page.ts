/*
 * Runs the phone's scanner once the page has been entered and passes the text on to the payment
 * service. Where that scanner is not available, the page gives its place to the browser's one and
 * keeps the query.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { QrScanner } from '@bank/device/qr-scanner';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { QrScannerFrameComponent } from '../../widgets/qr-scanner-frame/qr-scanner-frame';

/** Stands behind the phone's own scanner, and stays when the client has given that up. */
@Component({
  selector: 'qr-scanner-page',
  imports: [QrScannerFrameComponent],
  template: '<qr-scanner-frame (leave)="leave()" />',
  encapsulation: ViewEncapsulation.None,
})
export class QrScannerPageComponent {
  private readonly _camera = inject(QrScanner);
  private readonly _codes = inject(QrScannerService);
  private readonly _history = inject(RoutingState);
  private readonly _isOnDisplay = onDisplay();

  async ionViewDidEnter(): Promise<void> {
    if (!this._camera.isAvailable) {
      this._history.replaceBy(['/cabinet/qr-scanner-ng'], { queryParamsHandling: 'preserve' });
      return;
    }
    const text = await this._camera.scan('tone');
    // The client may have left while the scan was awaited: a text that comes after that is
    // dropped, like an empty one.
    if (!text || !this._isOnDisplay()) return;
    this._codes.setQRCode(this._codes.fixDecodingIfNeeded(text, 'windows-1251'));
  }

  /** Back to the payments of the same source, or to wherever the client was. */
  protected leave(): void {
    const previous = this._history.hasPageBehind
      ? this._history.getPreviousUrl()
      : '/cabinet/payment';
    // For "/cabinet/payment?srcId=5" the part after "?" gives "5", and only that parameter is
    // carried over. Without a "?" the part is undefined, nothing is found, and the client returns
    // to the previous address as it was.
    const srcId = new URLSearchParams(previous.split('?')[1]).get('srcId');
    if (srcId === null) this._history.replaceBy(previous);
    else this._history.replaceBy('/cabinet/payment', { queryParams: { srcId } });
  }
}
