import { ValidatorFn } from '@angular/forms';
import { Observable, of, Subject, Subscription, switchMap, take, takeUntil, timer } from 'rxjs';
import { ProductGroup } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { observed } from '@bank/forms/model/observed-control';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { checkValidInn } from '@bank/forms/validation/tax-and-account-numbers';
import { OperationQueryParams } from '@bank/operations/navigate.service';
import { SourceProduct } from '@bank/operations/transfer-form-model-base';
import { TransferType } from '@bank/operations/transfer-type';
import { PaymentHeaderModel } from '@bank/payments/engine/model/payment-header-model';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { accountKeyValidator } from './account-key-validator';
import { enterValue, toldText } from './field-control';
import { OrderFields, recipientFields } from './order-fields';
import { isToBudget, savedValue, writeRequisites } from './order-requisites';
import {
  FieldValue,
  PaymentDirection,
  PaymentOrderFieldsModel,
} from './payment-order-fields-model';
import { PaymentOrderFormBase } from './payment-order-form-base';
import { BankRecord, CodeRecord } from './payment-order-records';
import { vatItem } from './vat';
import { zeroUinValidator } from './zero-uin-validator';

const QUIET_TIME = 200;
const LEAST_AMOUNT = 10;

/**
 * A payment by bank details. The bank decides the fields: when what it decides by is filled in, the
 * form asks for a new set and takes over the controls that both sets have.
 */
export class PaymentOrderNewFormModel extends PaymentOrderFormBase {
  @tracked accessor paymentDirection = '';
  @tracked accessor paymentHeader = '';
  /** A field of the opener's own, drawn first. */
  DescriptionControl: ControlModel | undefined;
  @tracked accessor headerModel: PaymentHeaderModel | undefined;
  /** The text of the code that the payment was scanned from; it goes along with every question. */
  qrText: string | undefined;
  /** The client's own, from the bank's records. */
  clientInn: string | undefined;
  /** A payment to a company without a fee. */
  isZeroFeeULPayment = false;

  bankList: BankRecord[] = [];
  kbkList: CodeRecord[] = [];
  ndsTypes: SelectItemModel<string>[] = [];

  /** The bank of the BIK in the field. */
  @tracked accessor bik = '';
  @tracked accessor bankName = '';
  @tracked accessor bankCorrAccNumber = '';
  /** It is an office of the treasury. */
  @tracked accessor type = false;
  /** The BIK doesn't settle the bank's name and account: the client enters them. */
  @tracked accessor isDNHaveCorrAcc = false;
  /** A BIK that no bank has. */
  unknownBik: string | undefined;

  /** The purpose that the form has suggested last. */
  usualPurpose = '';
  /** The client has been asked whether the money goes to an account of their own. */
  isOwnAccountOffered = false;

  /** The set of fields that goes with what has been entered: here, asked for, or it has not come. */
  @tracked accessor fieldSet: 'here' | 'asked' | 'missing' = 'here';
  /** The form wants a new set of fields. */
  readonly allRightSubscriber = new Subject<void>();
  /** The bank has answered, or will not. */
  readonly answered$ = new Subject<void>();
  /** The form has been left. */
  readonly destroy$ = new Subject<void>();
  /** The form says something else than the template or the order that it was filled from. */
  @tracked accessor differentFromTemplate = false;

  private readonly _fields = new OrderFields((id) => this._ownCheck(id));
  /** The money still goes where that of the template or the past order went. */
  private _isRecipientSaved = false;
  private _wasComplete = false;
  private _changes?: Subscription;

  /** An amount in a template is not bounded by the balance. */
  constructor(private readonly _isTemplate = false) {
    super(TransferType.PaymentOrderNew);
    this.destroy$.subscribe(() => this._changes?.unsubscribe());
  }

  /** Nothing can be paid until the bank has answered. */
  get loading(): boolean {
    return this.fieldSet === 'asked';
  }

  get isFieldSetMissing(): boolean {
    return this.fieldSet !== 'here';
  }

  /** The bank has named no direction for the account that stands in the form: the next set may be another one. */
  get isRebuilding(): boolean {
    return !this._hasDirection || this._fields.isAccountNew;
  }

  get isBudget(): boolean {
    return isToBudget(this.paymentDirection);
  }

  get isValid(): boolean {
    return this.Valid;
  }

  /** A template may hold more than the account. */
  get isEnoughValidToSave(): boolean {
    return this._isComplete([]) && (this.AmountControl?.CurrentValue ?? 0) >= LEAST_AMOUNT;
  }

  /** Whatever the bank decides by, wants to know or requires is filled in. */
  get isFilledForm(): boolean {
    return this._fields.areFilled();
  }

  get uinVal(): string {
    return this._text('Uin');
  }

  /** Whether the form stands as the bank has answered it: only then may it be sent. */
  get isSettled(): boolean {
    return this.fieldSet === 'here' && !this.isRebuilding && !this._fields.hasTellingNews;
  }

  /** The bank only looks at what has been entered, and a payment waits for that. */
  get isBeingChecked(): boolean {
    return this.loading && !this.isRebuilding;
  }

  /** A company or an authority, whose name and KPP come with its INN. A person's name is a field. */
  get knownRecipient(): { name: string; kpp: string } | null {
    const [name, kpp] = [this._text('Addressee'), this._text('Kpp')];
    const isPerson = this.paymentDirection === (PaymentDirection.Individual as string);
    return isPerson || !(name || kpp) ? null : { name, kpp };
  }

  /** Nobody can pay the recipient as they stand, or change them in a saved template. */
  get isRecipientWrong(): boolean {
    return this._fields.recipientDetails.some(
      ({ CurrentValue, errors }) => !!CurrentValue && !!errors,
    );
  }

  get bikDadata(): ControlModel[] {
    return this._block('Bik');
  }

  get bankInfoControl(): ControlModel[] {
    return this._block('BankName', 'CorrAccNumber');
  }

  get beneficiaryAccNumberControl(): ControlModel[] {
    return this._block('BeneficiaryAccNumber');
  }

  get uinAndKbkControl(): ControlModel[] {
    return this._block('Uin', 'Kbk');
  }

  get innRecipientrControl(): ControlModel[] {
    return this._block('InnRecipient');
  }

  get paymentDetailsBlock(): ControlModel[] {
    return this._block('SrcProduct', 'Amount');
  }

  /** Whatever has no place of its own. */
  get paymentReceiverBlock(): ControlModel[] {
    const elsewhere = [
      ...['Bik', 'BankName', 'CorrAccNumber', 'BeneficiaryAccNumber', 'Uin', 'Kbk'],
      ...['InnRecipient', 'SrcProduct', 'Amount', 'Description'],
      ...this._undrawn,
    ];
    return this.Controls.filter(({ Enabled, Name }) => Enabled && !elsewhere.includes(Name));
  }

  /** An emptied deposit pays nothing; one whose balance is not known yet may. */
  override setSrcProducts(products: readonly SourceProduct[]): void {
    const isEmpty = ({ ProductGroupType, AvailableBalance }: SourceProduct): boolean =>
      ProductGroupType === ProductGroup.deposit && AvailableBalance === 0;
    super.setSrcProducts(products.filter((product) => !isEmpty(product)));
  }

  override getControls(): ControlModel[] {
    const { controls } = this._fields;
    return this.DescriptionControl ? [this.DescriptionControl, ...controls] : controls;
  }

  /** Builds the form from one answer of the bank, and delivers the controls that are new. */
  override initialize(
    answer?: PaymentOrderFieldsModel,
    touchAll = false,
    preselectPrimary = true,
  ): ControlModel[] {
    if (!answer) return [];
    this.paymentDirection = answer.paymentDirection;
    this.paymentHeader = answer.paymentHeader;
    this.isZeroFeeULPayment = answer.free;

    const answered = answer.paymentAttributesOut.map((one) =>
      one.id === 'SrcProduct' && !this.SrcProducts.length
        ? { ...one, hint: 'Нет счетов для списания' }
        : one,
    );
    const built = this._fields.take(answered, {
      sources: this.SrcProducts,
      primary: this.findPrimaryAccount(this.SrcProducts),
      choosesPrimary: preselectPrimary,
    });
    this._show();
    if (this.DefModel) this._fillEmpty(this.DefModel, built, true);
    if (touchAll) this.markAsTouched();
    this._wasComplete = false;
    // What the bank itself has filled in may call for the next set.
    timer(QUIET_TIME)
      .pipe(takeUntil(this.destroy$))
      .subscribe(() => this.setFormValues());
    return built;
  }

  /** Asks for a new set of fields when what the bank decides by has changed, or the form has just become complete. */
  setFormValues(onlyAmountOrSource = false): void {
    this._fields.checkRefused();
    if (this._hasDirection && this._fields.isRecipientNew) this._forgetRecipient();
    const isComplete = this._isComplete();
    const hasBecomeComplete = isComplete && !this._wasComplete;
    this._wasComplete = isComplete;
    // Neither decides the fields, but the source may be the last thing that the form waits for.
    if (onlyAmountOrSource && !hasBecomeComplete) return;
    if (this.loading || !isComplete || !this._fields.isFilled('direction')) return;
    if (this._fields.isAccountNew || this._fields.hasNews(hasBecomeComplete)) this.askForFields();
  }

  /** Delivers once the bank knows whatever it had still to be told: nothing may change under a payment. */
  settle(): Observable<unknown> {
    this.setFormValues();
    if (!this.loading) return of(null);
    return this.answered$.pipe(
      take(1),
      switchMap(() => (this.isFieldSetMissing ? of(null) : this.settle())),
    );
  }

  /** What the bank is to be asked with now. */
  takeQuestion(): FieldValue[] {
    return this._fields.ask();
  }

  /** Also for another try. */
  askForFields(): void {
    this.fieldSet = 'asked';
    this.allRightSubscriber.next();
  }

  /**
   * When `srcId` names what can't pay here, such as a dollar account, the source stays open: no
   * other one may pass for it.
   */
  override setQueryParams({ amount, srcId }: OperationQueryParams = {}): void {
    super.setQueryParams({ amount, srcId });
    const isSource = this.SrcProducts.some(({ Id }) => Id === srcId);
    if (srcId && !isSource && !this.DefModel) this.SrcControl?.resetValue();
  }

  override updateModel(request: PaymentOrderRequestModel): void {
    super.updateModel(request);
    writeRequisites(request, {
      read: (name) => this._text(name),
      direction: this.paymentDirection,
      amount: this.AmountControl?.CurrentValue ?? 0,
      isOwn: !!this.getFormValue('Me2Me'),
      isFree: this.isZeroFeeULPayment,
      clientInn: this.clientInn,
    });
    request.Comment = request.Description = this.getFormValue('Description');
  }

  /** The controls of a template's page: without the recipient's details, which stand above, and those that a switch draws. */
  getNonRecipientControls(): ControlModel[] {
    const inner = this.Controls.flatMap((control) =>
      control instanceof ToggleControlModel ? control.InnerControlNames : [],
    );
    const apart = this._fields.recipientDetails;
    return this.Controls.filter(
      (control) => control.Enabled && !inner.includes(control.Name) && !apart.includes(control),
    );
  }

  getInnerControls(names: readonly string[] = []): ControlModel[] {
    return this.Controls.filter(({ Name }) => names.includes(Name));
  }

  getRecipientFields(): { name: string; value: string }[] {
    return this._fields.recipientDetails.map(({ Label, Name }) => ({
      name: Label,
      value: this._text(Name),
    }));
  }

  /** Above a template, whose fields don't say whom the money goes to. */
  showRecipient(): void {
    if (!this.InitializedWithTemplate) return;
    const [title, type] = [this.getTitle(), this.getType()];
    this.headerModel = PaymentHeaderModel.fromPaymentOrder({ title, type });
  }

  getTitle(): string {
    return this._text('Addressee');
  }

  getType(): string {
    return this.paymentDirection;
  }

  /** A rate that has been chosen before, or that the order was made with, stays. */
  setVatRates(rates: readonly string[]): void {
    const control = this.getControl<SelectControlModel>('Nds');
    const saved = this.DefModel?.NDS_PERCENTAGE;
    const kept = [control?.CurrentValue as string | null, saved].filter((rate) => !!rate);
    this.ndsTypes = [...new Set([...rates, ...(kept as string[])])].map(vatItem);
    control?.setItems(this.ndsTypes);
    if (!control?.CurrentValue) control?.setValue('0', true, false);
  }

  /** Puts a bank into the form, or takes the former one out. */
  setBank(bank: BankRecord | undefined): void {
    const { Bic = '', Name = '', Account = '', Type = false, IsTreasury = false } = bank ?? {};
    this.unknownBik = undefined;
    if (bank) this.getControl('Bik')?.setValue(Bic, false, false);
    this.bik = Bic;
    this.bankName = Name;
    this.bankCorrAccNumber = Account;
    this.isDNHaveCorrAcc = Type;
    this.type = IsTreasury;
    this.getControl('BankName')?.setValue(Name, true, false);
    this.getControl('CorrAccNumber')?.setValue(Account, true, false);
    this.check('Bik', 'BeneficiaryAccNumber');
  }

  /** After a change on which the check of another field depends. */
  check(...names: string[]): void {
    for (const name of names) {
      const control = this.getControl(name);
      control?.Control.updateValueAndValidity();
      if (control?.Control.invalid && control.CurrentValue) control.Control.markAsTouched();
    }
  }

  /** Only what is still empty is filled. */
  protected override fill(request: PaymentOrderRequestModel): void {
    this.DefModel = Object.assign(new PaymentOrderRequestModel(), request);
    this._isRecipientSaved = true;
    this._fillEmpty(request, this.Controls);
    this.setFormValues();
    this.markAsTouched();
  }

  protected override boundAmount(): void {
    if (!this._isTemplate) super.boundAmount();
    else this.AmountControl?.replaceOptions({ maxValue: undefined });
  }

  private _show(): void {
    super.initialize();
    this.GenericControls = this.Controls;
    const [source, amount] = [this.getControl('SrcProduct'), this.getControl('Amount')];
    this.SrcControl = source instanceof SelectProductControlModel ? source : undefined;
    this.nameMissing();
    this.AmountControl = amount instanceof AmountControlModel ? amount : undefined;
    this._changes?.unsubscribe();
    this._changes = this.formValueChanges({ debounceTime: QUIET_TIME }).subscribe((names) => {
      this.setFormValues(names.every((name) => name === 'Amount' || name === 'SrcProduct'));
      this.differentFromTemplate = !!this.DefModel && this.differsFrom(this.DefModel);
    });
    this._changes.add(this.AmountControl?.OnEnter.subscribe(() => this.OnAmountEnter.next()));
  }

  /** Whom the money went to has changed: the bank decides anew, and nothing of the former recipient stays. */
  private _forgetRecipient(): void {
    this._fields.forgetRecipient();
    this._isRecipientSaved = false;
    this._show();
    this.paymentDirection = PaymentDirection.None;
    this.paymentHeader = '';
  }

  /** In a new field, what was paid with before comes before what is usual; who is paid is for the bank to say. */
  private _fillEmpty(
    request: PaymentOrderRequestModel,
    controls: readonly ControlModel[],
    areNew = false,
  ): void {
    this._isRecipientSaved &&= this._isPayeeOf(request);
    for (const control of controls) {
      const { Name } = control;
      const isFree =
        !this._text(Name) || Name === 'Nds' || (areNew && !this._undrawn.includes(Name));
      if (!isFree || (recipientFields.includes(Name) && !this._isRecipientSaved)) continue;
      const value =
        Name === 'SrcProduct' ? this.findSource(request.SourceAccount) : savedValue(request, Name);
      if (value) enterValue(control, value);
    }
  }

  /** Whether the client has left the account of the record as it was. */
  private _isPayeeOf({ FIELD_14, FIELD_17 }: PaymentOrderRequestModel): boolean {
    const isKept = (name: string, saved?: string | null): boolean =>
      ['', saved?.replace(/\s/g, '')].includes(this._text(name));
    return isKept('Bik', FIELD_14) && isKept('BeneficiaryAccNumber', FIELD_17);
  }

  /** What the form itself has against the value of a field. */
  private _ownCheck(id: string): ValidatorFn | undefined {
    switch (id) {
      case 'BeneficiaryAccNumber':
        return accountKeyValidator(() => ({
          bik: this._text('Bik'),
          corrAccount: this._text('CorrAccNumber'),
        }));
      case 'Bik':
        return ({ value }) => {
          if (!value?.trim()) return { Bik: { message: 'Поле обязательно для заполнения' } };
          return value === this.unknownBik
            ? { Bik: { message: 'Проверьте правильность введённых данных' } }
            : null;
        };
      case 'Inn':
        return ({ value }) => (checkValidInn(value ?? '') ? null : { innCheckSum: true });
      case 'Uin':
        return zeroUinValidator(
          () => this.isBudget && [this._text('Inn'), this._text('taxDocNumber')],
        );
      default:
        return undefined;
    }
  }

  private _block(...names: string[]): ControlModel[] {
    return this.Controls.filter(({ Enabled, Name }) => Enabled && names.includes(Name));
  }

  /** Whatever the client can enter is right, but for the amount. */
  private _isComplete(passedOver = this._undrawn): boolean {
    return this.Controls.every(
      (control) =>
        control === this.AmountControl ||
        passedOver.includes(control.Name) ||
        !observed(control.Control).invalid,
    );
  }

  /** They come with the recipient's INN. Only a person's name is typed. */
  private get _undrawn(): string[] {
    const isPerson = this.paymentDirection === (PaymentDirection.Individual as string);
    return isPerson ? ['Kpp'] : ['Kpp', 'Addressee'];
  }

  private get _hasDirection(): boolean {
    return !!this.paymentDirection && this.paymentDirection !== (PaymentDirection.None as string);
  }

  /** The value of a field as the bank is told. */
  private _text(name: string): string {
    const control = this.getControl<ControlModel>(name);
    return control ? toldText(control) : '';
  }
}
