/*
 * Asks the client to let a shop debit an account, and sends the answer. Opened as a modal, it gets
 * its data from `initialize`, which also checks at once that the phone is connected. Consent and
 * refusal share one path, `_answer`: it looks up the alias, then sends the reply under the order
 * guard. Consent ends in a result screen or an error, refusal in a return to the shop. Replies may
 * arrive after the component is destroyed, so the handlers test for that before they close modals.
 */
import { Component, computed, DestroyRef, inject, model, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { EMPTY, filter, Observable, switchMap } from 'rxjs';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { Layers } from '@bank/core/navigation/layers';
import { busy } from '@bank/core/reactive/busy';
import { orElse } from '@bank/core/reactive/or-else';
import { HttpError } from '@bank/core/requests/http-error';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { MerchantCodeService, MerchantReply } from '@bank/payments/engine/merchant-code.service';
import { QrCodeInfo } from '@bank/payments/engine/model/payment-replies';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { OperationResultStatus } from '@bank/ui-kit/result/operation-result-status';
import { FastPaymentSystemService } from '../../fast-payment-system.service';
import { FpsSubscribeFormModel } from '../../model/fps-subscribe-form-model';
import { refusalText } from '../../model/refusal-text';
import { shopAddress } from '../../model/shop-address';
import { FpsLogoComponent } from '../fps-logo/fps-logo';
import { FpsSubscribeErrorComponent } from '../fps-subscribe-error/fps-subscribe-error';
import { FpsSubscribeResultComponent } from '../fps-subscribe-result/fps-subscribe-result';

/** The `remoteCode` of a binding that exists already. */
const BOUND_ALREADY = '39';

/** A shop asks for leave to debit an account by itself. In a modal of its own, or after a payment to that shop. */
@Component({
  selector: 'fps-subscribe',
  imports: [
    CheckboxControl,
    FpsLogoComponent,
    LoaderComponent,
    SelectProductControl,
    UiButtonComponent,
  ],
  templateUrl: './fps-subscribe.html',
  styleUrl: './fps-subscribe.scss',
  host: { class: 'fps-subscribe' },
  encapsulation: ViewEncapsulation.None,
})
export class FpsSubscribeComponent extends ModalComponentBase<void> {
  /**
   * Written by `initialize` in a modal, or bound by a parent when the component is part of a page.
   */
  readonly model = model<QrCodeInfo | null>();
  readonly formModel = model<FpsSubscribeFormModel | null>();
  /** It is part of the result of a payment, which names the shop. */
  readonly subscribtion = model(false);

  private readonly _merchants = inject(MerchantCodeService);
  private readonly _links = inject(OpenLinkService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _aliases = inject(FastPaymentSystemService);
  private readonly _layers = inject(Layers);
  private readonly _guard = orderGuard();
  private readonly _isChecking = busy();
  private readonly _destroyed = inject(DestroyRef);

  /**
   * Busy during either the opening check or an order, since both need the alias.
   */
  protected readonly loading = computed(() => this._guard.isBusy() || this._isChecking());

  override initialize(info: QrCodeInfo, form: FpsSubscribeFormModel): void {
    this.model.set(info);
    this.formModel.set(form);
    this.subscribtion.set(false);
    this.checkAlias();
  }

  /**
   * Includes `loading`, so an answer cannot be given while the check or another order is running.
   */
  protected canSubscribe(form: FpsSubscribeFormModel): boolean {
    return form.Valid && form.isAgreeRules && !this.loading();
  }

  /** Tells at once when the phone is not connected. A check without an answer leaves that to the order. */
  protected checkAlias(): void {
    // A failed check becomes null and stays silent, as does an alias with a `Pid.Id`. An answer
    // without that id, undefined included, opens the notice. Once the component is destroyed a
    // late answer is dropped, so no notice appears over another screen.
    this._merchants
      .getAliasListOnlyC2B()
      .pipe(orElse(null), this._isChecking.during(), takeUntilDestroyed(this._destroyed))
      .subscribe((alias) => alias === null || alias?.Pid?.Id || this._tellNotConnected());
  }

  /**
   * Tests the form again instead of relying on the button's state; without an account number
   * nothing is sent.
   */
  protected toSubscribe(): void {
    const form = this.formModel();
    const account = form?.account?.Number;
    if (!form || !account || !this.canSubscribe(form)) return;
    this._answer(account, () => this._tellNotConnected()).subscribe({
      next: () => this._showResult(OperationResultStatus.Success),
      error: (error: HttpError) => {
        // A binding that exists already gets the result screen with its own text, while other
        // errors go to `_fail`.
        if (error.ErrorCode !== BOUND_ALREADY) return this._fail(error);
        this._showResult(OperationResultStatus.Error, 'Привязка счета уже существует');
      },
    });
  }

  /** "Пока нет": the shop learns of it, and the client goes back there. */
  protected toBack(): void {
    // Read before the request goes out, so the client returns to the shop that was refused even if
    // the model changes meanwhile.
    const shop = shopAddress(this.model()?.redirectURL);
    // A null account is what makes this a refusal. Here a missing alias is reported as an error,
    // not with the notice about connecting.
    this._answer(null, () => this._fail(HttpError.create(''))).subscribe({
      next: () => {
        // With the question already gone, closing everything would hit modals that came after it,
        // and the client is not sent to the shop either.
        if (this._destroyed.destroyed) return;
        void this._modals.closeAll();
        this._links.checkLinkAndOpen(shop);
      },
      error: (error: HttpError) => this._fail(error),
    });
  }

  /**
   * Sends the reply for an account, or for null when the client refuses. `withoutAlias` decides
   * what the client is told when no phone is connected.
   */
  private _answer(account: string | null, withoutAlias: () => void): Observable<MerchantReply> {
    const tran_id = String(this.model()?.tranId);
    // Must be read now, not inside `order`: by the time the alias arrives another layer could be
    // on top, and the check below would ask about the wrong one.
    const modal = this._layers.top();
    const order = (): Observable<MerchantReply> =>
      this._merchants.getAliasListOnlyC2B().pipe(
        // Closed before the answer has gone: the client has thought better of it.
        filter(() => this._layers.isOpen(modal)),
        switchMap((alias) => {
          const phone = alias?.Pid?.Id;
          if (phone) {
            // The phone is sent with two zeros before it: 70000000000 becomes 0070000000000.
            const answer = { alias: `00${phone}`, action: '1', account, tran_id } as const;
            return this._merchants.SetAliasSubscription(answer);
          }
          // EMPTY completes without a value, so the caller's `next` does not take a missing alias
          // for a reply that was sent.
          withoutAlias();
          return EMPTY;
        }),
      );
    return this._guard.send(order, {
      movesMoney: false,
      stale: () => this._aliases.refreshSubscriptions.next(),
      unknownAdvice: 'Проверьте привязки счета в настройках СБП, прежде чем повторить.',
    });
  }

  private _showResult(status: OperationResultStatus, errorText?: string): void {
    const { brandName, legalName, subscriptionPurpose, redirectURL } = this.model() ?? {};
    // An empty brand name falls back to the legal name too, which `??` would not do.
    const shop = brandName || legalName;
    openModal(
      this._modals,
      FpsSubscribeResultComponent,
      [shop, subscriptionPurpose, redirectURL, status, errorText],
      // It takes the place of its question, and of nothing else.
      this._destroyed.destroyed ? AsResult : {},
    );
  }

  /**
   * An error already told to the client ends here, before anything is closed or shown.
   */
  private _fail(error: HttpError): void {
    if (error.IsTold) return;
    // Closed by the client, it has made room for something else, such as the code of another order.
    if (!this._destroyed.destroyed) void this._modals.closeAll();
    this._modals.showError(refusalText(error));
  }

  /**
   * Moves to the main page after the notice has opened; if `openModal` returns nothing, the client
   * stays where they are.
   */
  private _tellNotConnected(): void {
    const notice = openModal(this._modals, FpsSubscribeErrorComponent);
    void notice?.opened.then(() => this._router.navigateByUrl('/cabinet/main'));
  }
}
