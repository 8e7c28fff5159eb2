import { inject, Service } from '@angular/core';
import { catchError, EMPTY, map, Observable, of } from 'rxjs';
import { ActionResult } from '@bank/auth/client-requests';
import { FpsAliasRecord } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';
import { MeToMeAliasDto, MeToMeInvoiceRecord } from './model/me-to-me-records';

type Invoices = ListReply<{ Invoices?: Rows<MeToMeInvoiceRecord> }>;

/** The calls by which other banks may pull the client's money to the client's own accounts. */
@Service()
export class MeToMeService {
  readonly SERVER_ERROR = 'SystemError3';

  private readonly _bank = inject(BankCalls);
  private readonly _user = inject(UserService);

  /** The client's first alias, if there is one. On `SERVER_ERROR` the stream just ends. */
  getAliasList(): Observable<FpsAliasRecord | undefined> {
    return this._user.getAliasList().pipe(
      catchError((error: HttpError) => {
        if (this._isServerError(error)) return EMPTY;
        throw error;
      }),
    );
  }

  /** Whether the client may pull money from other banks: `SERVER_ERROR` is a no, a missing answer neither. */
  isOn(): Observable<boolean> {
    return this._user.getAliasList().pipe(
      map((alias) => !!alias?.Properties?.Me2Me),
      catchError((error: HttpError) => {
        if (this._isServerError(error)) return of(false);
        throw error;
      }),
    );
  }

  getAliasInfo(alias: string): Observable<FpsAliasRecord | undefined> {
    return this._user.getAliasInfo(alias);
  }

  setAliasPermission(
    alias: string,
    action: boolean,
    bicList: readonly string[],
  ): Observable<string | undefined> {
    return this._user.setAliasPermission(alias, action, bicList);
  }

  /** Switches the service on for an account. Delivers the approval, or the bank's request for a code. */
  updateAlias({
    Phone,
    AccountId,
  }: MeToMeAliasDto): Observable<ActionResult | ConfirmationRequest> {
    return this._order(ApiAction.UpdateAlias, {
      alias: Phone,
      defaultAccount: AccountId,
      aliasType: 'phone',
      permissions: { me2me: true },
    }).pipe(
      catchError((error: HttpError) => {
        const question = !error.ErrorCode && (error.CustomerConfirmation ?? error.OTP);
        if (question) return of(question);
        throw error;
      }),
    );
  }

  getMe2MeInvoiceList(account: string): Observable<MeToMeInvoiceRecord[]> {
    return this._bank
      .action<Invoices>(ApiModule.FpsNspk, ApiAction.GetInvoiceList, { account })
      .pipe(map((reply) => rowsOf(selectedLists(reply)?.Invoices)));
  }

  approveMe2MeInvoice(invoiceId: string, account: string): Observable<string | undefined> {
    return this._order(ApiAction.ApproveMe2MeInvoice, { invoiceId, account }).pipe(
      map(({ Result }) => Result),
    );
  }

  declineMe2MeInvoice(invoiceId: string): Observable<string | undefined> {
    return this._order(ApiAction.DeclineMe2MeInvoice, { invoiceId }).pipe(
      map(({ Result }) => Result),
    );
  }

  private _isServerError({ ErrorCode, ErrorCodeText }: HttpError): boolean {
    return [ErrorCode, ErrorCodeText].includes(this.SERVER_ERROR);
  }

  private _order(action: ApiAction, data: Fields): Observable<ActionResult> {
    return this._bank
      .orderAction<ActionReply<ActionResult>>(ApiModule.FpsNspk, action, data)
      .pipe(map((reply) => reply.mcp.Body.ActionRs.ActionResult));
  }
}
