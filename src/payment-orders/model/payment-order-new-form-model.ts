import { ValidatorFn } from '@angular/forms';
import { Observable, of, Subject, Subscription, switchMap, take, takeUntil, timer } from 'rxjs';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { ProductGroup } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { observed } from '@bank/forms/model/observed-control';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { checkValidInn } from '@bank/forms/validation/tax-and-account-numbers';
import { OperationQueryParams } from '@bank/operations/navigate.service';
import { SourceProduct } from '@bank/operations/transfer-form-model-base';
import { TransferType } from '@bank/operations/transfer-type';
import { PaymentHeaderModel } from '@bank/payments/engine/model/payment-header-model';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { accountKeyValidator } from './account-key-validator';
import { fieldControl, fieldItems, fieldOptions } from './field-control';
import {
  FieldValue,
  isOn,
  PaymentDirection,
  PaymentOrderFieldAttribute,
  PaymentOrderFieldsModel,
} from './payment-order-fields-model';
import { PaymentOrderFormBase } from './payment-order-form-base';
import { BankRecord, CodeRecord } from './payment-order-records';
import { vatAmount, vatItem } from './vat';
import { zeroUinValidator } from './zero-uin-validator';

const QUIET_TIME = 200;
const LEAST_AMOUNT = 10;

const budget: string[] = [
  PaymentDirection.Governance2,
  PaymentDirection.TaxCustom,
  PaymentDirection.Governance,
];
const companies: string[] = [
  PaymentDirection.IndividualEntrepreneur,
  PaymentDirection.Legal,
  PaymentDirection.Intrabank,
];

/** Whose change makes the bank look again at once; with the others it waits until the form is complete. */
const telling = ['InnRecipient', 'Kbk', 'Uin'];

/** The fields of the request that a template or a past order fills; the bank's name and account follow its BIK. */
const filledFrom: Partial<Record<string, keyof PaymentOrderRequestModel>> = {
  Amount: 'Amount',
  Bik: 'FIELD_14',
  Addressee: 'FIELD_16',
  BeneficiaryAccNumber: 'FIELD_17',
  Uin: 'FIELD_22',
  Comment: 'FIELD_24',
  Inn: 'FIELD_60',
  InnRecipient: 'FIELD_61',
  PayerStatus: 'FIELD_101',
  Kpp: 'FIELD_103',
  Kbk: 'FIELD_104',
  Oktmo: 'FIELD_105',
  Ground: 'FIELD_106',
  taxPeriod: 'FIELD_107',
  taxDocDate: 'FIELD_109',
  Currency: 'Currency',
  Description: 'Comment',
};

/** Whom the money goes to: worth nothing with another account. */
const recipientFields = ['Me2Me', 'Addressee', 'InnRecipient', 'Kpp', 'Kbk', 'Uin'];

const isBlank = (value: unknown): boolean => value === '' || value === null || value === undefined;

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

  /** A new set of fields is on its way. */
  @tracked accessor loading = false;
  /** It has not come: nothing can be paid until it does. */
  @tracked accessor isFieldSetMissing = false;
  /** The next set may be another one. */
  @tracked accessor isRebuilding = false;
  /** The form wants a new set of fields. */
  readonly allRightSubscriber = new Subject<void>();
  /** The bank has answered, or will not. */
  readonly answered$ = new Subject<void>();
  /** The form has been left. */
  readonly destroy$ = new Subject<void>();
  /** The form says something else than the template or the order that it was filled from. */
  @tracked accessor differentFromTemplate = false;
  /** The form is being filled: what the fields demand of each other waits. */
  isFilling = false;

  @tracked private accessor _attributes: PaymentOrderFieldAttribute[] = [];
  private _set: ControlModel[] = [];
  private _first?: { attributes: PaymentOrderFieldAttribute[]; controls: ControlModel[] };
  /** The latest question. */
  private _asked = new Map<string, unknown>();
  /** What the bank knows: what it has been asked with, and what it has answered. */
  private _known = new Map<string, unknown>();
  /** What the bank has against a value, together with the others that it knew. */
  private readonly _refused = new Map<string, { value: unknown; message: string }>();
  /** Fields that have been filled from the record, or belong to a former recipient: they are never filled again. */
  private readonly _outlived = new Set<string>();
  /** The fields of all sets so far that say nothing of the recipient, with what the bank had put into them. */
  private readonly _lasting = new Map<string, { control: ControlModel; usual: unknown }>();
  private _wasComplete = false;
  private _changes?: Subscription;

  /** An amount in a template is not bounded by the balance. */
  constructor(private readonly _isTemplate = false) {
    super(TransferType.PaymentOrderNew);
    this.destroy$.subscribe(() => this._changes?.unsubscribe());
  }

  get isBudget(): boolean {
    return budget.includes(this.paymentDirection);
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
    return (['direction', 'important', 'required'] as const).every((role) => this._isFilled(role));
  }

  get uinVal(): string {
    return this._text('Uin');
  }

  /** Whether the form stands as the bank has answered it: only then may it be sent. */
  get isSettled(): boolean {
    return (
      !this.loading &&
      !this.isFieldSetMissing &&
      !!this.paymentDirection &&
      this.paymentDirection !== (PaymentDirection.None as string) &&
      !this._isDirectionOpen() &&
      !this._news().some((id) => telling.includes(id) && this._text(id))
    );
  }

  /** The bank only looks at what has been entered, and a payment waits for that. */
  get isBeingChecked(): boolean {
    return (
      this.loading && !this.isRebuilding && !!this.paymentDirection && !this._isDirectionOpen()
    );
  }

  /** A company or an authority, whose name and KPP come with its INN. A person's name is a field. */
  get knownRecipient(): { name: string; kpp: string } | null {
    const [name, kpp] = [this._text('Addressee'), this._text('Kpp')];
    const isPerson = this.paymentDirection === (PaymentDirection.Individual as string);
    return isPerson || !(name || kpp) ? null : { name, kpp };
  }

  /** Nobody can pay the recipient as they stand, or change them in a saved template. */
  get isRecipientWrong(): boolean {
    return this._recipientIds().some((id) => {
      const control = this.getControl(id);
      return !!control?.CurrentValue && !!control.errors;
    });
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
    return this.DescriptionControl ? [this.DescriptionControl, ...this._set] : this._set;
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

    const built: ControlModel[] = [];
    const attributes = this._ofPresentPayee(answer.paymentAttributesOut).map((one) =>
      one.id === 'SrcProduct' && !this.SrcProducts.length
        ? { ...one, hint: 'Нет счетов для списания' }
        : one,
    );
    const controls = attributes.map((attribute) => {
      const kept = this._set.find(({ Name }) => Name === attribute.id);
      if (kept) return this._renew(kept, attribute);
      const former = this._takeUp(attribute);
      if (former) return former;
      const control = this._build(attribute, preselectPrimary);
      built.push(control);
      return control;
    });
    this._attributes = attributes;
    this._show(controls);
    this._first ??= {
      attributes: this._attributes.filter(({ id }) => !recipientFields.includes(id)),
      controls: controls.filter(({ Name }) => !recipientFields.includes(Name)),
    };
    this._known = new Map(
      attributes.map(({ id, defaultvalue }) => [
        id,
        defaultvalue ? this._valueOf(id) : this._asked.get(id),
      ]),
    );
    this._checkRefused();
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
    this._checkRefused();
    // Neither decides the fields, but the source may be the last thing that the form waits for.
    const isPassedOver = onlyAmountOrSource && (this._wasComplete || !this._isComplete());
    const isDirectionNew = !isPassedOver && this._isDirectionOpen();
    if (isDirectionNew && this._idsOf('direction').some((id) => !isBlank(this._known.get(id)))) {
      this._forgetRecipient();
    }
    const isComplete = this._isComplete();
    const hasBecomeComplete = isComplete && !this._wasComplete;
    this._wasComplete = isComplete;
    if (isPassedOver || this.loading || !isComplete || !this._isFilled('direction')) return;

    const news = this._news();
    const isTelling = news.some((id) => telling.includes(id) && this._text(id));
    const isInnGone = news.includes('InnRecipient');
    // A refused field that is not drawn leaves the form complete: then, too, whatever is new counts.
    const isAnyTelling = hasBecomeComplete || this._refused.size > 0;
    if (isDirectionNew || isTelling || isInnGone || (isAnyTelling && news.length)) {
      this.isRebuilding ||= isDirectionNew;
      this.askForFields();
    }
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

  /** What the bank is to be asked with now: the fields that decide the direction, then the important ones. */
  takeQuestion(): FieldValue[] {
    const ids = [...this._idsOf('direction'), ...this._idsOf('important')];
    this._refused.clear();
    this._asked = new Map(ids.map((id) => [id, this._valueOf(id)]));
    // The bank knows an emptied field as an empty text.
    return ids.map((id) => ({ id, value: this._asked.get(id) ?? '' }));
  }

  /** Also for another try. */
  askForFields(): void {
    this.loading = true;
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
    const read = (name: string): string | undefined => this._text(name) || undefined;
    const isOwn = !!this.getFormValue('Me2Me');
    const { paymentDirection: direction, isZeroFeeULPayment: isFree, clientInn = '' } = this;
    const isPerson = direction === (PaymentDirection.Individual as string);
    if (isPerson) request.RECIPIENT_TYPE = 'physical';
    else if (companies.includes(direction)) request.RECIPIENT_TYPE = 'legal';

    request.FIELD_13 = read('BankName');
    request.FIELD_14 = read('Bik');
    request.FIELD_15 = read('CorrAccNumber');
    request.FIELD_16 = read('Addressee');
    request.FIELD_17 = read('BeneficiaryAccNumber');
    request.FIELD_22 = read('Uin');
    request.FIELD_24 = read('Comment');
    request.FIELD_60 = read('Inn') || '0';
    request.FIELD_61 = read('InnRecipient');
    request.FIELD_103 = read('Kpp');
    request.FIELD_482 = isOwn || isFree ? '1' : '0';
    if (isPerson && isOwn) request.FIELD_60 = request.FIELD_61 = clientInn || '0';
    else if (request.RECIPIENT_TYPE === 'legal' && isFree) request.FIELD_60 = clientInn || '0';

    request.Comment = request.Description = this.getFormValue('Description');
    request.PAYMENT_DIRECTION = direction;
    const rate = read('Nds');
    if (rate) {
      request.NDS_AMOUNT = vatAmount(this.AmountControl?.CurrentValue ?? 0, rate);
      request.NDS_PERCENTAGE = rate;
    }
    if (this.isBudget && direction !== (PaymentDirection.Governance as string)) {
      this._writeBudgetFields(request);
    }
  }

  /** The controls of a template's page: without the recipient's details, which stand above, and those that a switch draws. */
  getNonRecipientControls(): ControlModel[] {
    const inner = this.Controls.flatMap((control) =>
      control instanceof ToggleControlModel ? control.InnerControlNames : [],
    );
    const apart = [...inner, ...this._recipientIds()];
    return this.Controls.filter(({ Name, Enabled }) => Enabled && !apart.includes(Name));
  }

  getInnerControls(names: readonly string[] = []): ControlModel[] {
    return this.Controls.filter(({ Name }) => names.includes(Name));
  }

  getRecipientFields(): { name: string; value: string }[] {
    return this._recipientIds().flatMap((id) => {
      const control = this.getControl(id);
      return control ? [{ name: control.Label, value: this._text(id) }] : [];
    });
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
    this._outlived.clear();
    this._fillEmpty(request, this.Controls);
    this.setFormValues();
    this.markAsTouched();
  }

  protected override boundAmount(): void {
    if (!this._isTemplate) super.boundAmount();
    else this.AmountControl?.replaceOptions({ maxValue: undefined });
  }

  private _show(controls: ControlModel[]): void {
    this._set = controls;
    super.initialize();
    this.GenericControls = this.Controls;
    const [source, amount] = [this.getControl('SrcProduct'), this.getControl('Amount')];
    this.SrcControl = source instanceof SelectProductControlModel ? source : undefined;
    this.AmountControl = amount instanceof AmountControlModel ? amount : undefined;
    this._changes?.unsubscribe();
    this._changes = this.formValueChanges({ debounceTime: QUIET_TIME }).subscribe((names) => {
      this.setFormValues(names.every((name) => name === 'Amount' || name === 'SrcProduct'));
      this.differentFromTemplate = !!this.DefModel && this.differsFrom(this.DefModel);
    });
  }

  private _build(attribute: PaymentOrderFieldAttribute, choosesPrimary: boolean): ControlModel {
    const control = fieldControl(attribute, {
      sources: this.SrcProducts,
      primary: this.findPrimaryAccount(this.SrcProducts),
      choosesPrimary,
      check: this._checkOf(attribute.id),
    });
    control.IsRequired = isOn(attribute.required);
    if (!isShown(attribute)) control.setEnableState(false, { emitEvent: false });
    if (attribute.error && attribute.defaultvalue) {
      const value = this._valueOf(attribute.id, control.Control.value);
      this._refused.set(attribute.id, { value, message: attribute.error });
      control.Control.updateValueAndValidity({ emitEvent: false });
      control.Control.markAsTouched();
    }
    if (control instanceof AmountControlModel) {
      control.OnEnter.subscribe(() => this.OnAmountEnter.next());
    }
    if (!recipientFields.includes(attribute.id)) {
      this._lasting.set(attribute.id, { control, usual: control.CurrentValue });
    }
    return control;
  }

  /** Name and KPP in an answer belong to the recipient who was asked about, and to no other. */
  private _ofPresentPayee(answered: PaymentOrderFieldAttribute[]): PaymentOrderFieldAttribute[] {
    const isAnother = ['InnRecipient', 'Addressee'].some(
      (id) => this._asked.has(id) && this._isNews(id, this._asked),
    );
    if (!isAnother) return answered;
    return answered.map((one) =>
      ['Addressee', 'Kpp'].includes(one.id) ? { ...one, defaultvalue: null } : one,
    );
  }

  /** A field that an earlier set has had: a new default replaces only the former one. */
  private _takeUp(attribute: PaymentOrderFieldAttribute): ControlModel | undefined {
    const { control, usual } = this._lasting.get(attribute.id) ?? {};
    if (!control) return undefined;
    const isEntered = !isBlank(control.CurrentValue) && control.CurrentValue !== usual;
    return this._renew(control, isEntered ? { ...attribute, defaultvalue: null } : attribute);
  }

  /** The same control with its value, as the new set describes it. */
  private _renew(control: ControlModel, attribute: PaymentOrderFieldAttribute): ControlModel {
    const { id, defaultvalue, error } = attribute;
    if (error) this._refused.set(id, { value: this._asked.get(id), message: error });
    control.replaceOptions(fieldOptions(attribute, this._checkOf(id)));
    const items = fieldItems(attribute);
    if (control instanceof SelectControlModel && items.length) control.setItems(items);
    if (control.Enabled !== isShown(attribute)) control.setEnableState(isShown(attribute));
    if (defaultvalue && defaultvalue !== this._valueOf(id)) this._enter(control, defaultvalue);
    if (error) control.Control.markAsTouched();
    return control;
  }

  /** Whom the money went to has changed: the bank decides anew, and nothing of the former recipient stays. */
  private _forgetRecipient(): void {
    if (!this._first || this.paymentDirection === (PaymentDirection.None as string)) return;
    for (const name of recipientFields) this._outlived.add(name);
    this._attributes = this._first.attributes;
    this._show(this._first.controls);
    this.paymentDirection = PaymentDirection.None;
    this.paymentHeader = '';
  }

  /** In a new field, what was paid with before comes before what is usual; who is paid is for the bank to say. */
  private _fillEmpty(
    request: PaymentOrderRequestModel,
    controls: readonly ControlModel[],
    areNew = false,
  ): void {
    this.isFilling = true;
    for (const control of controls) {
      const { Name } = control;
      const isFree =
        !this._text(Name) || Name === 'Nds' || (areNew && !this._undrawn.includes(Name));
      if (!isFree || this._outlived.has(Name)) continue;
      if (recipientFields.includes(Name) && !this._isPayeeOf(request)) continue;
      const value = this._savedValue(request, control);
      if (!value) continue;
      this._outlived.add(Name);
      this._enter(control, value);
    }
    this.isFilling = false;
  }

  /** Whether the client has left the account of the record as it was. */
  private _isPayeeOf({ FIELD_14, FIELD_17 }: PaymentOrderRequestModel): boolean {
    const isKept = (name: string, saved?: string | null): boolean =>
      ['', saved?.replace(/\s/g, '')].includes(this._text(name));
    return isKept('Bik', FIELD_14) && isKept('BeneficiaryAccNumber', FIELD_17);
  }

  private _savedValue(request: PaymentOrderRequestModel, { Name }: ControlModel): unknown {
    const document = request.FIELD_108?.split(';') ?? [];
    const rate = request.NDS_PERCENTAGE ?? '0';
    const hasVat = vatAmount(1, rate) !== '0';
    switch (Name) {
      case 'SrcProduct':
        return this.findSource(request.SourceAccount);
      case 'taxDocType':
        return document.length > 1 && document[0];
      case 'taxDocNumber':
        return document.at(-1);
      case 'WithNds':
        return hasVat;
      case 'Nds':
        return hasVat && rate;
      case 'Me2Me':
        // With a company the same flag says that the payment was free.
        return (
          request.PAYMENT_DIRECTION === (PaymentDirection.Individual as string) &&
          request.FIELD_482 === '1'
        );
      default:
        return filledFrom[Name] && request[filledFrom[Name]];
    }
  }

  /** As if the client had entered it: a field with suggestions looks for the one that it names. */
  private _enter(control: ControlModel, value: unknown): void {
    if (control instanceof CheckboxControlModel || control instanceof ToggleControlModel) {
      control.setValue(!!value && value !== '0' && value !== 'false');
      return;
    }
    control.setValue(value);
    if (control instanceof StringAutocompleteInputControlModel) {
      // By then whoever answers has subscribed.
      setTimeout(() => control.onChageQuery.next(control.CurrentValue));
    }
  }

  private _writeBudgetFields(request: PaymentOrderRequestModel): void {
    const period = this._text('taxPeriod');
    const [type, number] = [this._text('taxDocType'), this._text('taxDocNumber')];
    const isPeriod = /^..\...\.\d{4}$/.test(period);
    const isNothing = !period || period === '0';
    const isTax = isPeriod || (isNothing && !this._text('Kbk').startsWith('153'));
    request.IS_BUDGET_PAYMENT = true;
    request.FIELD_101 = this._text('PayerStatus');
    request.FIELD_104 = this._text('Kbk');
    request.FIELD_105 = this._text('Oktmo');
    request.FIELD_106 = this._text('Ground');
    request.FIELD_107 = period;
    request.FIELD_107_ROLE = isTax ? 'TAX_PERIOD' : 'CUSTOMS_OFFICE_CODE';
    request.FIELD_108 = type ? `${type};${number}` : number;
    request.FIELD_108_ROLE = isTax ? 'TAX_DOC_NUM' : 'CUSTOMS_DOC_NUM';
    request.FIELD_109 = this._text('taxDocDate');
  }

  /** What the form itself has against the value of a field. */
  private _checkOf(id: string): ValidatorFn {
    const own = this._ownCheck(id);
    return (control) => {
      const refused = this._refused.get(id);
      const isSame = refused?.value === this._valueOf(id, control.value);
      if (refused && isSame && !this._hasNewsBeside(id)) {
        return { refused: { message: refused.message } };
      }
      return own?.(control) ?? null;
    };
  }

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

  private _recipientIds(): string[] {
    return this._attributes.filter((one) => isOn(one.recipient_details)).map(({ id }) => id);
  }

  private _idsOf(role: 'direction' | 'important' | 'required'): string[] {
    return this._attributes.filter((one) => roleOf(one) === role).map(({ id }) => id);
  }

  /** A field that other fields have made optional may stay empty, such as an entrepreneur's KPP. */
  private _isFilled(role: 'direction' | 'important' | 'required'): boolean {
    const ids = this._idsOf(role);
    const isOptional = (id: string): boolean =>
      role === 'required' && this.getControl(id)?.IsRequired === false;
    return !!ids.length && ids.every((id) => !isBlank(this._valueOf(id)) || isOptional(id));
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

  /** The payment may have to take another direction than the bank has named. */
  private _isDirectionOpen(): boolean {
    const ids = this._idsOf('direction').filter((id) => id !== 'SrcProduct' && id !== 'Amount');
    const areSettled = ids.every((id) => !this.getControl(id)?.Control.invalid);
    const isForgotten = this.paymentDirection === (PaymentDirection.None as string);
    return areSettled && (isForgotten || ids.some((id) => this._isNews(id)));
  }

  /** The important fields that the bank knows otherwise. */
  private _news(): string[] {
    return this._idsOf('important').filter((id) => this._isNews(id));
  }

  /** Something else that the bank knows, also from a scanned code, has changed since: it may take the field's value now. */
  private _hasNewsBeside(id: string): boolean {
    const ids = [...this._idsOf('direction'), ...this._idsOf('important')];
    const others = ids.filter((one) => ![id, 'SrcProduct', 'Amount'].includes(one));
    return others.some((one) => this._known.get(one) !== undefined && this._isNews(one));
  }

  /** After a change in any field. */
  private _checkRefused(): void {
    for (const id of this._refused.keys()) {
      const control = this.getControl<ControlModel>(id);
      if (control) control.setValidators(control.validators);
    }
  }

  private _isNews(id: string, known = this._known): boolean {
    const text = (value: unknown): string => (value ? String(value) : '');
    return text(this._valueOf(id)) !== text(known.get(id));
  }

  private _text(name: string): string {
    const value = this._valueOf(name);
    return value ? String(value) : '';
  }

  /** As the bank is told. */
  private _valueOf(id: string, value: unknown = this.getControl(id)?.CurrentValue): unknown {
    if (id === 'SrcProduct') return (value as SourceProduct | null | undefined)?.Number;
    if (id === 'BeneficiaryAccNumber') return String(value ?? '').replace(/\s/g, '');
    return value instanceof Date ? formatDateDots(value) : value;
  }
}

const isShown = ({ visible }: PaymentOrderFieldAttribute): boolean =>
  visible === undefined || isOn(visible);

function roleOf(attribute: PaymentOrderFieldAttribute): string | undefined {
  return (['direction', 'important', 'required'] as const).find((role) => isOn(attribute[role]));
}
