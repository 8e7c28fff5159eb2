/*
 * Lays a title, a close button, an aiming frame and a hint over whatever picture the parent
 * projects. It neither opens a camera nor reads codes.
 */
import { Component, output, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The screen of a scanner: a picture, its content, behind a frame that shows where the code goes. */
@Component({
  selector: 'qr-scanner-frame',
  imports: [SvgComponent],
  template: `
    <div class="qr-scanner__picture"><ng-content /></div>
    <div class="qr-scanner__header">
      <h1>Сканирование QR-кода</h1>
      <button type="button" aria-label="Закрыть" (click)="leave.emit()">
        <tv-svg without-hover iconPath="sprite.svg#x_medium" />
      </button>
    </div>
    <div class="qr-scanner__frame"></div>
    <div class="qr-scanner__hint">
      <tv-svg without-hover iconPath="sprite.svg#qr-scanner-black" />
      <p>Наведите камеру<br />телефона на QR-код</p>
    </div>
  `,
  styleUrl: './qr-scanner-frame.scss',
  host: { class: 'qr-scanner', role: 'main' },
  encapsulation: ViewEncapsulation.None,
})
export class QrScannerFrameComponent {
  /**
   * Emitted by the cross. The parent has to stop the scanner and leave the screen, as nothing
   * closes here.
   */
  readonly leave = output();
}
