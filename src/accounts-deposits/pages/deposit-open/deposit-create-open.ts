import { Component, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { filter, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { readAmount } from '@bank/core/money/kopecks';
import { onBack } from '@bank/core/navigation/back-hooks';
import { onDisplay } from '@bank/core/navigation/on-display';
import { onEntry } from '@bank/core/navigation/on-entry';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { HttpError } from '@bank/core/requests/http-error';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { remindOfResult } from '@bank/operations/reminders';
import { ProductCache } from '@bank/products/product-cache';
import { ProductCreateOpenCss } from '@bank/products/widgets/shared-css/product-create-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { GetCountFormsPipe } from '@bank/ui-kit/pipes/get-count-forms.pipe';
import { DepositService } from '../../deposit.service';
import { DepositOffersService } from '../../deposit-offers.service';
import { DepositOpenFormModel, DepositOrder } from '../../model/deposit-open-form-model';
import { DepositFile } from '../../model/deposit-records';
import { DepositMinimumComponent } from '../deposit-catalogue/deposit-minimum';
import { DepositCreateSuccessComponent } from '../deposit-success/deposit-create-success';
import { DepositForecastComponent } from './deposit-forecast';

/** Opens a deposit in two steps under one address: account and amount, then contract and agreement. */
@Component({
  selector: 'deposit-create-open',
  imports: [
    AmountControl,
    CheckboxControl,
    DepositForecastComponent,
    DepositMinimumComponent,
    EmptyStateComponent,
    GetCountFormsPipe,
    IonContent,
    LoadComponent,
    LoaderComponent,
    LoadFailureComponent,
    NewHeaderComponent,
    ProductCreateOpenCss,
    ProductSumComponent,
    RouterLink,
    SelectProductControl,
    SpinnerComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './deposit-create-open.html',
  styleUrl: './deposit-create-open.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DepositCreateOpenComponent {
  private readonly _offers = inject(DepositOffersService);
  private readonly _deposits = inject(DepositService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _events = inject(GlobalEventService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _navigation = inject(NavController);
  private readonly _guard = orderGuard();
  private readonly _isOnDisplay = onDisplay();
  private readonly _onPhone =
    inject(PlatformMobileService).isMobile() || inject(Platform).is('mobileweb');
  private readonly _content = viewChild.required(IonContent);
  private readonly _forecast = viewChild(DepositForecastComponent);
  /** Chosen in the catalogue. */
  private _amount: number | null = null;

  protected readonly loading = this._guard.isBusy;
  protected readonly load = new Load(() => this._readForm());
  /** Set on the second step, and only there. */
  protected readonly order = signal<DepositOrder | null>(null);
  protected readonly contract = new Load(() => this._readContract());

  constructor() {
    onBack(() => this._mayLeave());
    inject(ProductCache)
      .balancesRenewed$.pipe(takeUntilDestroyed())
      .subscribe(() => this._renewMoney());
    // The page may have lived on beside the stack, and be opened with another amount now, or with the
    // same one after the client had changed it here: the catalogue's state tells of that.
    onEntry((_, { snapshot }) => {
      const amount = readAmount(snapshot.queryParamMap.get('amount'));
      // Its own steps change the query, too.
      if (this.load.hasEnded && !amount) return;
      this._amount = amount;
      this.order.set(null);
      this.load.loadAnew();
    });
  }

  /** The client may have opened her first account meanwhile. */
  ionViewWillEnter(): void {
    if (this.load.value()?.srcAccount.length === 0) this.load.loadAnew();
    else this._renewMoney();
  }

  next(): void {
    const form = this.load.value();
    if (!form?.order || this.order()) return;
    form.depositModel.split(form.order.amountVal);
    // The agreement was given to the former contract. Kept, it would let a double tap open the deposit.
    form.setFormValue('AgreeRules', false);
    this._showStep(form.order);
    this._renewMoney();
  }

  toOffer(): void {
    const { BASE64, FILENAME } = this.contract.value() ?? {};
    if (BASE64 && FILENAME) this._pdf.showPdfBase64(BASE64, FILENAME);
  }

  openDeposit(): void {
    const [form, order] = [this.load.value(), this.order()];
    if (!form?.isAgreeRules || !order) return;
    const { Id, Currency } = form.depositModel;
    this._guard
      .send(() => this._deposits.createDeposit(Id, order.amountVal, order.account.Number, '1'), {
        stale: () => this._events.triggerEvent({ type: GlobalEventType.RefreshCreditAndDeposit }),
      })
      .subscribe({
        next: (created) => {
          this._deposits.setDepositCreated({ ...created, Currency });
          const modal = openModal(this._modals, DepositCreateSuccessComponent, undefined, AsResult);
          if (modal) remindOfResult(modal, 'Вклад успешно открыт');
          this._leave(form, '/cabinet/main/deposit-create-list');
        },
        error: (error: HttpError) => {
          this._modals.showError(error);
          this._leave(
            form,
            error.OutcomeUnknown ? '/cabinet/main' : '/cabinet/main/deposit-create-list',
          );
        },
      });
  }

  private _readForm(): Observable<DepositOpenFormModel | undefined> {
    const start = { onPhone: this._onPhone, amount: this._amount };
    return this._offers.getOffer(this._route.snapshot.paramMap.get('id')).pipe(
      switchMap((product) =>
        product
          ? forkJoin([
              this._offers.withClientMoney(product),
              this._offers.getSourceAccounts(product),
            ])
          : of([]),
      ),
      map(([product, accounts]) => product && new DepositOpenFormModel(product, accounts, start)),
    );
  }

  /** Money may have come or gone, of which only what is new earns more. */
  private _renewMoney(): void {
    const form = this.load.value();
    if (!form?.depositModel.hasOldMoney()) return;
    this._offers.withClientMoney(form.depositModel).subscribe({
      next: () => this.loading() || this._splitAnew(form),
      // The former parts stay.
      error: () => undefined,
    });
  }

  private _splitAnew(form: DepositOpenFormModel): void {
    const [deposit, order] = [form.depositModel, this.order()];
    if (!order) {
      this._forecast()?.income.loadAnew();
      return;
    }
    const agreed = deposit.NewMoney;
    deposit.split(order.amountVal);
    if (deposit.NewMoney === agreed) return;
    form.setFormValue('AgreeRules', false);
    this.contract.loadAnew();
  }

  private _readContract(): Observable<DepositFile | undefined> {
    const [form, order] = [this.load.value(), this.order()];
    if (!form || !order) return of(undefined);
    return this._deposits
      .doGetDepositFile(form.depositModel.Id, order.amountVal, order.account.Number)
      .pipe(filter((file) => !!file?.BASE64 && !!file.FILENAME));
  }

  /** Both steps are one entry of the history, and a contract belongs to one order alone. */
  private _showStep(order: DepositOrder | null): void {
    this.order.set(order);
    this.contract.loadAnew();
    void this._content().scrollToTop();
    void this._router.navigate([], {
      relativeTo: this._route,
      queryParams: order ? { next: 'agreement' } : {},
      replaceUrl: true,
    });
  }

  private _mayLeave(): boolean {
    if (this.loading()) return false;
    if (!this.order()) return true;
    this._showStep(null);
    return false;
  }

  /**
   * Whatever became of the order, no filled form stays to send it again. A client who has gone
   * elsewhere meanwhile stays there.
   */
  private _leave(form: DepositOpenFormModel, address: string): void {
    this.order.set(null);
    form.reset();
    if (this._isOnDisplay()) void this._navigation.navigateBack(address, { replaceUrl: true });
  }
}
