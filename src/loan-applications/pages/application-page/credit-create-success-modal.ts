import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NEVER, Observable, takeUntil } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { busy } from '@bank/core/reactive/busy';
import { LyvFileService } from '@bank/files/lyv-file.service';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { CreditCaseCreationResult } from '@bank/loans/model/credit-case-results';
import { CreditDocumentModel } from '@bank/loans/model/credit-document-model';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';

/** The bank has the application. */
@Component({
  selector: 'credit-create-success-modal',
  imports: [LoaderComponent, OperationSuccessCss, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        <div class="operation-success__icon" style="background-color: var(--success)">
          <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
        </div>
        <h1 class="operation-success__title">Заявка успешно отправлена</h1>
        @for (document of result()?.Documents; track document) {
          <button
            type="button"
            class="credit-create-success__document"
            (click)="openDocInNewTab(document)"
          >
            <tv-svg iconPath="sprite.svg#file-pdf" />
            {{ document.description }}
          </button>
        }
      </div>
      <tv-ui-button class="credit-create-success__back" type="link" (onClick)="toCabinet()"
        >Вернуться на главную</tv-ui-button
      >
    </div>
    <loader typeBg="transparent" [loading]="isReading()" />
  `,
  styles: `
    credit-create-success-modal {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-height: 100%;
    }

    .credit-create-success__document {
      display: flex;
      align-items: center;
      gap: var(--gap-2);
      min-height: 48px;
      margin-top: var(--gap-3);
      border: 0;
      background: none;
      color: var(--accent-strong);
      font: var(--type-row);
      cursor: pointer;
    }

    .credit-create-success__back {
      display: block;
      padding-top: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditCreateSuccessModalComponent extends ModalComponentBase {
  private readonly _files = inject(LyvFileService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _pdf = inject(PdfMobileService);

  protected readonly result = signal<CreditCaseCreationResult | null>(null);
  protected readonly isReading = busy();
  private _closed$: Observable<unknown> = NEVER;

  /**
   * `closed$` tells that the client has closed the window, who then waits for no document. Whatever
   * else takes its place calls none off.
   */
  override initialize(result: CreditCaseCreationResult, closed$: Observable<unknown>): void {
    this._closed$ = closed$;
    this.result.set(result);
  }

  openDocInNewTab({ fileUUID }: CreditDocumentModel): void {
    if (!fileUUID || this.isReading()) return;
    this._files
      .getFileFromAbs(fileUUID)
      .pipe(this.isReading.during(), takeUntil(this._closed$))
      .subscribe({
        next: ({ base64, fileName }) => this._pdf.showPdfBase64(base64, fileName),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** The main page lies beneath already, unless the client had gone elsewhere before the answer. */
  toCabinet(): void {
    void this._modals.closeAll();
    void this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
  }
}
