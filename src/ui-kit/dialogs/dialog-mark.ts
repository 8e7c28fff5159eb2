import { Component, input, ViewEncapsulation } from '@angular/core';

/**
 * The round sign over the title of a full-screen dialog. It is not taken from the sprite: an error
 * must show without a connection, too.
 */
@Component({
  selector: 'dialog-mark',
  template: ` <svg viewBox="0 0 48 48" aria-hidden="true"><path [attr.d]="signs[kind()]" /></svg> `,
  styleUrl: './dialog-mark.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[class]': '"dialog-mark dialog-mark_" + kind()' },
})
export class DialogMarkComponent {
  readonly kind = input.required<'error' | 'attention' | 'success'>();

  protected readonly signs = {
    error: 'm17 17 14 14m0-14L17 31',
    attention: 'M24 14.500v12m0 7v.1',
    success: 'm15.500 24.500 6 6 11.500-12.500',
  };
}
