import { inject, Service } from '@angular/core';
import { catchError, defer, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { compareAmounts, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { accountOf } from '@bank/operations/transfer-form-model-base';
import { ProductListModel } from '@bank/products/model/product-list-model';
import { ProductService } from '@bank/products/product.service';
import { MultiStepPaymentFormModel } from './model/multi-step-payment-form-model';
import { FINAL_STEP, FIRST_STEP } from './model/multi-step-vendor-model';
import { PaymentFormModel } from './model/payment-form-model';
import { CheckReply } from './model/payment-replies';
import { fieldText, setFieldText } from './model/vendor-field-control';
import { VendorModel } from './model/vendor-model';
import { PaymentService } from './payment.service';

const NoOperatorText = 'Не определен оператор сотовой связи по номеру телефона.';

/** Moves a form on to its amount and back: by the vendor's check, or by the steps that the service sends. */
@Service()
export class PaymentCheckService {
  private readonly _payments = inject(PaymentService);
  private readonly _products = inject(ProductService);

  /** Gives the form on step two. After a failure it stands on step one, as it did. */
  check(form: PaymentFormModel, byQr?: boolean): Observable<PaymentFormModel> {
    return defer(() => {
      const vendor = form.OperationModel;
      const isUniversal = vendor?.extraProperty('Common') === 'true';
      // The products come first: a form is changed only when nothing can fail any more.
      return this._sources().pipe(
        switchMap((products) =>
          (vendor && isUniversal
            ? this._checkByOperator(form, vendor)
            : this._payments.checkPaymentVX(form.toVXModel(), undefined, byQr)
          ).pipe(
            map((reply) => {
              takeCheck(form, reply);
              if (!isUniversal) form.CurrentStep = '2';
              offerSources(form, products);
              noteFields(form);
              form.initStepTwo();
              noteDebt(form);
              return form;
            }),
          ),
        ),
      );
    });
  }

  /** The first step of a vendor that sends its form in steps, in a form that takes the place of the given one. */
  startSteps(former: PaymentFormModel, vendor: VendorModel): Observable<MultiStepPaymentFormModel> {
    return this._payments.getInitMultiStepFormConstructor(former.TargetId, vendor).pipe(
      switchMap((steps) => {
        const form = new MultiStepPaymentFormModel(former.TargetId);
        form.GroupId = former.GroupId;
        form.SourceAccount = former.SourceAccount;
        form.initFormConstructorByStep(steps, steps.CurrentStep);
        // Only a scanned code has filled any of the vendor's fields.
        for (const { Name, DefaultValue } of vendor.Fields) {
          if (DefaultValue) setFieldText(form.getGenericControl(Name), DefaultValue);
        }
        return form.checkIfPreFinalStep(steps, steps.CurrentStep) ? this.addAmount(form) : of(form);
      }),
    );
  }

  nextStep(form: MultiStepPaymentFormModel): Observable<MultiStepPaymentFormModel> {
    return forkJoin([this._payments.getNextMultiStepFormConstructor(form), this._sources()]).pipe(
      map(([steps, products]) => {
        const step = steps.CurrentStep;
        form.initMultiStepFormByStep(steps, step);
        form.setupHeaderFields();
        const asksForSum =
          form.checkIfPreFinalStep(steps, step) &&
          !MultiStepPaymentFormModel.isNeedSkipCurrentStep(form);
        // No payment is confirmed without a source, whichever steps were skipped.
        if (step === FINAL_STEP ? !form.Prefilled : asksForSum) addAmount(form, products);
        return form;
      }),
    );
  }

  addAmount(form: MultiStepPaymentFormModel): Observable<MultiStepPaymentFormModel> {
    return this._sources().pipe(map((products) => addAmount(form, products)));
  }

  /** Source and amount stay for as long as the step that brought them is not left behind. */
  backToStep(form: MultiStepPaymentFormModel, step: string): void {
    const steps = form.stepModel;
    const passed = steps.MultiStepFieldsList.slice(
      0,
      steps.MultiStepFieldsList.findIndex(({ Step }) => Step === step) + 1,
    );
    form.Prefilled &&=
      form.CurrentStep === FINAL_STEP ||
      passed.some(({ Step }) => form.checkIfPreFinalStep(steps, Step));
    if (step === FIRST_STEP) form.setupHeaderFields(true);
    form.initMultiStepFormByStep(steps, step);
    form.fillPrefilledFormByStep(step);
  }

  /** A universal vendor stands for whichever operator the typed number belongs to. */
  private _checkByOperator(form: PaymentFormModel, universal: VendorModel): Observable<CheckReply> {
    const formerTarget = form.TargetId;
    const typed = form.getGenericControl('ActualPhone');
    const phone = typed ? fieldText(typed) : '';
    return this._payments.getUniversalVendorInfo(form.toVXModel()).pipe(
      switchMap(({ Id, AddInfo }) => {
        const code = rowsOf(AddInfo).find(({ AddInfoKey }) => AddInfoKey === 'ActualVendor')?.Value;
        if (!code) throw HttpError.create(NoOperatorText);
        return this._payments
          .getVendorData(`Direct||${code}`)
          .pipe(map((operator) => ({ Id, operator, target: `Direct||${code}` })));
      }),
      catchError(() => {
        throw HttpError.create(NoOperatorText);
      }),
      switchMap(({ Id, operator, target }) => {
        form.TargetId = target;
        form.initStepOne(operator, true);
        setFieldText(
          form.GenericControls.find(({ IsRequired }) => IsRequired),
          phone,
        );
        return this._payments.checkPaymentVX(form.toVXModel(), Id);
      }),
      catchError((error: unknown) => {
        form.TargetId = formerTarget;
        form.initStepOne(universal, true);
        throw error;
      }),
    );
  }

  private _sources(): Observable<ProductListModel> {
    return this._products.getListForOperation();
  }
}

/**
 * A template's form returns on step two to what was loaded into it, and that may be a past payment:
 * it has to follow what the client has changed on step one, and what the vendor has told since.
 */
function noteFields(form: PaymentFormModel): void {
  if (!form.DefModel) return;
  form.DefModel.VendorAttributes = form.DefModel.VendorAttributes.map((attribute) => {
    const control = form.getGenericControl(attribute.Name);
    return control ? { ...attribute, Value: fieldText(control) } : attribute;
  });
}

function takeCheck(form: PaymentFormModel, { Id, Data, AddInfo }: CheckReply): void {
  form.VxId = Id;
  form.Initialized = true;
  if (form.IsMultiPayment) {
    form.initMultiPayment(Data);
    for (const { AddInfoKey, Value } of rowsOf(rowsOf(Data).at(0)?.AddInfo)) {
      const control = form.getGenericControl(AddInfoKey);
      if (control && !control.IsRequired) setFieldText(control, Value);
    }
  } else {
    form.addInfo(AddInfo);
  }
}

/** A scanned bill may have been paid since: its sum stays, and the client reads what is owed today. */
function noteDebt({ AmountControl, owed, billed, IsTemplate }: PaymentFormModel): void {
  if (!AmountControl || !owed || !billed || IsTemplate) return;
  const debt = parseAmount(owed);
  if (compareAmounts(debt, parseAmount(billed)) >= 0) return;
  AmountControl.BottomHint =
    debt > 0 ? `Сейчас задолженность ${formatMoneyText(debt, '810')}` : 'Сейчас задолженности нет';
}

function offerSources(form: PaymentFormModel, products: ProductListModel): void {
  // An address names the source by the identifier of its page, and a card stands for its account.
  const named = products.AllProducts.find(({ Id }) => !!Id && Id === form.SourceAccount);
  if (named) form.SourceAccount = accountOf(named);
  form.Prefilled = true;
  form.offerProducts(products);
}

function addAmount(
  form: MultiStepPaymentFormModel,
  products: ProductListModel,
): MultiStepPaymentFormModel {
  offerSources(form, products);
  form.initPreFinalStep();
  // The final step keeps controls that exist; they may have left the form on a way back.
  if (form.CurrentStep === FINAL_STEP) form.initializeFormBase();
  return form;
}
