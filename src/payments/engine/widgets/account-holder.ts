import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { defer, EMPTY, filter, map, merge, Observable, of, switchMap, take, tap } from 'rxjs';
import { onDisplay, pathOf } from '@bank/core/navigation/on-display';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { HouseService } from '../house.service';
import { FoundHouse, recipientsIn } from '../model/house-entry';
import { accountIn, PaymentFormModel } from '../model/payment-form-model';
import { setFieldText } from '../model/vendor-field-control';
import { PaymentService } from '../payment.service';
import { PaymentStateKey, PaymentStateStore } from '../payment-state-store';

/**
 * Whose the account in a payment's form is. Some vendors bill homes, several of which may have one
 * account: the client chooses among them then. Made in the page's constructor.
 */
export class AccountHolder {
  /** The form is a house's, whose account is known. */
  isHouse = false;

  private readonly _payments = inject(PaymentService);
  private readonly _houses = inject(HouseService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _router = inject(Router);
  private readonly _url = this._router.url;
  private readonly _isOnDisplay = onDisplay();
  /** The account whose holder the form names: a house, a choice or a past payment has told. */
  private _named?: string;

  /** The form is another one. */
  forget(): void {
    this._named = undefined;
  }

  /** The form has come with its holder, as that of a past payment does. */
  takeFrom(form: PaymentFormModel): void {
    if (form.OperationModel?.billsHomes) this._named = accountIn(form);
  }

  /**
   * Goes on once it is clear whose the account is. Ends without a value when the client comes back
   * from the choice without having made one.
   */
  whenClear<Answer>(
    form: PaymentFormModel,
    houseAccount: string | undefined,
    goOn: () => Observable<Answer>,
  ): Observable<Answer> {
    const account = accountIn(form);
    if (houseAccount) this._named = houseAccount;
    else this._forgetOther(form, account);
    if (this.isHouse || !form.OperationModel?.billsHomes) return defer(goOn);
    return this._choose(form, account).pipe(
      switchMap(goOn),
      // Another recipient of the account can be chosen then.
      tap({ error: () => (this.isHouse = false) }),
    );
  }

  private _choose(form: PaymentFormModel, account: string): Observable<unknown> {
    return this._houses.checkELS(account, true).pipe(
      switchMap(({ error, info, data }) => {
        if (error !== '1') return of(true);
        // The client has gone elsewhere, and is not to be called back.
        if (!this._isOnDisplay()) return EMPTY;
        const recipients = recipientsIn(data, data?.WebMessageText);
        if (!recipients.houseList.length) throw HttpError.create(info || EmptyErrorText);
        this._state.put(PaymentStateKey.checkElsRecipient, recipients);
        const choice = [decodeURIComponent(pathOf(this._url)), 'select-recipient'];
        const notOpened$ = defer(() =>
          this._router.navigate(choice, { queryParamsHandling: 'preserve' }),
        ).pipe(
          filter((isOpen) => !isOpen),
          map(() => undefined),
        );
        // Heard before the page opens: it steps back when nobody waits for its answer.
        return merge(this._payments.recipient$, notOpened$).pipe(
          take(1),
          filter((answer) => answer !== undefined && this._take(form, answer)),
        );
      }),
    );
  }

  /** With the recipient the form is a house's; without one the account has to be typed anew. */
  private _take(form: PaymentFormModel, recipient: FoundHouse | null): boolean {
    const account = form.getGenericControl(form.AccountFieldName);
    setFieldText(account, recipient?.els ?? '');
    setFieldText(form.getGenericControl('FIO'), recipient?.fio ?? '');
    if (!recipient) account?.Control.markAsUntouched();
    this.isHouse = !!recipient;
    this._named = recipient?.els;
    return !!recipient;
  }

  /** A holder's name came with its account, and must not go with another one. */
  private _forgetOther(form: PaymentFormModel, account: string): void {
    if (!this._named || this._named === account) return;
    setFieldText(form.getGenericControl('FIO'), '');
    this._named = undefined;
    this.isHouse = false;
  }
}
