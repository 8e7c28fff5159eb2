import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map, Observable, of, switchMap } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsQuestion, AsResult, openModal } from '@bank/core/modal/open-modal';
import { onBack } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { reasonOf } from '@bank/core/requests/reason-of';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { remindOfResult } from '@bank/operations/reminders';
import { findById } from '@bank/products/model/same-id';
import { ProductService } from '@bank/products/product.service';
import { ProductCreateOpenCss } from '@bank/products/widgets/shared-css/product-create-css';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { AccountService } from '../../account.service';
import { DepositService } from '../../deposit.service';
import { DepositCloseAccountFormModel } from '../../model/deposit-close-account-form-model';
import { DepositModel } from '../../model/deposit-model';
import { DepositPayout, DepositPayoutAccountModel } from '../../model/deposit-payout-account-model';
import { DepositCloseDetailModalComponent } from './deposit-close-detail-modal';
import { DepositCloseSuccessComponent } from './deposit-close-success';

interface Closing {
  deposit: DepositModel;
  payout: DepositPayout;
  formModel: DepositCloseAccountFormModel;
}

const PayoutText = 'Деньги станут доступны на выбранном счете в течение 24 часов.';

/** Closes a deposit into an account of the client's choice. */
@Component({
  selector: 'tv-deposit-close',
  imports: [
    AlertComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    ProductCreateOpenCss,
    SelectProductControl,
    UiButtonComponent,
  ],
  templateUrl: './deposit-close.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositCloseComponent {
  private readonly _accounts = inject(AccountService);
  private readonly _deposits = inject(DepositService);
  private readonly _products = inject(ProductService);
  private readonly _modals = inject(ModalService);
  private readonly _back = inject(GoBackEventService);
  private readonly _navigation = inject(NavController);
  private readonly _route = inject(ActivatedRoute);
  private readonly _guard = orderGuard();
  private readonly _isOnDisplay = onDisplay();
  /** Where the client last wanted the money to go: a refusal or a failed load has emptied the form. */
  private _chosen?: DepositPayoutAccountModel;

  protected readonly loading = this._guard.isBusy;
  protected readonly reasonOf = reasonOf;
  protected readonly load = new Load(() =>
    this._deposits.getDeposits().pipe(
      map((deposits) => findById(deposits, this._route.snapshot.paramMap.get('id'))),
      switchMap((deposit) => (deposit ? this._askPayout(deposit) : of(undefined))),
    ),
  );

  constructor() {
    // Behind it lies the page of a deposit that may be closed already.
    onBack(() => !this.loading());
  }

  /** Money may have come or gone since the client was here, and the question names what is paid. */
  ionViewWillEnter(): void {
    if (this.loading()) return;
    this._chosen = this.load.value()?.formModel.account ?? this._chosen;
    this.load.load();
  }

  closeDeposit(): void {
    const closing = this.load.value();
    if (!closing?.formModel.account || this.loading()) return;
    const { DepositSum, PrcSum } = closing.payout;
    askInModal(
      this._modals,
      DepositCloseDetailModalComponent,
      [DepositSum, PrcSum, 'Закрыть вклад'],
      AsQuestion,
    ).subscribe(() => this._submit(closing));
  }

  /** The bank is asked by the deposit's full number, and ordered by its short one. */
  private _askPayout(deposit: DepositModel): Observable<Closing> {
    return this._accounts.getAccListForDeposit(deposit.Number).pipe(
      switchMap((payout) => {
        if (payout && 'Accounts' in payout && payout.Accounts.length) {
          return of({
            deposit,
            payout,
            formModel: new DepositCloseAccountFormModel(
              payout.Accounts,
              this.load.value()?.formModel.account ?? this._chosen,
            ),
          });
        }
        if (payout && 'ErrorText' in payout && payout.ErrorText) {
          // For a client who has gone elsewhere meanwhile it is a failure like any other.
          if (!this._isOnDisplay()) throw HttpError.create(payout.ErrorText);
          this._back.leave();
          this._modals.showError(payout.ErrorText);
        }
        return EMPTY;
      }),
    );
  }

  private _submit({ deposit, formModel }: Closing): void {
    const { account } = formModel;
    if (!account) return;
    this._chosen = account;
    this._guard
      .send(() => this._deposits.closeDeposit(account.Number, deposit.AccountNo), {
        // The money may take a day: until then the history of operations shows nothing.
        unknownAdvice:
          'Проверьте, есть ли вклад в разделе «Мои кредиты и вклады», прежде чем повторить.',
      })
      .subscribe({
        next: () => {
          this._products.refreshProducts().subscribe({ error: () => undefined });
          formModel.reset();
          this._toSuccess();
        },
        error: (error: HttpError) => {
          formModel.reset();
          this._modals.showError(error);
          if (error.OutcomeUnknown) this._toMainPage();
        },
      });
  }

  private _toSuccess(): void {
    const result = openModal(this._modals, DepositCloseSuccessComponent, undefined, AsResult);
    if (result) remindOfResult(result, 'Вклад успешно закрыт', PayoutText);
    this._toMainPage();
  }

  /**
   * This page and the deposit's own leave the stack. A client who has gone elsewhere meanwhile
   * stays there, and finds here what has become of the deposit.
   */
  private _toMainPage(): void {
    if (!this._isOnDisplay()) return this.load.loadAnew();
    void this._navigation.navigateBack('/cabinet/main', { replaceUrl: true });
  }
}
