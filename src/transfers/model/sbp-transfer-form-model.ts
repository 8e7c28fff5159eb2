import { OfferedProducts } from '@bank/core/products/offered-products';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { OperationQueryParams } from '@bank/operations/navigate.service';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { accountOf, payeeMessage, SourceProduct } from '@bank/operations/transfer-form-model-base';
import { OutsideForm, TransferType } from '@bank/operations/transfer-type';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import {
  BankMember,
  BankOption,
  bankOption,
  isOwnBank,
  isPartnerBank,
  PartnerBankConfig,
} from './banks';
import { NoTargetsHint, RecipientControls, recipientControls } from './recipient-controls';
import { TransferFormModel } from './transfer-form-model';
import { TransferRequestModel } from './transfer-request-model';

const ROUBLES = '810';
const COMMENT_LENGTH = 50;
const ClosedTargetText = 'Счёт недоступен для зачисления';

const targetLabels: Partial<Record<string, string>> = {
  card: 'Карта зачисления',
  account: 'Счет зачисления',
  deposit: 'Вклад зачисления',
};

/** A transfer with the recipient's fields of its kind, and their rules. */
export class SbpTransferFormModel extends TransferFormModel implements RecipientControls {
  Fio: RecipientControls['Fio'];
  TgtControl: RecipientControls['TgtControl'];
  PhoneControl: RecipientControls['PhoneControl'];
  TgtControl1: RecipientControls['TgtControl1'];

  /** What can receive money, and of that what is not the source. */
  RefillProducts: SourceProduct[] = [];
  TgtProducts: SourceProduct[] = [];
  BankList: BankOption[] = [];
  BankListNew: (BankMember & BankOption)[] = [];
  /** The recipient's bank of the past transfer that is repeated. */
  localBank?: BankOption;
  /** This bank's client who was found by the phone. */
  @tracked accessor RecipientName: string | undefined;
  /** The client's own alias, which money is pulled by. */
  phone = '';
  /** The client's own credit card that the transfer refills. */
  refillCard?: { Id: string; MaskedPAN?: string };

  /** The transfer goes through the partner's hub. */
  @tracked accessor isSberHub = false;
  sberOptions: PartnerBankConfig['sber'];

  @tracked accessor IsTemplateCardNumberEditMode = false;
  @tracked accessor TemplateCardNumberWasEdited = false;

  /** The address names it as the target; it may come after the accounts. */
  private _tgtId?: string;
  private _isHubOnline = false;
  private _isSberCard = false;

  get IsCreditCardRefill(): boolean {
    return !!this.refillCard;
  }

  get isSberHubEnabled(): boolean {
    return this._isHubOnline;
  }

  set isSberHubEnabled(isOnline: boolean) {
    this._isHubOnline = isOnline;
    this._chooseRoad();
  }

  /** The typed card is the partner's. */
  get isSberCard(): boolean {
    return this._isSberCard;
  }

  set isSberCard(isPartners: boolean) {
    this._isSberCard = isPartners;
    this._chooseRoad();
  }

  /** The bank that is chosen, for the kinds that have one. */
  get bank(): BankOption | null {
    return this.TgtControl1?.CurrentValue ?? null;
  }

  override setSrcProducts(products: readonly SourceProduct[]): void {
    super.setSrcProducts(products.filter((product) => this.isSourceProduct(product)));
    this.TgtProducts = this.RefillProducts = products.filter((one) => this.isTargetProduct(one));
  }

  isSourceProduct({ Currency }: SourceProduct): boolean {
    return Currency === ROUBLES;
  }

  isTargetProduct({ TransactonType }: SourceProduct): boolean {
    return !!(TransactonType?.Incoming || TransactonType?.Intrabank);
  }

  override initialize(): void {
    Object.assign(this, this.createRecipientControls());
    super.initialize();
    const { SrcControl, Fio, TgtControl, PhoneControl, TgtControl1 } = this;
    this.GenericControls = present([SrcControl, Fio, TgtControl, PhoneControl, TgtControl1]);
    this.CommentControl?.replaceOptions({ label: 'Имя шаблона' });
    if (this.OperationModel) this.OperationModel.creditRefill = this.IsCreditCardRefill;

    if (this._is(TransferType.ToMyAccount)) {
      this.filterTgtProducts(SrcControl?.CurrentValue);
      SrcControl?.ValueChanges.subscribe((source) => this.filterTgtProducts(source));
      this.valueChanges<SourceProduct | null>(Name.TgtProduct).subscribe((target) =>
        this.setTgtFieldLabel(target?.GroupName),
      );
    }
    if (this._is(TransferType.FastPaymentSystem, TransferType.Me2Me)) {
      this.MessageControl?.replaceOptions({ regexp: payeeMessage });
      TgtControl1?.ValueChanges.subscribe(() => this._chooseRoad());
    }
    if (this.TemplateId && TgtControl) {
      TgtControl.setReadonly(true);
      TgtControl.Disabled = true;
    }
  }

  override getControls(): ControlModel[] {
    const { SrcControl, Fio, TgtControl, PhoneControl, TgtControl1 } = this;
    const rest = [this.MessageControl, this.AmountControl, this.CommentControl];
    return present([SrcControl, Fio, TgtControl, PhoneControl, TgtControl1, ...rest]);
  }

  override fromModel(request: TransferRequestModel | null | undefined): void {
    if (!request) return;
    super.fromModel(request);
    // What the client cannot see and mend must not hold the form back.
    this.setFormValue(Name.Comment, request.Comment?.slice(0, COMMENT_LENGTH));
    if (!this._is(TransferType.FastPaymentSystem, TransferType.TransferVisa)) {
      this.MessageControl?.resetValue();
    }

    switch (this.TransferType) {
      case TransferType.ToMyAccount:
        this.TgtControl?.resetValue();
        return this._takeNamedTarget();
      case TransferType.LyvAccount:
      case TransferType.ToAccount:
        return this.setCard(request.AccountNumber);
      case TransferType.ToCard:
        return this.setCard(
          this._isCardShown ? shortCard(request.MaskedPAN ?? request.PAN) : request.PAN,
        );
      case TransferType.FastPaymentSystem:
        return this._fromPhoneTransfer(request);
      default:
        this.TransferType satisfies
          TransferType.Me2Me | TransferType.TransferVisa | OutsideForm | undefined;
    }
  }

  override updateModel(request: TransferRequestModel): void {
    super.updateModel(request);
    const target = this.TgtControl?.CurrentValue;
    const typed = typeof target === 'string' ? target : undefined;

    switch (this.TransferType) {
      case TransferType.FastPaymentSystem:
        this._writeAlias(request, `7${this.PhoneControl?.CurrentValue ?? ''}`);
        request.AccountNumber = this.bank?.AccountNumber;
        if (request.AccountNumber) request.MessageToPayee = undefined;
        break;
      case TransferType.Me2Me:
        this._writeAlias(request, this.phone);
        break;
      case TransferType.ToMyAccount:
        request.AccountNumber =
          target && typeof target === 'object' ? accountOf(target) : undefined;
        break;
      case TransferType.LyvAccount:
        request.TransferType = TransferType.ToAccount;
        request.AccountNumber = typed;
        request.Recipient = this.Fio?.CurrentValue ?? undefined;
        break;
      case TransferType.ToAccount:
        request.AccountNumber = typed;
        break;
      case TransferType.ToCard:
        [request.PAN, request.MaskedPAN] = this._cardNumbers(typed);
        break;
      case TransferType.TransferVisa:
        request.Alias = typed;
        request.MessageToPayee = this.MessageControl?.CurrentValue;
        break;
      default:
        this.TransferType satisfies OutsideForm | undefined;
    }
  }

  /**
   * `tgtId` counts only between own accounts and for a credit card's refill, which both leave the
   * source open. When `srcId` names what can't pay here, such as a dollar account, the source stays
   * open: no other one may pass for it.
   */
  override setQueryParams({ amount, srcId, tgtId }: OperationQueryParams = {}): void {
    const isOwn = this._is(TransferType.ToMyAccount);
    super.setQueryParams({ amount, srcId, tgtId: isOwn || this.refillCard ? tgtId : undefined });
    const isSource = this.SrcProducts.some(({ Id }) => Id === srcId);
    if (srcId && !isSource && !this.DefModel) this.SrcControl?.resetValue();
    if (this.refillCard) this.setCard(shortCard(this.refillCard.MaskedPAN));
    if (isOwn && tgtId) {
      this._tgtId = tgtId;
      this.TgtControl?.resetValue();
      this._takeNamedTarget();
    }
  }

  /** Takes over what the client has entered in the form of the same transfer that she has left to correct it. */
  continueFrom(former: SbpTransferFormModel): void {
    const source = former.SrcControl?.CurrentValue;
    if (source) this.setQueryParams({ srcId: source.Id });
    for (const name of [Name.Comment, Name.Message, Name.Amount]) {
      const entered = former.getFormValue<string | number>(name);
      if (entered) this.setFormValue(name, entered);
    }
  }

  /** The source is no target. */
  filterTgtProducts(source: SourceProduct | null | undefined): void {
    const control = this.TgtControl;
    if (!(control instanceof SelectProductControlModel)) return;
    this.TgtProducts = this.RefillProducts.filter(({ Id }) => !source || Id !== source.Id);
    if (source && control.CurrentValue?.Id === source.Id) control.resetValue();
    control.refreshListItems(this.TgtProducts);
    const isEmpty = !this.TgtProducts.length;
    control.replaceOptions({
      readonly: isEmpty || !!this.TemplateId,
      hint: isEmpty ? NoTargetsHint : '',
    });
  }

  setTgtFieldLabel(groupName: string | undefined): void {
    const label = targetLabels[groupName ?? ''];
    if (label) (this.TgtControl as ControlModel | undefined)?.replaceOptions({ label });
  }

  setFioToControl(name: string | undefined): void {
    if (name) this.Fio?.setValue(name);
  }

  setPhoneNumber(phone: string): void {
    this.phone = phone;
  }

  /** The typed target: a card's number or an account's. */
  setCard(value: string | undefined): void {
    if (this.TgtControl instanceof TextControlModel) this.TgtControl.setValue(value ?? '');
  }

  protected override offerRest(list: OfferedProducts): void {
    super.offerRest(list);
    if (!this._is(TransferType.ToMyAccount)) return;
    this.filterTgtProducts(this.SrcControl?.CurrentValue);
    this._takeNamedTarget();
  }

  protected createRecipientControls(): RecipientControls {
    return recipientControls(this.TransferType, {
      targets: this.TgtProducts,
      isCardFixed: this._isCardShown,
    });
  }

  /** The one of the address or of the past transfer, unless the client has chosen another meanwhile. */
  private _takeNamedTarget(): void {
    const { TgtProducts: products, _tgtId: id } = this;
    const target = id
      ? products.find((one) => one.Id === id || accountOf(one) === id)
      : this.findByAccount(products, this.DefModel?.AccountNumber);
    if (target && !this.TgtControl?.CurrentValue) this.setFormValue(Name.TgtProduct, target);
    // Nobody can choose another one in a template, so its field must not ask for that.
    if (!target && this.TemplateId && !this.isListPartial) {
      (this.TgtControl as ControlModel).replaceOptions({ placeholder: ClosedTargetText });
    }
  }

  private _is(...kinds: TransferType[]): boolean {
    return !!this.TransferType && kinds.includes(this.TransferType);
  }

  private get _isCardShown(): boolean {
    const isEdited = this.IsTemplateCardNumberEditMode || this.TemplateCardNumberWasEdited;
    return (
      this.IsCreditCardRefill ||
      this.IsInitializeWithHistory ||
      (this.IsInitializeWithTemplate && !isEdited)
    );
  }

  private _cardNumbers(typed: string | undefined): [full?: string, masked?: string] {
    if (this.refillCard) return [this.refillCard.Id, shortCard(this.refillCard.MaskedPAN)];
    return this._isCardShown ? [this.DefModel?.PAN, this.DefModel?.MaskedPAN] : [typed, typed];
  }

  private _writeAlias(request: TransferRequestModel, alias: string): void {
    request.Alias = alias;
    request.AliasType = 'phone';
    request.PayeeBankId = this.bank?.Id;
    request.PayeeBankTitle = this.bank?.Title;
    request.MessageToPayee = this.MessageControl?.CurrentValue;
  }

  private _fromPhoneTransfer({ Alias, PayeeBankId, PayeeBankTitle }: TransferRequestModel): void {
    this.PhoneControl?.setValue(readPhone(Alias) ?? '');
    // The bank that is chosen already may know more: the recipient's account.
    if (!PayeeBankId || this.bank?.Id === PayeeBankId) return;
    this.localBank = bankOption(PayeeBankId, PayeeBankTitle);
    this.TgtControl1?.setValue(this.localBank);
  }

  /** The hub has bounds of its own for the amount and the message. */
  private _chooseRoad(): void {
    const message = this.MessageControl;
    const isToCard = this._is(TransferType.ToCard);
    if (!message || !(isToCard || this._is(TransferType.FastPaymentSystem))) return;

    this.isSberHub =
      this._isHubOnline && (isToCard ? this._isSberCard : isPartnerBank(this.bank?.Id));
    this.setRoadLimits(this.isSberHub ? this.sberOptions?.[isToCard ? 'card' : 'tel'] : undefined);

    if (isToCard) {
      message.Visible = this.isSberHub;
    } else {
      const maxLength = this.isSberHub ? 100 : 140;
      message.replaceOptions({
        maxLength,
        customValidators: [FormValidators.minMaxLength(0, maxLength)],
        hint: `Сообщение может содержать не более ${maxLength} символов`,
      });
    }
    if (!message.Visible || isOwnBank(this.bank?.Id)) message.resetValue();
    this.Form.updateValueAndValidity();
  }
}

/** "*1234" */
export function shortCard(number: string | undefined): string {
  return number ? `*${number.slice(-4)}` : '';
}

function present(controls: (ControlModel | undefined)[]): ControlModel[] {
  return controls.filter((control) => control !== undefined);
}
