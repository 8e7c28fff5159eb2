/*
 * Passes confirmations on to the bank and asks how a document is to be confirmed. An answer to a
 * question goes through `sendConfirmation`, which lets errors through untouched, except the one
 * for a blocked user: that one first gets a text with the bank's phone number. The document calls
 * build on each other, from the bank's description to a model made of it.
 */
import { inject, Service } from '@angular/core';
import { catchError, defaultIfEmpty, map, Observable, of, throwError } from 'rxjs';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { AnsweredRequest, OtpConfirmationService } from '../confirmation/otp-confirmation.service';
import { OperationAnswer } from '../confirmation/protocol';
import { ConfirmationDescription } from '../documents/confirmation-type-models';
import { DocumentConfirmationModel } from '../documents/document-confirmation-model';

/**
 * The space at the end is needed, as the phone number is appended directly.
 */
const blockedText =
  'Ваш аккаунт временно заблокирован. Для разблокировки и получения информации обратитесь в круглосуточный контакт-центр ';

/** The calls of the older confirmation flow and of the confirmation of documents. */
@Service()
export class ConfirmationService {
  private readonly _refinements = inject(OtpConfirmationService);
  private readonly _bank = inject(BankCalls);
  private readonly _bankInfo = inject(BankInfoService);
  private readonly _platform = inject(PlatformMobileService);

  sendConfirmation(model: AnsweredRequest): Observable<OperationAnswer | undefined> {
    return this._refinements
      .sendOtpConfirmation(model)
      .pipe(
        catchError((error: HttpError) =>
          error.ErrorCode === 'AuthenticationErrorByBlockingUser'
            ? this._explainBlocking(error)
            : throwError(() => error),
        ),
      );
  }

  /** Asks how a document is to be confirmed; without a type the bank chooses. */
  getConfirmationType(documentId: string, type?: string): Observable<ConfirmationDescription> {
    // Without a type the spread adds nothing, so the query has no `type` key at all, rather than
    // one set to undefined.
    const query = { doc_id: documentId, ...(type && { type }) };
    return HttpError.handleOperationError(
      this._bank.getPath<ConfirmationDescription>(EndpointConfig.GetConfirmationTypes, query),
    );
  }

  getConfirmationModel(documentId: string, type?: string): Observable<DocumentConfirmationModel> {
    return this.getConfirmationType(documentId, type).pipe(
      map((description) => new DocumentConfirmationModel(documentId).fromDto(description)),
    );
  }

  /**
   * Always ends in the given error, never in a value. A lookup that fails or ends empty is turned
   * into an empty phone number; without `defaultIfEmpty` an empty lookup would complete the
   * stream, and the blocking would pass without an error. The throw stands after `catchError`,
   * which would otherwise swallow it.
   */
  private _explainBlocking(error: HttpError): Observable<never> {
    return this._bankInfo.getBankInfo(this._platform.isMobile()).pipe(
      map(({ formatTel, tel }) => formatTel ?? tel ?? ''),
      catchError(() => of('')),
      defaultIfEmpty(''),
      map((phone) => {
        error.ErrorText = blockedText + phone;
        throw error;
      }),
    );
  }
}
