/*
 * Draws a link as a QR code in a single SVG path, recomputed when the link changes. The encoder's
 * rows give both the view box and the dark squares, so one module is one unit whatever the code's
 * size.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import encodeQR from 'qr';

/** A link as a code to scan. */
@Component({
  selector: 'self-employed-qr-code',
  template: `
    <svg
      role="img"
      aria-label="QR-код чека"
      shape-rendering="crispEdges"
      width="90"
      height="90"
      [attr.viewBox]="'0 0 ' + size() + ' ' + size()"
    >
      <rect width="100%" height="100%" fill="#fff" />
      <path fill="#000" [attr.d]="dots()" />
    </svg>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class QrCodeComponent {
  readonly link = input.required<string>();

  private readonly _rows = computed(() =>
    encodeQR(this.link(), 'raw', { ecc: 'medium', border: 1 }),
  );
  /**
   * The border counts too: a code of 21 modules has 23 rows here, hence the view box 0 0 23 23.
   */
  protected readonly size = computed(() => this._rows().length);
  /**
   * A dark module at column 3, row 2 becomes "M3 2h1v1h-1z", a closed unit square; light ones give
   * an empty array, which flatMap drops.
   */
  protected readonly dots = computed(() =>
    this._rows()
      .flatMap((row, y) => row.flatMap((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : [])))
      .join(''),
  );
}
