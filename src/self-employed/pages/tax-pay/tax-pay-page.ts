import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, defaultIfEmpty, EMPTY, map, Observable, of, take, tap, timeout } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { compareAmounts } from '@bank/core/money/kopecks';
import { onBack } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { isNil } from '@bank/core/utils/values';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { PaymentOrderTaxFormModel } from '@bank/payment-orders/model/payment-order-tax-form-model';
import { PaymentOrderTaxFormManagerService } from '@bank/payment-orders/payment-order-tax-form-manager.service';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { AccordeonComponent } from '@bank/ui-kit/accordion/accordeon';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { GIVE_UP_AFTER, Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedPaymentDocumentType } from '../../model/payment-document-model';
import { goingOn, SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { SelfEmployedTaxPayService } from '../../tax-pay.service';
import { SelfEmployedTaxPaySuccessComponent } from './tax-pay-success';
import { SelfEmployedTaxRequisitesComponent } from './tax-requisites';

const { TAX, DEBT, PENALTY } = SelfEmployedPaymentDocumentType;

/** Pays one tax, debt or penalty by a budget payment order, and tells the tax service so. */
@Component({
  imports: [
    AccordeonComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    ProductSumComponent,
    SelectProductControl,
    SelfEmployedTaxRequisitesComponent,
    SettingsPageCss,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './tax-pay-page.html',
  styleUrl: './tax-pay-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedTaxPayPageComponent {
  private readonly _orders = inject(PaymentOrderTaxFormManagerService);
  private readonly _payments = inject(SelfEmployedTaxPayService);
  private readonly _service = inject(SelfEmployedService);
  private readonly _modals = inject(ModalService);
  private readonly _back = inject(GoBackEventService);
  private readonly _section = inject(SectionNavigation);
  private readonly _navigation = inject(NavController);
  private readonly _history = inject(RoutingState);
  private readonly _route = inject(ActivatedRoute);
  private readonly _goOn = goingOn();
  private readonly _untilSessionEnds = untilSessionEnds();

  protected readonly document = this._payments.document;
  protected readonly model = new Load(() => {
    const document = this._withPayment();
    if (!document) return EMPTY;
    return this._orders.initSelfEmployed(document).pipe(
      tap((form) => {
        if (document.statementId) form.SrcControl?.setReadonly(true);
      }),
    );
  });
  protected readonly showDetail = signal(false);
  /** From the tap until the tax service has been told. */
  protected readonly loading = signal(false);

  private readonly _account = computed(() => this.model.value()?.SrcControl?.CurrentValue);
  /** While the balance is unknown, nothing is said of it. */
  protected readonly amountError = computed(() => {
    const balance = this._account()?.Balance;
    return !isNil(balance) && compareAmounts(this.document?.amount ?? 0, balance) > 0;
  });
  protected readonly formValid = computed(() => !!this._account() && !this.amountError());

  constructor() {
    onBack(() => !this.loading());
    if (this.document) this.model.load();
  }

  ionViewWillEnter(): void {
    if (!this.document) this._section.backTo(SectionMain);
  }

  protected cancel(): void {
    this._back.goBack();
  }

  protected sendRequest(): void {
    const form = this.model.value();
    if (!form || !this.formValid() || this.loading() || this.document?.statementId) return;
    // Another page of the same tax may have paid it meanwhile.
    if (this._withPayment()?.statementId) return this.model.loadAnew();
    this.loading.set(true);
    let isPaid = false;
    this._orders.paySelfEmployed(form).subscribe({
      next: (paid) => {
        isPaid = paid.IsConfirm;
        if (isPaid) this._report(paid).subscribe((isReported) => this._succeed(paid, isReported));
      },
      error: (error: unknown) => {
        this._modals.showError(error);
        this._release(form);
      },
      complete: () => isPaid || this._release(form),
    });
  }

  /** The document, marked as paid when another page has paid it meanwhile. */
  private _withPayment() {
    if (this.document) {
      this.document.statementId ||= this._payments.paymentOf(this.document, null);
    }
    return this.document;
  }

  /** The form can be sent again, unless the money may have gone: then the client has to look first. */
  private _release({ OutcomeUnknown }: PaymentOrderTaxFormModel): void {
    if (OutcomeUnknown) return this._goOn(() => this._section.backTo(SectionMain));
    this.loading.set(false);
  }

  /** Tells the tax service which transaction pays the document; answers whether it knows now. */
  private _report({ TransactionId: id = '' }: PaymentOrderTaxFormModel): Observable<boolean> {
    if (!this.document) return of(false);
    const { type, sourceId } = this.document;
    // Whatever becomes of the report, the money has gone.
    this._payments.markPaid(this.document, id || 'paid');
    this.document.statementId = id || 'paid';
    const report: Partial<Record<SelfEmployedPaymentDocumentType, () => Observable<unknown>>> = {
      [TAX]: () => this._service.payTaxCharge(sourceId, id),
      [DEBT]: () => this._service.payDebt(sourceId, id),
      [PENALTY]: () => this._service.payDebt(sourceId, id),
    };
    return (report[type]?.() ?? of(true)).pipe(
      take(1),
      timeout(GIVE_UP_AFTER),
      map(() => true),
      defaultIfEmpty(false),
      catchError(() => of(false)),
      this._untilSessionEnds(),
    );
  }

  private _succeed({ OperationModel }: PaymentOrderTaxFormModel, isReported: boolean): void {
    const container = this._modals.showModal(SelfEmployedTaxPaySuccessComponent);
    if (OperationModel) {
      container?.InnerComponent?.instance.initialize(OperationModel, isReported);
    }
    const isOpen = container?.open() ?? Promise.resolve();
    void isOpen.finally(() => this._goOn(() => this._leave()));
  }

  private _leave(): void {
    this._history.popHistory();
    void this._navigation.navigateRoot(['/cabinet/payment'], {
      queryParams: this._route.snapshot.queryParams,
      replaceUrl: true,
    });
  }
}
