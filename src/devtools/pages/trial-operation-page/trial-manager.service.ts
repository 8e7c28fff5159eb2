import { inject, Service } from '@angular/core';
import { catchError, map, Observable, throwError } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { OperationAnswer } from '@bank/operations/confirmation/protocol';
import { ConfirmationManagerService } from '@bank/operations/older-confirmation/confirmation-manager.service';
import { OperationManagerService } from '@bank/operations/operation-manager.service';
import { OperationContextBase } from '@bank/operations/operation-model';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { SentCode } from '@bank/operations/signing/signing';
import { TrialForm } from './trial-form';

/** Sends the trial operation, which only the stand-in bank knows. */
@Service()
export class TrialManagerService extends OperationManagerService<TrialForm> {
  private readonly _bank = inject(BankCalls);
  private readonly _accounts = inject(AccountService);
  private readonly _olderFlow = inject(ConfirmationManagerService);
  private readonly _signing = inject(CodeSigning);

  initOperation(form: TrialForm): Observable<TrialForm> {
    return this._accounts.getAccountsWithoutCards().pipe(
      map((accounts) => {
        form.setSrcProducts(accounts);
        form.initialize(new OperationContextBase());
        form.setAmountParams();
        return form;
      }),
    );
  }

  /** A trial has neither templates nor a history. */
  initializeModelWithTemplate(form: TrialForm): Observable<TrialForm> {
    return this.initOperation(form);
  }

  initializeModelWithHistory(form: TrialForm): Observable<TrialForm> {
    return this.initOperation(form);
  }

  send(form: TrialForm): Observable<TrialForm> {
    return this.sendForm(form, () => {
      if (form.trial.byOwnCode) return this._byOwnCode(form);
      return form.trial.inOlderDialog ? this._inOlderDialog(form) : this._order(form);
    });
  }

  private _byOwnCode(form: TrialForm): Observable<OperationAnswer> {
    return this._signing.sign({
      send: () => this._bank.order<SentCode>('CB_REQUESTSIGN', { TYPE: 'TRIAL' }),
      check: (CODE, { guid }) =>
        this._bank.order('CB_CHECKSMSCODE', { USERDATA: { GUID: guid }, TYPE: 'TRIAL', CODE }),
      order: ({ guid }) => this._order(form, guid),
      wrongCodes: [-20679],
      firstTrying: 'bank',
    });
  }

  private _order(form: TrialForm, GUID?: string): Observable<OperationAnswer> {
    const { SourceAccount, TargetAccount, Amount } = form.toModel();
    return this._bank
      .orderWithResult<{ OPERATIONID: string }>('CB_SANDBOX_TRIAL', {
        DEBITACCOUNT: SourceAccount,
        CREDITACCOUNT: TargetAccount,
        AMOUNT: Amount,
        STEPS: form.trial.steps,
        LIFETIME: form.trial.lifetime,
        GUID,
      })
      .pipe(map(({ Result, Value }) => ({ Result, TransactionId: Value?.OPERATIONID })));
  }

  private _inOlderDialog(form: TrialForm): Observable<OperationAnswer | undefined> {
    return this._order(form).pipe(
      catchError((error: HttpError) => {
        if (error.ErrorCode || !error.CustomerConfirmation) return throwError(() => error);
        return this._olderFlow
          .confirmOrder(error.CustomerConfirmation)
          .pipe(map(({ response }) => response));
      }),
    );
  }
}
