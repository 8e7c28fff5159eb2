import { Component, computed, inject, linkedSignal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable, of, switchMap } from 'rxjs';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { HttpError } from '@bank/core/requests/http-error';
import { AbsFile, LyvFileService } from '@bank/files/lyv-file.service';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { CreditService } from '@bank/loans/credit.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditCaseModel } from '../../model/credit-case-model';
import { CreditCreateFormCss } from '../../widgets/shared-css/credit-css';
import { SigningPageBase } from './signing-page-base';

interface Notice extends AbsFile {
  creditCase: CreditCaseModel;
}

/** The notice of the debt load, to be read and signed before the documents of a loan. */
@Component({
  imports: [
    AlertComponent,
    CreditCreateFormCss,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    PdfPagesComponent,
    SanitizeHtmlPipe,
    UiButtonComponent,
  ],
  template: `
    <new-header />
    <ion-content>
      <div class="credit-create-form" credit-create-form-shared-css>
        <tv-load
          class="credit-create-form__container"
          page
          shape="text"
          failed="Не удалось загрузить уведомление"
          empty="Уведомления для подписания нет"
          [of]="load"
        >
          @if (load.value(); as notice) {
            <div class="credit-create-form__title-wrapper">
              <h1 class="credit-create-form__title">
                Шаг 1 из 2. Подписание Уведомления о показателе долговой нагрузки (ПДН)
              </h1>
            </div>
            @if (notice.creditCase.HintPDN; as hint) {
              <div class="credit-create-form__message" [innerHTML]="hint | sanitizeHtml"></div>
            }
            @if (documentView() === 'failed') {
              <tv-alert
                class="credit-create-form__message"
                type="error"
                withIcon
                [disabledParts]="['Header', 'Aside']"
              >
                Не удалось показать уведомление. Вернитесь назад и попробуйте еще раз
              </tv-alert>
            } @else {
              <pdf-pages
                class="credit-create-form__pdf-content"
                [source]="notice.base64"
                (shown)="documentView.set('shown')"
                (failed)="documentView.set('failed')"
              />
            }
            <div class="credit-create-form__action">
              <tv-ui-button
                [enabled]="documentView() === 'shown' && !load.isAwaited && !manager.isBusy()"
                (onClick)="sign()"
                >Подписать</tv-ui-button
              >
            </div>
          }
        </tv-load>
      </div>
    </ion-content>
    <loader typeBg="transparent" [loading]="manager.isBusy()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PdnSigningPageComponent extends SigningPageBase {
  private readonly _files = inject(LyvFileService);
  private readonly _history = inject(RoutingState);
  private readonly _isOnDisplay = onDisplay();

  protected readonly load = new Load(() => this._readNotice());
  protected readonly unsigned = computed(() => this.load.value()?.creditCase);
  /** What could not be read can't be signed. Only another notice than before is drawn again. */
  protected readonly documentView = linkedSignal<unknown, 'awaited' | 'shown' | 'failed'>({
    source: computed(() => this.load.value()?.base64),
    computation: () => 'awaited',
  });

  constructor() {
    super();
    this.load.load();
  }

  protected sign(): void {
    const one = this.unsigned();
    if (!one || this.documentView() !== 'shown') return;
    this.manager.signNotice(one).subscribe({
      next: () => {
        // Whoever has gone elsewhere meanwhile is not fetched back.
        if (!this._isOnDisplay()) return this.load.load();
        // A step back must not lead to what is signed already.
        this._history.replaceBy(
          ['/cabinet/mainpage/credit/my-cases', one.CaseId, 'credit-documents-signing'],
          { state: { fromPdn: true } },
        );
      },
      error: (error: HttpError) => {
        this.modals.showError(error);
        if (error.OutcomeUnknown) this.load.load();
      },
    });
  }

  private _readNotice(): Observable<Notice | undefined> {
    // The kept lists serve once: a later reading is about what has changed.
    return this.search.getCreditCase(this.id, this.load.hasEnded).pipe(
      switchMap((creditCase) => {
        const notice = creditCase?.Documents.find(
          ({ docExtId }) => docExtId === CreditService.PDN_DOC_ID,
        );
        if (!creditCase || creditCase.ContractSigned || !notice) return of(undefined);
        return this._files
          .getFileFromAbs(notice.fileUUID ?? '')
          .pipe(map((file) => ({ ...file, creditCase })));
      }),
    );
  }
}
