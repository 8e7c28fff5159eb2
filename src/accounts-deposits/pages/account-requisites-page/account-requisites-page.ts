import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { take } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductActionType } from '@bank/core/products/product-enums';
import { busy } from '@bank/core/reactive/busy';
import { ShareSheet } from '@bank/device/share-sheet';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { ProductContextMenuItemModel } from '@bank/products/model/product-context-menu-item-model';
import { ProductInfoPageCss } from '@bank/products/widgets/shared-css/product-css';
import { ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { AccountRequisitesListModel } from '../../model/account-requisites-list-model';
import { AccountPageBase } from '../account-page-base';
import { AccountRequisitesComponent } from './account-requisites';

const exportActions = [ProductActionType.download, ProductActionType.share].flatMap((action) => {
  const item = ProductContextMenuItemModel.createModel(action);
  return item ? { Title: item.Title, Icon: item.Icon ?? '', Action: action } : [];
});

/** What a sender needs to reach the account: to copy, to share, or as the bank's document. */
@Component({
  imports: [
    AccountRequisitesComponent,
    LoaderComponent,
    SvgComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header label="Реквизиты счета">
      @if (table(); as table) {
        <button
          type="button"
          class="header-button"
          aria-label="Отправить реквизиты"
          (click)="offerExport(table)"
        >
          <tv-svg iconPath="sprite.svg#export" />
        </button>
      }
    </new-header>
    <ion-content class="white-page">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load
            page
            shape="facts"
            failed="Не удалось загрузить реквизиты"
            empty="Счет не найден"
            [of]="load"
          >
            @if (table(); as table) {
              <account-requisites [accountRequisitesTable]="table" />
            }
          </tv-load>
        </tv-page-content>
      </div>
    </ion-content>
    <loader typeBg="transparent" [loading]="isFetchingPdf()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRequisitesPageComponent extends AccountPageBase {
  private readonly _modals = inject(ModalService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _shareSheet = inject(ShareSheet);

  protected readonly isFetchingPdf = busy();
  protected readonly table = computed(() => {
    const account = this.product();
    return account?.getRequisites(account);
  });

  protected offerExport(table: AccountRequisitesListModel): void {
    const modal = this._modals.showModal(ActionsModalComponent);
    const list = modal?.InnerComponent?.instance;
    // Most desktop browsers have no sheet to share through.
    list?.initialize(
      exportActions.filter(
        ({ Action }) => Action !== ProductActionType.share || this._shareSheet.isAvailable,
      ),
    );
    list?.submit.pipe(take(1)).subscribe((action) => {
      modal?.close();
      if (action === ProductActionType.download) this._showPdf();
      else this._shareSheet.share({ message: table.asText() }).catch(() => undefined);
    });
    void modal?.open({ heightModal: 'auto' });
  }

  private _showPdf(): void {
    this._pdf
      .getPdfFile(this.product()?.Id ?? this.id())
      .pipe(this.isFetchingPdf.during(), takeUntilDestroyed(this.destroyed))
      .subscribe({
        next: ({ BASE64, FILENAME }) => this._pdf.showPdfBase64(BASE64, FILENAME),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
