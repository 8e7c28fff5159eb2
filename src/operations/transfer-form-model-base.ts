import { catchError, distinctUntilChanged, EMPTY, map, Observable, of, startWith } from 'rxjs';
import { Subject, Subscription, switchMap, tap } from 'rxjs';
import { compareAmounts, parseAmount } from '@bank/core/money/kopecks';
import { findPrimaryAccount } from '@bank/core/products/find-primary-account';
import { OfferedProducts } from '@bank/core/products/offered-products';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import { AmountControlModel, AmountSource } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { MessageControlModel } from './message-control-model';
import { OperationQueryParams } from './navigate.service';
import { OperationControlName as Name } from './operation-control-name';
import { OperationForm } from './operation-form';
import { OperationContextBase, OperationModelBase } from './operation-model';
import { OutsideForm, ToAccountHere, TransferType } from './transfer-type';

/** A product with the numbers that only cards and deposits have. */
export type SourceProduct = ProductModel & { PrimaryAccountNumber?: string; AccountNo?: string };

export interface TransferFormExtras {
  /** In place of the usual comment. */
  CommentControl?: TextAreaControlModel;
  /** Bills with an amount each, in place of the one amount. */
  SubPayments?: ControlModel[];
}

const LEAST_AMOUNT = 0.01;
const MOST_PULLED = 600_000;
/** The characters that other banks take in a message. */
export const payeeMessage = /^[a-zA-Zа-яА-ЯёЁëË0-9 !#$%&;'()*+,\-./:<=>?^_{|}~№"@\\]+$/;

/** The base of the forms of money operations: source, amount, comment and message to the payee. */
export class TransferFormModelBase<
  Request extends OperationModelBase = OperationModelBase,
  Context extends OperationContextBase<Request> = OperationContextBase<Request>,
> extends OperationForm<Request> {
  /** The form edits a template. */
  IsTemplate = false;
  @tracked accessor OperationModel: Context | undefined;
  @tracked accessor SrcProducts: SourceProduct[] = [];
  /** The client has no products at all. */
  @tracked accessor SrcProductsError = false;
  /** What is debited; for `Me2Me`, what is credited. */
  @tracked accessor SrcControl: SelectProductControlModel<SourceProduct> | undefined;
  @tracked accessor AmountControl: AmountControlModel | undefined;
  @tracked accessor CommentControl: TextAreaControlModel | undefined;
  @tracked accessor MessageControl: TextAreaControlModel | undefined;
  @tracked accessor MainControls: ControlModel[] = [];
  /** What was loaded last; `resetForm` returns to it. */
  DefModel: Request | undefined;
  readonly OnAmountEnter = new Subject<void>();
  private _offered?: OfferedProducts;
  private _srcId?: string;
  private _balances?: Subscription;
  private _rest?: Subscription;

  /** Every `toModel` fills and returns this one object. */
  constructor(request: Request) {
    super(() => request);
  }

  /** The account that pays, by name and number. */
  get sourceText(): string {
    const source = this.SrcControl?.CurrentValue;
    return source ? `${source.Title ?? ''} ${accountOf(source) ?? ''}`.trim() : '';
  }

  /**
   * Offers what has come, and names beside the source what has not. An order whose own source may be
   * among that waits for it: no other account takes its place.
   */
  offerProducts(list: OfferedProducts): void {
    this._offered = list;
    this.setSrcProducts(list.AllProducts);
    this.nameMissing();
  }

  /** Keeps the accounts and deposits that allow the operation. A card has no such flags: its account stands for it. */
  setSrcProducts(products: readonly SourceProduct[]): void {
    this.SrcProductsError = !products.length;
    if (this.SrcProductsError) return;
    const direction = this._isPull ? 'Incoming' : 'Outgoing';
    this.SrcProducts = products.filter((product) => product.TransactonType?.[direction]);
  }

  findPrimaryAccount(products: readonly SourceProduct[]): SourceProduct | undefined {
    return findPrimaryAccount(products);
  }

  override initialize(
    operationModel: Context,
    extras: TransferFormExtras = {},
    initialAmount: string | number = '',
  ): void {
    this.OperationModel = operationModel;
    if (operationModel.TransferType !== TransferType.PaymentOrderNew) {
      this.SrcControl = this._sourceControl();
      this.AmountControl = this._amountControl(operationModel, initialAmount);
      this.nameMissing();
    }
    if (parseAmount(initialAmount)) this.AmountControl?.Control.markAsTouched();
    this.CommentControl =
      extras.CommentControl ?? textArea(Name.Comment, 50, { label: 'Описание' });
    this.MessageControl = messageControl(operationModel.TransferType);
    this.MainControls = [
      this.SrcControl,
      extras.SubPayments ? undefined : this.AmountControl,
      this.CommentControl,
      this.MessageControl,
      ...(extras.SubPayments ?? []),
    ].filter((control) => control !== undefined);
    this.initializeFormBase();
  }

  /** For forms that build their controls themselves. */
  initializeFormBase(): void {
    super.initialize();
  }

  override getControls(): ControlModel[] {
    return this.MainControls;
  }

  override fromModel(request: Request | null | undefined): void {
    if (!request) return;
    this.DefModel = { ...request };
    this.setFormValue(Name.Amount, request.Amount);
    this.setFormValue(Name.Comment, request.Comment);
    this.setFormValue(Name.SrcProduct, this.findSource(request.SourceAccount) ?? null);
    this.setFormValue(Name.Message, request.MessageToPayee);
  }

  override updateModel(request: Request | null | undefined): void {
    if (!request) return;
    const source = this.getFormValue<SourceProduct | null>(Name.SrcProduct);
    request.SourceAccount = source ? accountOf(source) : undefined;
    request.Currency = source?.Currency;
    request.Amount = this.getFormValue<number>(Name.Amount)?.toString();
    if (this.IsTemplate) {
      request.Comment = this.getFormValue(Name.Description) || this.getFormValue(Name.Comment);
    }
    request.TransactionId = this.TransactionId || request.TransactionId;
    if (this.OperationModel) this.OperationModel.RequestModel = request;
  }

  /** Called with every new amount, typed or chosen, for forms that show a total or a fee. */
  updateTotalSum(_amount: number): void {}

  cancelForm(): void {
    this.EnableForm();
  }

  resetForm(): void {
    this.fromModel(this.DefModel);
  }

  setQueryParams({ amount, srcId, tgtId }: OperationQueryParams = {}): void {
    this._srcId = srcId;
    const byId = (id: string) => this.SrcProducts.find(({ Id }) => Id === id) ?? null;
    if (tgtId) {
      this.getControl(Name.SrcProduct)?.resetValue();
      this.setFormValue(Name.TgtProduct, byId(tgtId));
    }
    if (amount) this.setFormValue(Name.Amount, amount);
    else if (this.DefModel) this.setFormValue(Name.Amount, this.DefModel.Amount);
    // No other account passes for one that has yet to come.
    if (srcId && (byId(srcId) || this.isSourceAwaited)) {
      this.setFormValue(Name.SrcProduct, byId(srcId));
    }
  }

  /** From now on the amount is bounded by the balance of the source, the present one and every later one. */
  setAmountParams(): void {
    // Money that is pulled comes from another bank: what the receiving account holds bounds nothing.
    if (this._isPull) return;
    this._balances?.unsubscribe();
    this._balances = this.valueChanges<SourceProduct | null>(Name.SrcProduct)
      .pipe(
        startWith(this.getFormValue<SourceProduct | null>(Name.SrcProduct)),
        // A paid form is filled from its order, for which too little is left by then: only a balance
        // that has not come is asked for again.
        distinctUntilChanged((former, source) => former === source && !isNil(source?.Balance)),
        switchMap(fundsOf),
      )
      .subscribe((funds) => this.limitAmount(funds));
  }

  compareByAccountNumber(product: SourceProduct, account: string | null | undefined): boolean {
    if (!account) return false;
    return product.ProductGroupType === ProductGroup.card
      ? product.PrimaryAccountNumber === account
      : accountOf(product) === account || product.Number.includes(account);
  }

  /** The account that the order brings along. */
  protected get ownSource(): string | null | undefined {
    return this.DefModel?.SourceAccount ?? this._srcId;
  }

  /** Some of the client's products have not come. */
  protected get isListPartial(): boolean {
    return !!this._offered?.missing;
  }

  /** That account may be among the products that have not come. */
  protected get isSourceAwaited(): boolean {
    const { AllProducts = [], missing } = this._offered ?? {};
    return !!missing && !!this.ownSource && !this.findByAccount(AllProducts, this.ownSource);
  }

  protected nameMissing(): void {
    const { SrcControl: control, _offered: offered } = this;
    if (!control) return;
    const missing = offered?.missing;
    const retry$ = missing?.retry$.pipe(tap((list) => this.offerRest(list)));
    this._rest?.unsubscribe();
    if (missing?.isComing) {
      control.Missing = undefined;
      this._rest = retry$?.subscribe();
      return;
    }
    const named = (): string =>
      !control.CurrentValue && this.isSourceAwaited
        ? `источник *${this.ownSource?.slice(-4)}`
        : (missing?.names ?? '');
    control.Missing = retry$ && {
      get text() {
        return named() && `Не удалось загрузить ${named()}`;
      },
      retry$,
    };
  }

  protected offerRest(list: OfferedProducts): void {
    this.offerProducts(list);
    const control = this.SrcControl;
    if (!control) return;
    if (!control.ListItems.length) control.replaceOptions(this._choiceOptions());
    this.listSources();
    const own =
      this.findSource(this.ownSource) ?? this.SrcProducts.find(({ Id }) => Id === this.ownSource);
    if (own && !control.CurrentValue) control.setValue(own);
  }

  protected listSources(): void {
    this.SrcControl?.refreshListItems(this.SrcProducts);
  }

  protected findSource(account: string | null | undefined): SourceProduct | undefined {
    return this.findByAccount(this.SrcProducts, account);
  }

  /** An account of the bank's record as a request names it: a deposit has two numbers. */
  protected sourceNumber(account: string | undefined): string | undefined {
    const source = this.findSource(account);
    return source ? accountOf(source) : account;
  }

  protected findByAccount(
    products: readonly SourceProduct[],
    account: string | null | undefined,
  ): SourceProduct | undefined {
    const matching = products.filter((product) => this.compareByAccountNumber(product, account));
    // A short number may also stand inside another product's long one.
    return matching.find((product) => accountOf(product) === account) ?? matching.at(0);
  }

  protected limitAmount(funds: AmountSource | null): void {
    const amount = this.AmountControl;
    if (!amount) return;
    amount.setProduct(funds);
    const most = this._mostAllowed;
    const balance = amount.MaxAmount;
    const isBound = most !== undefined && balance >= 0 && compareAmounts(balance, most) < 0;
    amount.replaceOptions({ maxValue: isBound ? balance : most });
    this.Form.updateValueAndValidity();
  }

  private get _isPull(): boolean {
    return this.TransferType === TransferType.Me2Me;
  }

  private _sourceControl(): SelectProductControlModel<SourceProduct> {
    const products = this.SrcProducts;
    return new SelectProductControlModel(
      Name.SrcProduct,
      this.findPrimaryAccount(products),
      products,
      {
        required: true,
        label: this._isPull ? 'Счет зачисления' : 'Источник списания',
        placeholder: this._isPull ? 'Счет зачисления' : 'Выберите источник средств',
        ...this._choiceOptions(),
      },
    );
  }

  private _choiceOptions(): { readonly: boolean; hint: string } {
    const isEmpty = !this.SrcProducts.length;
    const purpose = this._isPull ? 'зачисления' : 'списания';
    return { readonly: isEmpty, hint: isEmpty ? `Нет счетов для ${purpose}` : '' };
  }

  private _amountControl(operation: Context, amount: string | number): AmountControlModel {
    const control = new AmountControlModel(Name.Amount, amount, {
      label: 'Сумма',
      showFastButton: true,
      inputMode: 'decimal',
      required: true,
      ...(this._isPull
        ? { minValue: LEAST_AMOUNT, maxValue: MOST_PULLED, currency: '810' }
        : { minValue: operation.MinAmount || LEAST_AMOUNT, maxValue: this._mostAllowed }),
    });
    if (this._isPull) return control;
    control.OnEnter.subscribe(() => this.OnAmountEnter.next());
    control.ValueChanges.subscribe((value) => this.updateTotalSum(value));
    return control;
  }

  private get _mostAllowed(): number | undefined {
    return this.OperationModel?.MaxAmount || undefined;
  }
}

/** The account by which the bank is told of a product. */
export function accountOf(product: SourceProduct): string | undefined {
  if (product.ProductGroupType === ProductGroup.card) return product.PrimaryAccountNumber;
  return product.ProductGroupType === ProductGroup.deposit ? product.AccountNo : product.Number;
}

/** What the product itself knows comes first, so that the former source's balance never bounds it. */
function fundsOf(product: SourceProduct | null | undefined): Observable<AmountSource | null> {
  if (!product) return of(null);
  return product.balanceLookups$.pipe(
    switchMap((lookup) => lookup ?? EMPTY),
    map(({ Balance, Currency }) => ({ Balance, Currency: Currency || product.Currency })),
    catchError(() => EMPTY),
    startWith(product),
  );
}

function textArea(
  name: Name,
  maxLength: number,
  options: TextAreaControlModel['ControlOptions'],
): TextAreaControlModel {
  const Model = name === Name.Message ? MessageControlModel : TextAreaControlModel;
  return new Model(name, '', {
    maxLength,
    // One line: an Enter pressed at its end would make a message that no bank takes.
    regexpReplaceMask: /[\r\n]+/,
    showSymbolsCount: false,
    customValidators: [FormValidators.minMaxLength(0, maxLength)],
    ...options,
  });
}

function messageControl(kind: TransferType | undefined): TextAreaControlModel {
  if (kind === TransferType.ToCard) {
    const control = textArea(Name.Message, 100, {
      label: 'Сообщение получателю',
      placeholder: 'Введите сообщение получателю',
      regexp: payeeMessage,
    });
    control.Visible = false;
    return control;
  }
  const isByPhone = kind === TransferType.FastPaymentSystem || kind === TransferType.TransferVisa;
  if (!isByPhone) kind satisfies ToAccountHere | TransferType.Me2Me | OutsideForm | undefined;
  return textArea(Name.Message, 140, {
    label: isByPhone ? 'Сообщение получателю' : 'Назначение платежа',
    placeholder: 'Введите сообщение для получателя',
    hint: 'Сообщение может содержать не более 140 символов',
  });
}
