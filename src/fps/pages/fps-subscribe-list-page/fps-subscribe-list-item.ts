/*
 * Shows one shop's binding and lets the client move it to another account or end it. On entry the
 * token from the address is compared with the last one, and a load joins the shop's entry with the
 * client's accounts into a form. Both buttons go through one guarded send, so they share the busy
 * state and the handling of errors. After a change the page stays; after an ending it steps back,
 * or reads again when it is no longer in front.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map, Observable } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { HttpError } from '@bank/core/requests/http-error';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { FastPaymentSystemService } from '../../fast-payment-system.service';
import { FpsSubscriptionService, ShopSubscription } from '../../fps-subscription.service';
import { FpsSubscribeFormModel } from '../../model/fps-subscribe-form-model';
import { refusalText } from '../../model/refusal-text';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';
import { FpsOperationSuccessComponent, SubscriptionChange } from './fps-operation-success';

/**
 * The entry as it was read, with the form built over it. A new load replaces both, so a choice
 * that was not saved is lost with it.
 */
interface Binding {
  item: ShopSubscription;
  form: FpsSubscribeFormModel;
}

/** One shop's leave to debit an account. Its address names the binding; the bank says whose it is. */
@Component({
  selector: 'fps-subscribe-list-item',
  imports: [
    FpsLogoComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SelectProductControl,
    SettingsPageCss,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Настройки привязки счета" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <tv-load
          page
          class="settings-page__body"
          shape="fields"
          failed="Не удалось загрузить привязку счета"
          empty="Привязка счета не найдена"
          [count]="1"
          [of]="binding"
        >
          @if (binding.value(); as binding) {
            <div [attr.inert]="isBusy() ? '' : null">
              <h2 class="settings-page__title">{{ binding.item.RetailerName }}</h2>
              <p class="settings-page__text">{{ binding.item.SubscriptionPurpose }}</p>
            </div>
            <div [attr.inert]="isBusy() ? '' : null">
              <p class="fps-subscribe__caption">С какого счета оплачивать?</p>
              <select-product-control
                size="l"
                [model]="binding.form.getControl('AccId')"
                [form]="binding.form.Form"
              />
            </div>
            <div class="settings-page__footer">
              <tv-ui-button [enabled]="canSave(binding) && !isBusy()" (onClick)="save(binding)"
                >Сохранить</tv-ui-button
              >
              <tv-ui-button type="link" [enabled]="!isBusy()" (onClick)="subscribtionOff(binding)"
                >Отключить привязку счета</tv-ui-button
              >
              <fps-logo />
            </div>
          }
        </tv-load>
      </div>
    </ion-content>
    <loader typeBg="transparent" [loading]="isBusy()" />
  `,
  styleUrl: '../../widgets/fps-subscribe/fps-subscribe.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FpsSubscribeListItemComponent {
  private readonly _service = inject(FpsSubscriptionService);
  private readonly _aliases = inject(FastPaymentSystemService);
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);
  private readonly _history = inject(RoutingState);
  private readonly _route = inject(ActivatedRoute);
  private readonly _guard = orderGuard();
  private readonly _isOnDisplay = onDisplay();
  /** Null until the page has been entered. */
  private _token: string | null | undefined = null;

  /**
   * The template blocks the form and both buttons by this one flag, so neither order can be
   * started from the page while it is set.
   */
  protected readonly isBusy = this._guard.isBusy;
  protected readonly binding = new Load(() => this._read());

  /** The page may have lived on, and be opened for another shop now. */
  ionViewWillEnter(): void {
    const { token } = this._route.snapshot.queryParams;
    // The stored token starts as null, and one missing from the address is undefined, so the first
    // entry loads in either case. Later the same token keeps the form and what is chosen in it,
    // unless the last load failed.
    if (token === this._token && !this.binding.hasFailed) return;
    this._token = token;
    this.binding.loadAnew();
  }

  protected canSave({ form }: Binding): boolean {
    return form.Valid && !!form.account && form.account.Id !== form.defaultAcc;
  }

  protected save({ item, form }: Binding): void {
    const { SubscriptionToken: token = '' } = item;
    const account = form.account?.Number ?? '';
    this._send(
      () => this._service.changeAccount(token, account),
      () => {
        form.defaultAcc = account;
        this._tell(item, 'change');
      },
    );
  }

  protected subscribtionOff({ item }: Binding): void {
    const { SubscriptionToken: token = '' } = item;
    this._send(
      () => this._service.cancel(token),
      () => {
        this._tell(item, 'unsubscribe');
        // The display is checked when the answer comes, not when the button is pressed: a step
        // back made from beneath another page would take the client away from that one.
        if (this._isOnDisplay()) this._history.toBack();
        // Found again later, it must not offer to end what has ended.
        else this.binding.loadAnew();
      },
    );
  }

  /**
   * Takes the order as a function, so that the guard and not the caller decides when the request
   * is made. The callback runs on an emitted value: an order that completes without one reports no
   * success.
   */
  private _send(order: () => Observable<unknown>, done: () => void): void {
    this._guard
      .send(order, {
        movesMoney: false,
        // The list page listens to this subject and reads its list anew, so it does not go on
        // showing the binding as it was before the order.
        stale: () => this._aliases.refreshSubscriptions.next(),
        unknownAdvice: 'Проверьте список привязок счета, прежде чем повторить.',
      })
      .subscribe({
        next: done,
        error: (error: HttpError) => {
          // The message about it covers the page, which then shows what the bank has kept.
          if (error.OutcomeUnknown) this.binding.loadAnew();
          // Independent of the check above: an unknown outcome reloads the binding even when its
          // message has been shown already and none is added here.
          if (!error.IsTold) this._modals.showError(refusalText(error));
        },
      });
  }

  private _tell({ RetailerName }: ShopSubscription, change: SubscriptionChange): void {
    // The array follows the order of the parameters of initialize in that window: the shop, then
    // the change.
    openModal(this._modals, FpsOperationSuccessComponent, [RetailerName, change], AsResult);
  }

  /**
   * Waits for both lists and fails when either of them does, so no form is built before the
   * accounts are known. A null list, or one without the token, gives null instead of a binding.
   */
  private _read(): Observable<Binding | null> {
    return forkJoin([
      this._service.getSubscriptions(),
      this._accounts.getAccountsWithoutCards(),
    ]).pipe(
      map(([list, accounts]) => {
        // The check for an empty token matters: without it, an address that names no token would
        // match an entry that has none, since undefined equals undefined.
        const item = list?.find(
          ({ SubscriptionToken }) => !!SubscriptionToken && SubscriptionToken === this._token,
        );
        return item ? { item, form: FpsSubscribeFormModel.over(accounts, item.Account) } : null;
      }),
    );
  }
}
