import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, defaultIfEmpty, EMPTY, filter, from, map } from 'rxjs';
import { Observable, of, switchMap, tap, throwIfEmpty } from 'rxjs';
import { FpsAliasRecord } from '@bank/auth/model/client-replies';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { Layers } from '@bank/core/navigation/layers';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { HttpError } from '@bank/core/requests/http-error';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductCache } from '@bank/products/product-cache';
import { MeToMeService } from './me-to-me.service';
import { MeToMeConsentManagerService } from './me-to-me-consent-manager.service';
import { MeToMeInvoiceService } from './me-to-me-invoice.service';
import { ME_TO_ME_INVOICE_MODULE_OPTIONS } from './me-to-me-modals';
import { MeToMeInvoiceFormModel, MeToMeSettingFormModel } from './model/me-to-me-form-models';
import { MeToMeInvoiceModel, MeToMeInvoiceOffer } from './model/me-to-me-models';
import { FpsSubscribeErrorComponent } from './widgets/fps-subscribe-error/fps-subscribe-error';

export const PAYMENTS_TAB = '/cabinet/payment';

/**
 * Leads the client through another bank's request, and through the leave that follows it. A code's
 * dialog takes the place of the modal that has led to it, so what comes after the code is done here.
 */
@Service()
export class MeToMeModalManagerService {
  private readonly _invoices = inject(MeToMeInvoiceService);
  private readonly _meToMe = inject(MeToMeService);
  private readonly _consent = inject(MeToMeConsentManagerService);
  private readonly _cache = inject(ProductCache);
  private readonly _modals = inject(ModalService);
  private readonly _layers = inject(Layers);
  private readonly _router = inject(Router);
  private readonly _options = inject(ME_TO_ME_INVOICE_MODULE_OPTIONS);
  private readonly _guard = orderGuard();
  private readonly _untilSessionEnds = untilSessionEnds();
  /** The modal of the latest request, which may have gone. */
  private _request: unknown;

  readonly isBusy = this._guard.isBusy;

  /**
   * Looks for a pending request and shows it, on the payments tab with nothing over it; else the
   * next arrival there does. Acts when subscribed to. A failed check says nothing.
   */
  showMeToMeInvoiceModalIfCan(alias?: FpsAliasRecord | null): Observable<MeToMeInvoiceOffer> {
    return this._invoices.checkMeToMeInvoices(alias).pipe(
      switchMap((offer) => from(this._options.Component()).pipe(map(() => offer))),
      filter(() => this._isOnTab() && !this._layers.top()),
      tap((offer) =>
        this.showMeToMeModal(new MeToMeInvoiceFormModel(new MeToMeInvoiceModel(offer))),
      ),
      catchError(() => EMPTY),
      this._untilSessionEnds(),
    );
  }

  /** Shows a request, again with whatever the client had chosen. */
  showMeToMeModal(form: MeToMeInvoiceFormModel): void {
    from(this._options.Component())
      .pipe(this._untilSessionEnds())
      .subscribe({
        next: (type) => {
          this._request = openModal(this._modals, type, [form])?.content;
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** Sends the money, and delivers when the bank has. */
  approve(form: MeToMeInvoiceFormModel): Observable<unknown> {
    const model = form.toModel();
    const { Invoice, Phone, DefaultAccount, ShowAccept } = model.offer;
    const account = model.AccountNumber;
    if (!account) return EMPTY;
    const { Amount, Currency, BankTitle, BIC } = Invoice.Properties;
    const [sum, bank] = [formatMoneyText(Amount, Currency), BankTitle || BIC || 'другой банк'];
    const agree = (): Observable<unknown> => {
      if (!ShowAccept) return this._consent.useAccount(model.toDto(Phone));
      if (account.Id === DefaultAccount?.Id) return of(true);
      return this._consent.askConsent(`Перевести ${sum} со счета «${account.Title}» в ${bank}?`);
    };
    let hasGivenUp = false;
    const approval = () =>
      agree().pipe(
        defaultIfEmpty(null),
        switchMap((isAgreed) => {
          hasGivenUp = !isAgreed;
          return isAgreed ? this._meToMe.approveMe2MeInvoice(Invoice.Pid.Id, account.Id) : EMPTY;
        }),
      );
    return this._guard.send(approval).pipe(
      tap({
        next: () => {
          this._invoices.dismissedInvoiceIds.push(Invoice.Pid.Id);
          this._cache.getBalanceInfo(account.Id, String(account.Currency)).subscribe();
          const done = `Перевод ${sum} со счета «${account.Title}» в ${bank} выполнен`;
          if (this._canGoOn()) this._invoices.openInvoiceSetting(form, done);
          // Over something else it must not read as the success of that.
          else this._modals.showSuccess(escapeMarkup(done));
        },
        // Elsewhere it would cover what the client has turned to: the next arrival brings it back.
        complete: () => {
          const isStaying = this._isOnTab() && !this._router.currentNavigation();
          if (hasGivenUp && isStaying) this.showMeToMeModal(form);
        },
      }),
    );
  }

  decline(form: MeToMeInvoiceFormModel): Observable<unknown> {
    const { Id } = form.model.offer.Invoice.Pid;
    return this._guard
      .send(() => this._meToMe.declineMe2MeInvoice(Id), {
        movesMoney: false,
        unknownAdvice: 'Если запрос появится снова, отклоните его еще раз.',
      })
      .pipe(tap(() => this._invoices.dismissedInvoiceIds.push(Id)));
  }

  /** Lets the bank take money without asking each time. Delivers when it may. Called by the modal on top. */
  allow(form: MeToMeSettingFormModel): Observable<unknown> {
    const model = form.toModel();
    const { BIC } = model.permission.Bank.Properties;
    const account = model.AccountNumber;
    if (!account || !BIC) return EMPTY;
    const modal = this._layers.top();
    const grant = (alias: FpsAliasRecord | undefined): Observable<unknown> => {
      // Closed before anything has gone to the bank: the client has thought better of it.
      if (!this._layers.isOpen(modal)) return EMPTY;
      const phone = alias?.Pid?.Id;
      if (!phone) return this.showNotConnected();
      const { Me2Me, DefaultAccount, AccountNumber } = alias.Properties ?? {};
      // The account that requests debit already needs no second word.
      const isUsed = Me2Me && account.Id === (DefaultAccount || AccountNumber);
      const consent$ = isUsed ? of(true) : this._consent.useAccount(model.toDto(phone));
      return consent$.pipe(switchMap(() => this._meToMe.setAliasPermission(phone, true, [BIC])));
    };
    return this._guard.send(
      () =>
        this._meToMe.getAliasList().pipe(
          throwIfEmpty(() => HttpError.create('')),
          switchMap(grant),
        ),
      {
        movesMoney: false,
        unknownAdvice: 'Проверьте список банков в настройках СБП, прежде чем повторить.',
      },
    );
  }

  /** Says that the phone has to be connected first, and leads there. */
  showNotConnected(): Observable<never> {
    openModal(this._modals, FpsSubscribeErrorComponent);
    return EMPTY;
  }

  private _isOnTab(): boolean {
    return this._router.url.split(/[;?#]/)[0] === PAYMENTS_TAB;
  }

  /** The client has not turned to anything else while the bank was answering. */
  private _canGoOn(): boolean {
    const isCovered = !!this._layers.top() && this._modals.InnerComponentInstanse !== this._request;
    return this._isOnTab() && !isCovered;
  }
}
