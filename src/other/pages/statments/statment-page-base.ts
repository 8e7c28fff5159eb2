import { DestroyRef, Directive, inject } from '@angular/core';
import { Router } from '@angular/router';
import { map, Observable, Subscription } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { ServiceValue } from '@bank/core/requests/judge-order';
import { BankFile } from '@bank/files/bank-file-requests';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { NOT_MADE, StatmentFileModel } from '../../model/statment-file-model';

/** What the pages share from which the bank's documents are ordered. */
@Directive()
export abstract class StatmentPageBase {
  protected readonly router = inject(Router);
  protected readonly modals = inject(ModalService);
  protected readonly pdf = inject(PdfMobileService);
  /** A request is under way. */
  protected readonly subLoad = busy();
  private readonly _untilPageLeft = untilPageLeft();
  private _request = Subscription.EMPTY;

  constructor() {
    inject(DestroyRef).onDestroy(() => this._request.unsubscribe());
  }

  ionViewDidLeave(): void {
    this._request.unsubscribe();
  }

  /** Asks for one thing at a time; a failure goes to the error dialog. */
  protected ask<Answer>(request$: Observable<Answer>, show: (answer: Answer) => void): void {
    if (this.subLoad()) return;
    this._request = request$.pipe(this.subLoad.during(), this._untilPageLeft()).subscribe({
      next: show,
      error: (error: unknown) =>
        this.modals.showError(error, false, HttpError.safeCast(error).ErrorTitle),
    });
  }

  /** Shows the file that the bank makes; its name is the viewer's title unless there is a `label`. */
  protected showFile(request$: Observable<BankFile & ServiceValue>, label?: string): void {
    this.ask(request$, ({ BASE64, FILENAME, ERRORCODE, ERRORMESSAGE }) => {
      if (BASE64 && !Number(ERRORCODE)) this.pdf.showPdfBase64(BASE64, FILENAME, label);
      else if (ERRORMESSAGE) this.modals.showInfo(ERRORMESSAGE, NOT_MADE);
      else this.modals.showInfo(NOT_MADE);
    });
  }

  protected showCertificate(request$: Observable<StatmentFileModel | null>, label?: string): void {
    this.showFile(
      request$.pipe(map((file) => ({ BASE64: file?.base64, FILENAME: file?.filename }))),
      label,
    );
  }
}
