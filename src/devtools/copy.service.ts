/*
 * Copies a text to the clipboard and reports the outcome in a success or error dialog, chosen by
 * the boolean that the copying function returns.
 */
import { inject, Service } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { copyToClipboard } from '@bank/core/utils/clipboard';

/** Copies a text and tells in a dialog how it went. */
@Service()
export class CopyService {
  private readonly _modal = inject(ModalService);

  copyToClipboard(text: string, successText?: string, errorText?: string): void {
    // This calls the imported function, not the method of the same name. An empty text for either
    // dialog also gives way to the default.
    if (copyToClipboard(text)) {
      this._modal.showSuccess(successText || 'Скопировано в буфер обмена');
    } else {
      this._modal.showError(errorText || 'Не удалось скопировать в буфер обмена');
    }
  }
}
