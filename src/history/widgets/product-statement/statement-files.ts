/*
 * Turns a statement into a PDF by one of two paths. showPdfFile asks the bank for the file of a
 * StatementQuery and passes its BASE64 content on, while download builds the document here from
 * operations that a Load already holds. Both take the title from the product and the period line
 * from the date range, and both show a failure in a modal.
 */
import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { CreditOperationViewModel } from '@bank/loans/model/credit-operation-models';
import { Load } from '@bank/ui-kit/load/load';
import { CreditStatementPdfDocument } from '../../model/credit-statement-pdf-document';
import { StatementProduct, StatementRequestModel } from '../../model/statement-request-model';
import { getProductTitlePdf, periodLine, statementLabel } from '../../model/statement-titles';
import { StatementService } from '../../statement.service';
import { StatementQuery } from './statement-list';

/** The statement on the screen as a PDF file. A field of a component. */
export class StatementFiles {
  private readonly _statements = inject(StatementService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _modals = inject(ModalService);
  /**
   * takeUntilDestroyed runs inside a method, outside an injection context, so it must be handed
   * this reference.
   */
  private readonly _destroyed = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();

  readonly isBusy = busy();

  /** The bank builds the file of a card, an account or a deposit. */
  showPdfFile(
    product: StatementProduct,
    { request, searchText, searchType }: StatementQuery,
  ): void {
    // A press while the flag is up ends here, before another request is made.
    if (this.isBusy()) return;
    this._statements
      .getOperHistoryFileCB(request, searchText, searchType)
      .pipe(
        map((file) => {
          // Thrown inside map, an answer without content reaches the same error handler as a
          // failed request.
          if (!file?.BASE64) throw HttpError.create('Что-то пошло не так. Попробуйте позже.');
          return file.BASE64;
        }),
        this.isBusy.during(),
        this._untilPageLeft(),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe({
        next: (content) =>
          this._pdf.showPdfBase64(
            content,
            `${getProductTitlePdf(product)}.pdf`,
            statementLabel(request.TokenType),
            periodLine(request.DateRange),
          ),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** A loan's is built here, and only of operations that have come: "нет данных" must be true. */
  download(
    product: StatementProduct,
    values: StatementRequestModel,
    operations: Load<CreditOperationViewModel[]>,
  ): void {
    // A failure is shown but does not end the method; the value decides. Without one no file is
    // made, while an empty array passes and gives a document without operations.
    if (operations.hasFailed) this._modals.showError(operations.error());
    const loaded = operations.value();
    if (!loaded) return;
    this._pdf.showPdf(
      new CreditStatementPdfDocument(loaded, values, product).pdfContent,
      getProductTitlePdf(product),
      statementLabel(product.GroupName),
      periodLine(values.DateRange),
    );
  }
}
