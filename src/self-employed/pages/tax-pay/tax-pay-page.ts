import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { EMPTY, forkJoin, map, Observable, of } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { compareAmounts } from '@bank/core/money/kopecks';
import { onBack } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { goingOn } from '@bank/core/navigation/going-on';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { isNil } from '@bank/core/utils/values';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { remindOfResult } from '@bank/operations/reminders';
import { PaymentOrderTaxFormModel } from '@bank/payment-orders/model/payment-order-tax-form-model';
import { PaymentOrderTaxFormManagerService } from '@bank/payment-orders/payment-order-tax-form-manager.service';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { AccordeonComponent } from '@bank/ui-kit/accordion/accordeon';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedPaymentDocumentModel } from '../../model/payment-document-model';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedTaxPayService } from '../../tax-pay.service';
import { NOT_REPORTED, SelfEmployedTaxPaySuccessComponent } from './tax-pay-success';
import { SelfEmployedTaxRequisitesComponent } from './tax-requisites';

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
  private readonly _modals = inject(ModalService);
  private readonly _back = inject(GoBackEventService);
  private readonly _section = inject(SectionNavigation);
  private readonly _history = inject(RoutingState);
  private readonly _route = inject(ActivatedRoute);
  private readonly _goOn = goingOn();

  /** All documents are paid on this page: the client may come back to it with another one. */
  protected readonly document = signal(this._payments.document);
  protected readonly model = new Load(() => {
    const document = this.document();
    if (!document) return EMPTY;
    return forkJoin([this._orders.initSelfEmployed(document), this._findPayment(document)]).pipe(
      map(([form, payment]) => {
        document.statementId = payment;
        if (payment) form.SrcControl?.setReadonly(true);
        return form;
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
    return !isNil(balance) && compareAmounts(this.document()?.amount ?? 0, balance) > 0;
  });
  /** The last tax may still be on its way, though its page has been left: a second one would not be sent. */
  protected readonly formValid = computed(
    () => !!this._account() && !this.amountError() && !this._orders.isSending(),
  );

  constructor() {
    onBack(() => !this.loading());
    if (this.document()) this.model.load();
  }

  ionViewWillEnter(): void {
    const { document } = this._payments;
    if (!document) return this._section.backTo(SectionMain);
    if (document === this.document()) return this._renewBalances();
    this.document.set(document);
    this.showDetail.set(false);
    this.loading.set(false);
    this.model.loadAnew();
  }

  protected cancel(): void {
    this._back.goBack();
  }

  protected sendRequest(): void {
    const [form, document] = [this.model.value(), this.document()];
    if (!form || !document || !this.formValid() || this.loading() || document.statementId) return;
    this.loading.set(true);
    let isPaid = false;
    // Another page of the same tax, or another device, may have paid it meanwhile.
    this._orders.paySelfEmployed(form, this._findPayment(document)).subscribe({
      next: (paid) => {
        isPaid = paid.IsConfirm;
        if (isPaid) this._report(document, paid);
      },
      error: (error: unknown) => {
        this._modals.showError(error);
        this._release(document, form);
      },
      complete: () => isPaid || this._release(document, form),
    });
  }

  /** Money may have come or gone since the client was here: a new list has its balances asked for. */
  private _renewBalances(): void {
    const source = this.model.value()?.SrcControl;
    source?.refreshListItems([...source.ListItems]);
  }

  private _findPayment(document: SelfEmployedPaymentDocumentModel): Observable<string | undefined> {
    const known = document.statementId || this._payments.paymentOf(document, null);
    return known ? of(known) : this._payments.findPayment(document);
  }

  /** The form can be sent again, unless the money may have gone: then the client has to look first. */
  private _release(
    document: SelfEmployedPaymentDocumentModel,
    { OutcomeUnknown }: PaymentOrderTaxFormModel,
  ): void {
    if (OutcomeUnknown) return this._goOnFrom(document, () => this._section.backTo(SectionMain));
    if (this.document() !== document) return;
    this.loading.set(false);
    if (this._payments.paymentOf(document, null)) this.model.loadAnew();
  }

  private _report(
    document: SelfEmployedPaymentDocumentModel,
    paid: PaymentOrderTaxFormModel,
  ): void {
    // Whatever becomes of the report, the money has gone.
    const id = paid.TransactionId || 'paid';
    this._payments.markPaid(document, id);
    document.statementId = id;
    this._payments
      .report(document, paid.TransactionId ?? '')
      .subscribe((isReported) => this._succeed(document, paid, isReported));
  }

  private _succeed(
    document: SelfEmployedPaymentDocumentModel,
    { OperationModel }: PaymentOrderTaxFormModel,
    isReported: boolean,
  ): void {
    const result = openModal(this._modals, SelfEmployedTaxPaySuccessComponent, undefined, AsResult);
    if (result && OperationModel) {
      result.content.initialize(OperationModel, isReported);
      remindOfResult(result, 'Операция прошла успешно', isReported ? undefined : NOT_REPORTED);
    }
    void (result?.opened ?? Promise.resolve()).finally(() =>
      this._goOnFrom(document, () => this._leave()),
    );
  }

  /** A client who has opened another document here meanwhile stays with it. */
  private _goOnFrom(document: SelfEmployedPaymentDocumentModel, goOn: () => void): void {
    this._goOn(() => {
      if (this.document() === document) goOn();
    });
  }

  private _leave(): void {
    const { queryParams } = this._route.snapshot;
    this._history.replaceBy(['/cabinet/payment'], { way: 'Root', queryParams });
  }
}
