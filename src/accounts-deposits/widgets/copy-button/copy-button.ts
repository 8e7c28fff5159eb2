/*
 * Turns a button with a `copyText` attribute into one that copies that text when clicked and
 * reports the outcome in a toast.
 */
import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { copyToClipboard } from '@bank/core/utils/clipboard';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';

/** Copies a requisite, and says so only when the clipboard has taken it. Stands inside `product-info`. */
@Component({
  selector: 'button[copyText]',
  imports: [SvgComponent],
  template: '<tv-svg iconPath="sprite.svg#copy" />',
  encapsulation: ViewEncapsulation.None,
  host: { type: 'button', class: 'product-info__copy-image', '(click)': 'copy()' },
})
export class CopyButtonComponent {
  readonly copyText = input.required<string>();

  private readonly _toasts = inject(ToastsService);

  /**
   * Reads the text at the moment of the click. The result is tested directly, so `copyToClipboard`
   * has to answer synchronously: a promise would count as success.
   */
  protected copy(): void {
    if (copyToClipboard(this.copyText())) this._toasts.showToast('Скопировано в буфер обмена');
    else this._toasts.showAttentionToast('Не удалось скопировать');
  }
}
