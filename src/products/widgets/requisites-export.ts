/*
 * Offers an account's requisites for download or sharing from one header button. A click opens a
 * modal with the actions that the device allows; the answer leads either to a request for the PDF,
 * which is then shown, or to the share sheet with the table's text. The two ways use different
 * inputs: the PDF is fetched by the account, the shared text comes from the table.
 */
import { Component, DestroyRef, inject, input, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { ProductActionType } from '@bank/core/products/product-enums';
import { busy } from '@bank/core/reactive/busy';
import { ShareSheet } from '@bank/device/share-sheet';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ProductContextMenuItemModel } from '../model/product-context-menu-item-model';
import { RequisitesListBase } from '../model/requisites-list-base';

/**
 * An action for which createModel returns nothing drops out, since flatMap adds no entry for an
 * empty array. The list is built once and shared by all instances, so open() filters it into a new
 * array.
 */
const exportActions = [ProductActionType.download, ProductActionType.share].flatMap((action) => {
  const item = ProductContextMenuItemModel.createModel(action);
  return item ? { Title: item.Title, Icon: item.Icon ?? '', Action: action } : [];
});

/** The header's button that offers an account's requisites as the bank's document, or as a text to share. */
@Component({
  selector: 'requisites-export',
  imports: [SvgComponent],
  template: `
    @if (table(); as table) {
      <button
        type="button"
        class="header-button"
        aria-label="Отправить реквизиты"
        (click)="open(table)"
      >
        <tv-svg iconPath="sprite.svg#export" />
      </button>
    }
  `,
  styles: 'requisites-export { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class RequisitesExportComponent {
  /** Without one there is no button. */
  readonly table = input<RequisitesListBase>();
  /**
   * Does not affect whether the button shows; when it is missing, the PDF request is sent with an
   * empty string.
   */
  readonly account = input<string>();

  private readonly _modals = inject(ModalService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _shareSheet = inject(ShareSheet);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();

  /** For the page's loader. */
  readonly isFetchingPdf = busy();

  protected open(table: RequisitesListBase): void {
    // Most desktop browsers have no sheet to share through.
    const actions = exportActions.filter(
      ({ Action }) => Action !== ProductActionType.share || this._shareSheet.isAvailable,
    );
    askInModal(this._modals, ActionsModalComponent, [actions, 'Реквизиты']).subscribe((action) => {
      // Every answer other than download is treated as sharing, so a third entry in exportActions
      // would need its own branch here. A rejected share is dropped without a message.
      if (action === ProductActionType.download) this._showPdf();
      else this._shareSheet.share({ message: table.asText() }).catch(() => undefined);
    });
  }

  /**
   * Leaving the page or destroying the component ends the request, so a late PDF does not open
   * over another screen. The DestroyRef is passed in because this runs after a click, outside an
   * injection context, where takeUntilDestroyed could not find it by itself.
   */
  private _showPdf(): void {
    this._pdf
      .getPdfFile(this.account() ?? '')
      .pipe(this.isFetchingPdf.during(), this._untilPageLeft(), takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: ({ BASE64, FILENAME }) => this._pdf.showPdfBase64(BASE64, FILENAME),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
