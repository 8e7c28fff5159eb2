import { inject, Service } from '@angular/core';
import {
  defer,
  distinctUntilChanged,
  EMPTY,
  first,
  forkJoin,
  from,
  ignoreElements,
  map,
  mergeAll,
  mergeMap,
  Observable,
  of,
  retry,
  startWith,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CardModel } from '@bank/cards/model/card-model';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { parseAmount } from '@bank/core/money/kopecks';
import { orElse } from '@bank/core/reactive/or-else';
import { HttpError } from '@bank/core/requests/http-error';
import { MeToMeService } from '@bank/fps/me-to-me.service';
import { HistoryService } from '@bank/history/history.service';
import { StatementRecord } from '@bank/history/model/statement-record';
import { CreditService } from '@bank/loans/credit.service';
import { OperationManagerService } from '@bank/operations/operation-manager.service';
import { PageLeaving } from '@bank/operations/page-leaving';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { TransferType } from '@bank/operations/transfer-type';
import { PaymentStateKey, PaymentStateStore } from '@bank/payments/engine/payment-state-store';
import { ProductService } from '@bank/products/product.service';
import { tellingOfCancelledSchedule } from '@bank/templates/model/schedule-cancelled';
import { TransferTemplateModel } from '@bank/templates/model/transfer-template-model';
import { TemplateService } from '@bank/templates/template.service';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { FeeAnswer } from './ask-fee';
import { banksOfPhone, banksToPullFrom } from './model/bank-lists';
import { BankOption, PARTNER_BANK_TITLE, PartnerBankConfig, PhoneLookup } from './model/banks';
import { OutTransferCheckModel } from './model/out-transfer-check-model';
import { PlannedTransferFormModel } from './model/planned-transfer-form-model';
import { ForeignPhoneText } from './model/recipient-phone';
import { SberHubOperationKind, SberHubReply } from './model/sber-hub';
import { SbpTransferFormModel as Form } from './model/sbp-transfer-form-model';
import { SelectBankControlModel } from './model/select-bank-control-model';
import { unscheduledTemplateId } from './model/transfer-order';
import { foldMessage, TransferRequestModel } from './model/transfer-request-model';
import { TransferService } from './transfer.service';

/** To pay; to save a changed template; to save it and then pay; to create one. */
export type SendKind = 'pay' | 'edit' | 'edit_and_pay' | 'create';

type PastTransfer = Omit<TransferRequestModel, 'Amount'> & { Amount?: number | string };

export const NotRepeatableText = 'Эту операцию нельзя повторить';

const WRONG_HUB_CODE = -20679;
const PHONE_DIGITS = 10;

/** Leads a transfer from its form to the bank's last word. All that is known of one stands in its form. */
@Service()
export class TransferManagerService extends OperationManagerService<Form> {
  /** An order is on its way, perhaps one whose form has been left. */
  readonly isSending = this.guard.isBusy;

  private readonly _transfers = inject(TransferService);
  private readonly _products = inject(ProductService);
  private readonly _cards = inject(CardService);
  private readonly _credits = inject(CreditService);
  private readonly _history = inject(HistoryService);
  private readonly _templates = inject(TemplateService);
  private readonly _meToMe = inject(MeToMeService);
  private readonly _handed = inject(PaymentStateStore);
  private readonly _signing = inject(CodeSigning);
  private readonly _leaving = inject(PageLeaving);

  initOperation(form: Form): Observable<Form> {
    return this._products.getListForOperation().pipe(
      map((products) => {
        form.offerProducts(products);
        form.initialize();
        return form;
      }),
    );
  }

  /** Fills the form from the past operation that its `TransactionId` names. */
  initializeModelWithHistory(form: Form): Observable<Form> {
    // The statement leaves there whatever was opened last: its recipient may be somebody else. It
    // stays there: the form may have to be built again.
    const opened = this._handed.peek<StatementRecord>(PaymentStateKey.statementItem);
    const item = opened?.Id === form.TransactionId ? opened : undefined;
    return this._history.getById(form.TransactionId ?? '').pipe(
      switchMap((operation) => {
        // The new transfer gets a number of its own.
        form.TransactionId = undefined;
        form.TransferType ??= operation.TransferType as TransferType | undefined;
        form.IsInitializeWithHistory = true;
        if (!form.TransferType) throw HttpError.create(NotRepeatableText);
        if (!item || form.OperType !== 'SBP_TRANSFER') return this._fill(form, operation);
        const { CardPANMasked: MaskedPAN, PayeePhone: Alias = operation.Alias } = item;
        // Without a bank the form would offer the recipient's usual one.
        const { PayeeBankId, PayeeBankTitle } = item.PayeeBankId ? item : operation;
        return this._fill(form, { ...item, MaskedPAN, Alias, PayeeBankId, PayeeBankTitle });
      }),
    );
  }

  initializeModelWithTemplate(form: Form): Observable<Form> {
    return this._templates.getDetailedTemplateById(form.TemplateId ?? '', 'transfer', true).pipe(
      switchMap((template: TransferTemplateModel) => {
        form.TransferType = template.TransferType;
        form.IsInitializeWithTemplate = true;
        return this._fill(form, template).pipe(
          tap(() => {
            if (template.IsSchedule && form instanceof PlannedTransferFormModel) {
              form.fromModelPlanned(template.PlanModel);
            }
          }),
        );
      }),
    );
  }

  /** The card with this identifier, when it is in the client's list or linked to one of their loans. */
  findOwnCard(id: string): Observable<CardModel | undefined> {
    const find = (cards: readonly CardModel[]) => cards.find(({ Id }) => Id === id);
    const linked$ = this._credits.getCreditsWithoutCards().pipe(
      mergeAll(),
      mergeMap(({ CreditId }) => this._credits.getKeptCreditInfo(CreditId)),
      map((details) => find(details?.LinkedCards ?? [])),
      // The card of one loan does not wait for the others.
      first((card) => !!card, undefined),
    );
    const listed$ = this._cards.getCards().pipe(map(find));
    return listed$.pipe(
      orElse(undefined),
      switchMap((card) => (card ? of(card) : linked$)),
      // Without the list nobody knows that the client has no such card.
      switchMap((card) => (card ? of(card) : listed$)),
    );
  }

  /**
   * Keeps the bank field in step with the phone for as long as it is subscribed to. Bank, name and
   * account go with every change of the phone.
   */
  getBankListFPS(form: Form): Observable<never> {
    const { PhoneControl: phone, TgtControl1: bank } = form;
    if (!phone || !(bank instanceof SelectBankControlModel)) return EMPTY;
    const repeated = phone.CurrentValue;
    if (repeated) phone.setReadonly(true);

    return phone.ValueChanges.pipe(
      startWith(phone.CurrentValue),
      // After a failure the same number counts anew, such as a contact that is chosen once more.
      distinctUntilChanged((former, digits) => former === digits && !bank.Missing),
      switchMap((digits) => {
        form.RecipientName = undefined;
        bank.Missing = undefined;
        bank.refreshListItems([]);
        bank.resetValue();
        bank.setReadonly(true);
        bank.setVisibility(digits?.length === PHONE_DIGITS);
        if (digits?.length !== PHONE_DIGITS) return EMPTY;
        return defer(() => this._transfers.lookUpPhone(digits)).pipe(
          retry({
            delay: (error: unknown) => {
              this.modalService.showError(error);
              // Also a repeated transfer's phone: typed once more, it is looked up again.
              phone.setReadonly(false);
              return whenAskedAgain(bank);
            },
          }),
          // The bank of the past transfer is its recipient's, and nobody else's.
          tap((lookup) =>
            offerBanks(form, bank, lookup, digits === repeated ? form.localBank : undefined),
          ),
        );
      }),
      ignoreElements(),
    );
  }

  getBankListMe2Me(form: Form): Observable<void> {
    return this._transfers.getServiceMemberList().pipe(
      map((members) => {
        form.BankList = banksToPullFrom(members);
        form.TgtControl1?.refreshListItems(form.BankList);
        form.TgtControl1?.setReadonly(false);
      }),
    );
  }

  /** Empty for a client without an alias. */
  getPhoneNumberMeToMe(): Observable<string> {
    return this._meToMe.getAliasList().pipe(map((alias) => alias?.Pid?.Id ?? ''));
  }

  getSberHubOptions(): Observable<PartnerBankConfig['sber']> {
    return this._transfers.getPartnerBanks().pipe(map((config) => config?.sber));
  }

  isSberCard(bin: string): Observable<boolean> {
    return this._transfers.isSberCard(bin);
  }

  preCalcFee(form: Form): Observable<FeeAnswer> {
    const { SourceAccount, TransferType, AccountNumber, Amount, Currency, Comment, PAN } =
      form.toModel();
    const fields = { SourceAccount, TransferType, AccountNumber, Amount, Currency, Comment, PAN };
    return this._leaving.unlessLeft(this._transfers.preCalcFee(fields));
  }

  /** Sends at once, and delivers the form when the bank has approved everything that the kind asks for. */
  submit(form: Form, kind: SendKind = 'pay', feeTranId?: string): Observable<Form> {
    if (kind === 'pay') return this._pay(form, feeTranId);
    if (kind !== 'edit_and_pay') return this._save(form, false);
    return this._save(form, true).pipe(switchMap(() => this._pay(form)));
  }

  /**
   * Through the partner's hub: its check, the client's, the code, the payment. Delivers the transfer
   * as it was made. Only a `SberHubCheckRefusal` allows to send the same transfer another way.
   */
  executeSberHubTransfer(form: Form): Observable<TransferRequestModel> {
    // A copy: what is checked is what is paid, and the form's own request learns nothing of the hub.
    const request: TransferRequestModel = {
      ...form.toModel(),
      MessageToPayee: form.MessageControl?.CurrentValue,
    };
    const checked$ = forkJoin([
      this._transfers.transferSberHub(
        this._transfers.prepareSberHubRequestData(request, 'Check'),
        SberHubOperationKind.Check,
      ),
      from(import('./widgets/transfer-confirmation/sber-hub-confirmation-modal')),
    ]);
    return this._leaving.unlessLeft(checked$).pipe(
      switchMap(([check, { SberHubConfirmationModalComponent }]) => {
        request.customerName = check.ExtInfo?.customerName;
        request.Fee = parseAmount(check.Fee);
        request.PayeeBankTitle ||= PARTNER_BANK_TITLE;
        const isTight = form.isMoneyTight(request.Fee);
        return askInModal(
          this.modalService,
          SberHubConfirmationModalComponent,
          [request, isTight],
          { heightModal: 'full' },
        ).pipe(
          switchMap(() => this._guarded(form, () => this._signHubPayment(request, check))),
          map(({ TermTime, Fee = request.Fee, PaymExtId = check.PaymExtId }) => ({
            ...request,
            TermTime,
            Fee,
            RequestId: PaymExtId,
            isSberHub: true,
          })),
        );
      }),
    );
  }

  checkOutTransfer(form: Form): Observable<OutTransferCheckModel | undefined> {
    return this._leaving.unlessLeft(this._transfers.checkOutTransfer(form.toModel()));
  }

  /** A code that is lost moves no money: the dialog says so itself. */
  sendSms(tranId: string): Observable<string | undefined> {
    return this.guard.send(() => this._transfers.sendSms(tranId), {
      movesMoney: false,
      tellsUnknown: false,
    });
  }

  executeOutTransfer(form: Form, code: string): Observable<true> {
    return this._guarded(form, () => this._transfers.executeOutTransfer(form.toModel(), code));
  }

  private _fill(form: Form, record: PastTransfer): Observable<Form> {
    if (form.TransferType === TransferType.FastPaymentSystem && !readPhone(record.Alias)) {
      throw HttpError.create(ForeignPhoneText);
    }
    form.setTransferImage();
    return this.initOperation(form).pipe(tap(() => form.fromModel(setModelFields(record))));
  }

  private _pay(form: Form, feeTranId?: string): Observable<Form> {
    return this.sendForm(form, () => {
      if (form.OperationModel) form.OperationModel.TimeStart = new Date();
      const request = form.toModel();
      if (request.AliasType) request.MessageToPayee = foldMessage(request.MessageToPayee);
      return this._transfers.executeTransfer(request, feeTranId);
    });
  }

  private _save(form: Form, keepOpen: boolean): Observable<Form> {
    const save = () =>
      this.sendForm(form, () => this._transfers.saveTemplate(form.toModel()), {
        isTemplate: true,
        keepOpen,
      }).pipe(
        tap({
          next: () => form instanceof PlannedTransferFormModel && form.takePlanAsSaved(),
          finalize: () => this._transfers.forgetTemplates(),
        }),
      );
    if (!(form instanceof PlannedTransferFormModel) || !form.toModel().IsDeletePlanned) {
      return save();
    }
    const id = form.TemplateId ?? '';
    const cancel = () => this._transfers.deletePlannedTemplate(id);
    return this.cancelSchedule(form, cancel, () => this._transfers.forgetTemplates()).pipe(
      switchMap(() => {
        form.TemplateId = unscheduledTemplateId(id);
        form.isPlanned = false;
        return save().pipe(tellingOfCancelledSchedule());
      }),
    );
  }

  private _signHubPayment(
    request: TransferRequestModel,
    check: SberHubReply,
  ): Observable<SberHubReply> {
    const payment = this._transfers.prepareSberHubRequestData(request, 'Payment', check);
    return this._signing.sign({
      send: () => this._transfers.requestSberHubTransferSign(check.PaymExtId),
      check: (code) => this._transfers.sberHubCheckSign(code, check.PaymExtId),
      order: () => this._transfers.transferSberHub(payment, SberHubOperationKind.Payment),
      wrongCodes: [WRONG_HUB_CODE],
      triesByAttemptNo: true,
    });
  }

  /** What `sendForm` does for the orders that bring a confirmation of their own. */
  private _guarded<Value>(form: Form, order: () => Observable<Value>): Observable<Value> {
    form.OutcomeUnknown = false;
    return this.guard
      .send(order, { form, stale: () => this.refreshTransactionHistory.next() })
      .pipe(
        tap({
          next: () => (form.IsConfirm = true),
          error: (error: HttpError) => (form.OutcomeUnknown = !!error.OutcomeUnknown),
        }),
      );
  }
}

function setModelFields(record: PastTransfer): TransferRequestModel {
  const { Comment, SourceAccount, AccountNumber, PAN, MaskedPAN, TransferType } = record;
  const { PayeeBankId, PayeeBankTitle, Alias, MessageToPayee } = record;
  return Object.assign(
    new TransferRequestModel(),
    { Amount: record.Amount?.toString(), Comment, SourceAccount, AccountNumber, PAN, MaskedPAN },
    { TransferType, PayeeBankId, PayeeBankTitle, Alias, MessageToPayee },
  );
}

/** Says in the field that its banks have not come, and delivers the client's "Повторить". */
function whenAskedAgain(bank: SelectBankControlModel): Observable<void> {
  const asked$ = new Subject<void>();
  const ask = (): void => {
    bank.Missing = undefined;
    asked$.next();
  };
  bank.Missing = { text: 'Не удалось загрузить список банков', retry$: defer(() => of(ask())) };
  return asked$;
}

function offerBanks(
  form: Form,
  bank: SelectBankControlModel,
  lookup: PhoneLookup,
  formerBank: BankOption | undefined,
): void {
  const { members, suggested, recipientName } = banksOfPhone(lookup);
  const { partners } = lookup;
  form.sberOptions = partners?.sber ?? form.sberOptions;
  form.isSberHubEnabled = !!lookup.sberHubEnabled;
  form.RecipientName = recipientName;
  form.BankList = form.BankListNew = members;
  bank.refreshListItems(members);
  bank.replaceOptions({
    readonly: false,
    textSBP: partners?.TextSBP,
    titleSBP: partners?.TitleSBP,
    titleOther: partners?.TitleOther,
    bankPartners: partners?.Banks,
  });
  // A repeated transfer goes where it went before, or wherever the client says.
  const chosen = formerBank ? members.find(({ Id }) => Id === formerBank.Id) : suggested;
  if (chosen) bank.setValue(chosen);
}
