import { Component, DestroyRef, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { LyvFileService } from '@bank/files/lyv-file.service';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CreditDocumentModel } from '../../model/credit-document-model';

/** The documents that the bank keeps for a loan or an application; each tap fetches one anew. */
@Component({
  selector: 'credit-documents',
  imports: [LoaderComponent, ProductInfoCss, SvgComponent],
  template: `
    <div class="product-info" product-info-shared-css>
      @for (document of documents(); track $index) {
        <button type="button" class="product-info__docs-item" (click)="downloadDoc(document)">
          @if (areSigned()) {
            <tv-svg
              class="credit-documents__signed"
              role="img"
              aria-label="Подписан"
              iconPath="sprite.svg#success"
              without-hover
            />
          }
          <span class="product-info__docs-icon product-info__docs-icon_pdf"></span>
          <span class="product-info__docs-text">{{ document.description }}</span>
        </button>
      }
    </div>
    <loader typeBg="transparent" [loading]="isFetching()" />
  `,
  styles: `
    credit-documents {
      display: block;

      .product-info__docs-item {
        padding-block: 12px;
      }
    }

    .credit-documents__signed {
      color: var(--success);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditDocumentsComponent {
  readonly documents = input.required<readonly CreditDocumentModel[] | undefined>();
  readonly areSigned = input(false);

  private readonly _files = inject(LyvFileService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();
  protected readonly isFetching = signal(false);

  downloadDoc(document: CreditDocumentModel): void {
    if (this.isFetching()) return;
    this.isFetching.set(true);
    this._files
      .getFileFromAbs(document.fileUUID ?? '')
      .pipe(
        finalize(() => this.isFetching.set(false)),
        this._untilPageLeft(),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe({
        next: (file) => {
          Object.assign(document, file);
          this._pdf.showPdfBase64(file.base64, file.fileName || document.description);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
