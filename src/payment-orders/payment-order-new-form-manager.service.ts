import { inject, Service } from '@angular/core';
import {
  catchError,
  defer,
  distinctUntilChanged,
  EMPTY,
  finalize,
  forkJoin,
  map,
  Observable,
  of,
  skip,
  startWith,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ButtonModel } from '@bank/core/modal/button-model';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { PaymentHeaderModel } from '@bank/payments/engine/model/payment-header-model';
import { OwnAccountSuggestionMessage } from '@bank/transfers/model/own-account-suggestion-message';
import { answerQueries, codeOrTitle } from './answer-queries';
import { ClientName, fullName, getClientNameVariations, plainName } from './model/client-names';
import { PastOrder } from './model/past-order';
import { PaymentDirection, PaymentOrderFieldsModel } from './model/payment-order-fields-model';
import { PaymentOrderNewFormModel as Form } from './model/payment-order-new-form-model';
import { BankRecord, CodeRecord } from './model/payment-order-records';
import { codeItem } from './model/payment-order-tax-form-model';
import { checkInnRecipient } from './model/recipient-kpp';
import { PartyRecord, readBanks, readParties } from './model/suggested-banks';
import { ndsControlInit } from './model/vat';
import { PaymentOrderBaseManager } from './payment-order-base-manager';

const PurposeOfPayment = [
  'Перевод собственных средств',
  'Оплата по договору',
  'Пополнение счёта',
  'Оплата заказа',
  'Погашение кредита',
];

const usualPurposes: Partial<Record<string, string>> = {
  [PaymentDirection.Legal]: 'Оплата по договору',
  [PaymentDirection.Individual]: 'Перевод собственных средств',
};

/** The bank has nothing to say: no dialog, though the screen shows that the fields are missing. */
const SILENT = '204';

const item = (value = '', description?: string): SelectItemModel<string> =>
  new SelectItemModel(value, value, description);

/** Leads a payment by bank details, whose fields the bank decides. */
@Service()
export class PaymentOrderNewFormManagerService extends PaymentOrderBaseManager<Form> {
  private readonly _user = inject(UserService);

  /** A payment from a scanned code has its text in the form's `qrText`. */
  override initializeModel(form: Form): Observable<Form> {
    this._followDirection(form);
    return this.initOperation(form);
  }

  /** Loads a set of fields for what has been entered so far. Until it comes, nothing can be paid. */
  override initOperation(form: Form, choosesPrimary = true): Observable<Form> {
    return defer(() => {
      form.loading = form.isFieldSetMissing = true;
      return forkJoin({
        products: form.Initialized ? of(null) : this.products.getListForOperation(),
        client: this._client(),
        answer: this.orders
          .getPaymentOrderFields(
            form.takeQuestion(),
            form.paymentDirection,
            form.qrText,
            // The first set is the same for everybody: nothing of the template stands in it yet.
            form.InitializedWithTemplate && form.Initialized,
          )
          .pipe(switchMap((answer) => this._withDictionaries(form, answer))),
      });
    }).pipe(
      map(({ products, client, answer }) => {
        form.loading = form.isRebuilding = false;
        if (products) form.setSrcProducts(products.AllProducts);
        form.clientInn = client.inn;
        const built = form.initialize(answer.fields, !!form.qrText, choosesPrimary);
        form.setAmountParams();
        answer.fillLists();
        for (const control of built) this._wire(form, control, client);
        // The bank's answer may have made it required again for one who has none.
        this._checkKpp(form, true);
        this._setPurposeOfPayment(form);
        showRecipient(form);
        form.isFieldSetMissing = false;
        return form;
      }),
      finalize(() => {
        form.loading = false;
        form.answered$.next();
      }),
    );
  }

  /** The form has been left: nothing more is loaded for it. */
  destroyModelSubscribers(form: Form | undefined): void {
    form?.destroy$.next();
  }

  protected override initializeWith(form: Form, record: PastOrder): Observable<Form> {
    this._followDirection(form);
    return this.initOperation(form, false).pipe(
      tap(() => form.fromModel(this.setModelFields(record))),
    );
  }

  private _followDirection(form: Form): void {
    const failed = (error: HttpError): Observable<never> => {
      if (String(error.ErrorCode) !== SILENT) this.modalService.showError(error);
      return EMPTY;
    };
    form.allRightSubscriber
      .pipe(
        switchMap(() => this.initOperation(form).pipe(catchError(failed))),
        takeUntil(form.destroy$),
      )
      .subscribe();
  }

  /** Their name and INN may have to stand in the order. */
  private _client(): Observable<ClientName & { inn?: string }> {
    const kept = this._user.getClientBaseInfoState();
    return kept?.surname ? of(kept) : this._user.getClientBaseInfo();
  }

  /** Lists that the field set has left to the bank's dictionaries. */
  private _withDictionaries(
    form: Form,
    fields: PaymentOrderFieldsModel,
  ): Observable<{ fields: PaymentOrderFieldsModel; fillLists: () => void }> {
    const isMissing = (id: string): boolean =>
      fields.paymentAttributesOut.some((one) => one.id === id && !rowsOf(one.options).length);
    const offer = (name: string, codes: readonly CodeRecord[]): void => {
      const control = form.getControl<SelectControlModel | Autocomplete>(name);
      if (codes.length) control?.setItems(codes.map(codeItem));
    };
    return forkJoin({
      rates: isMissing('Nds') ? this.orders.ndsDictionaryRequest() : of(null),
      reasons: isMissing('Ground') ? this.orders.getOrderReasonList() : of([]),
      documents: isMissing('taxDocType') ? this.orders.getPayerDocumentTypeList() : of([]),
    }).pipe(
      map(({ rates, reasons, documents }) => ({
        fields,
        fillLists: () => {
          if (rates) form.setVatRates(rates);
          offer('Ground', reasons);
          offer('taxDocType', documents);
        },
      })),
    );
  }

  /** What a field looks up, and what follows from it. It lives as long as the control. */
  private _wire(form: Form, control: ControlModel, client: ClientName): void {
    switch (control.Name) {
      case 'Bik':
        return this._wireBik(form, control as Autocomplete);
      case 'BankName':
        return this._wireBank(control as Autocomplete, form, 'Name', (query) =>
          this.orders.getBankList(query),
        );
      case 'CorrAccNumber':
        // At a settlement centre the key of the recipient's account depends on it.
        control.ValueChanges.subscribe(() => form.check('BeneficiaryAccNumber'));
        return this._wireBank(control as Autocomplete, form, 'Account', (query) =>
          this.orders.getBankList('', '', '', query),
        );
      case 'InnRecipient':
        return this._wireRecipient(form, control as Autocomplete);
      case 'Comment':
        return this._wirePurpose(control as Autocomplete);
      case 'Kbk':
        answerQueries(control as Autocomplete, {
          find: (query) => this._findKbk(form, query),
          itemOf: codeItem,
        });
        return;
      case 'Oktmo':
        answerQueries(control as Autocomplete, {
          find: (query) => this.orders.getOKTMOList(...codeOrTitle(query)),
          itemOf: codeItem,
        });
        return;
      case 'Ground':
        // When it is drawn, the list announces its choice once more: the record's is no change.
        control.ValueChanges.pipe(
          startWith(form.DefModel && control.CurrentValue),
          distinctUntilChanged(),
          skip(1),
        ).subscribe(documentOfGround(form));
        return;
      case 'Inn':
      case 'taxDocNumber':
        control.ValueChanges.subscribe(() => form.check('Uin'));
        return;
      case 'WithNds':
        control.ValueChanges.pipe(startWith(control.CurrentValue)).subscribe(
          ndsControlInit(form, true),
        );
        return;
      case 'Me2Me':
        return this._wireOwnAccount(form, control, client);
    }
  }

  private _wireBik(form: Form, control: Autocomplete): void {
    let answered = { query: '', isFailed: false };
    const take = (bank: BankRecord): void =>
      form.setBank({ ...bank, Account: meantAccount(form, bank) });
    const settle = (): void => {
      const bik = control.CurrentValue;
      if (!bik || bik === form.bik) return;
      const bank = form.bankList.find(({ Bic }) => Bic === bik);
      if (bank) take(bank);
      else if (answered.query === bik && answered.isFailed) form.setBank(savedBank(form, bik));
      else if (answered.query === bik) {
        form.unknownBik = bik;
        form.check('Bik');
      }
    };
    answerQueries(control, {
      find: (query) => this.orders.getBankListDadata(query).pipe(map(readBanks)),
      itemOf: ({ Bic, Name }) => item(Bic, Name),
      found: (banks, query, isFailed) => {
        form.bankList = banks;
        answered = { query, isFailed };
        settle();
      },
      chosen: (bank) => (bank ? take(bank) : settle()),
    });
    // Name and account of the former bank go at once, also of one that was picked by its name.
    let former = control.CurrentValue;
    control.ValueChanges.subscribe((bik) => {
      const isAnother = bik !== (form.bik || former);
      // First: the form checks the field again, which announces its value once more.
      former = bik;
      if (isAnother) form.setBank(undefined);
    });
  }

  private _wireBank(
    control: Autocomplete,
    form: Form,
    key: 'Name' | 'Account',
    find: (query: string) => Observable<BankRecord[]>,
  ): void {
    const placeOf = ({ Location, Address }: BankRecord): string =>
      [Location, Address].filter(Boolean).join(' ');
    answerQueries(control, {
      find,
      itemOf: (bank) => item(bank[key], key === 'Name' ? placeOf(bank) : bank.Name),
      chosen: (bank) => bank && form.setBank(bank),
    });
  }

  /** Name and KPP come with the INN. They go with it, too, but for a name that the client has typed. */
  private _wireRecipient(form: Form, control: Autocomplete): void {
    let former = control.CurrentValue;
    let parties: PartyRecord[] = [];
    const take = (party: PartyRecord | undefined): void => {
      // With another account the field is gone, though its last search may go on.
      if (!party || form.getControl('InnRecipient') !== control) return;
      setGiven(form, 'Kpp', party.Kpp);
      setGiven(form, 'Addressee', party.Addresse);
      this._checkKpp(form);
    };
    const takeOnly = (): void => {
      const matching = parties.filter(({ Inn }) => Inn === control.CurrentValue);
      if (matching.length === 1 && !form.getFormValue('Addressee')) take(matching[0]);
    };
    answerQueries(control, {
      find: (query) => this.orders.getInnListDadata(query).pipe(map(readParties)),
      itemOf: ({ Inn, Addresse }) => item(Inn, Addresse),
      found: (found) => {
        parties = found;
        takeOnly();
      },
      chosen: (party) => (party ? take(party) : takeOnly()),
    });
    control.ValueChanges.subscribe((inn) => {
      if (inn === former) return;
      if (former && !form.isFilling) {
        for (const name of ['Kpp', 'Addressee']) {
          if (!form.getControl(name)?.Control.dirty) setGiven(form, name, '');
        }
      }
      former = inn;
      this._checkKpp(form);
    });
    this._checkKpp(form);
  }

  private _checkKpp(form: Form, keepsValue = form.isFilling): void {
    const [inn, kpp] = [form.getControl('InnRecipient'), form.getControl('Kpp')];
    if (inn && kpp) checkInnRecipient(inn, kpp, keepsValue);
  }

  private _wirePurpose(control: Autocomplete): void {
    const offer = (purposes: readonly string[]): void =>
      control.setItems(purposes.map((purpose) => item(purpose)));
    offer(PurposeOfPayment);
    control.onChageQuery.subscribe((query) =>
      offer(
        PurposeOfPayment.filter(
          (purpose) => !query || query === control.CurrentValue || purpose.includes(query),
        ),
      ),
    );
  }

  /** Fills a purpose that nobody has written yet; what is usual elsewhere is no purpose of a tax. */
  private _setPurposeOfPayment(form: Form): void {
    const purpose = form.getControl('Comment');
    const usual = usualPurposes[form.paymentDirection] ?? '';
    if (!purpose || form.qrText || form.DefModel) return;
    const isUnwritten = !purpose.CurrentValue || purpose.CurrentValue === form.usualPurpose;
    if (isUnwritten && !purpose.Control.dirty) purpose.setValue(usual, true, false);
    form.usualPurpose = usual;
  }

  private _findKbk(form: Form, query: string): Observable<CodeRecord[]> {
    const sought = normalizeForSearch(query);
    const codes$ = form.kbkList.length ? of(form.kbkList) : this.orders.getKBKList();
    return codes$.pipe(
      tap((codes) => (form.kbkList = codes)),
      map((codes) =>
        codes.filter(({ Code, Title = '' }) =>
          normalizeForSearch(`${Code} ${Title}`).includes(sought),
        ),
      ),
    );
  }

  /** A payment to the client's own account is free: it is offered to whoever types their own name. */
  private _wireOwnAccount(form: Form, me2me: ControlModel, client: ClientName): void {
    const names = getClientNameVariations(client);
    const recipient = form.getControl('Addressee');
    if (!recipient) return;
    /** Whom the money was for before the switch was turned on. */
    let former: string | undefined;
    me2me.ValueChanges.pipe(startWith(me2me.CurrentValue)).subscribe((isOn: boolean) => {
      recipient.setReadonly(isOn);
      if (isOn) {
        former ??= String(recipient.CurrentValue ?? '');
        recipient.setValue(fullName(client));
      } else if (former !== undefined) {
        recipient.setValue(former, true, !!former);
        former = undefined;
      }
      showRecipient(form);
    });
    recipient.OnBlur.subscribe(() => {
      const typed = plainName(String(recipient.CurrentValue ?? ''));
      if (recipient.Readonly || form.isOwnAccountOffered || !names.includes(typed)) return;
      form.isOwnAccountOffered = true;
      this._openNoFeeSuggestionModal(me2me);
    });
  }

  private _openNoFeeSuggestionModal(me2me: ControlModel): void {
    const { title, message, acceptButtonText } = OwnAccountSuggestionMessage;
    const accept = new ButtonModel(acceptButtonText);
    accept.onClick = () => me2me.setValue(true);
    this.modalService.showConfirmNew(title, accept, null, message);
  }
}

/** Above a template, whose fields don't say whom the money goes to. */
function showRecipient(form: Form): void {
  if (!form.InitializedWithTemplate) return;
  const [title, type] = [form.getTitle(), form.getType()];
  form.headerModel = PaymentHeaderModel.fromPaymentOrder({ title, type });
}

/** A value that the client has not typed. */
function setGiven(form: Form, name: string, value: string): void {
  const control = form.getControl(name);
  control?.setValue(value, true, false);
  control?.Control.markAsPristine();
}

/** The bank could not be looked up: the client enters its name and account, unless the order or the scanned code has them. */
function savedBank(form: Form, bik: string): BankRecord {
  const { FIELD_14, FIELD_13, FIELD_15 } = form.DefModel ?? {};
  const isOrders = FIELD_14 === bik;
  const Name = isOrders ? FIELD_13 : form.getFormValue<string>('BankName');
  const Account = isOrders ? FIELD_15 : form.getFormValue<string>('CorrAccNumber');
  return { Bic: bik, Name, Account, Type: !Name || !Account };
}

/** Of a bank's several accounts, the field, or else the past order, says which one is meant. The bank may have closed it since. */
function meantAccount(form: Form, { Bic = '', Account, Accounts = [] }: BankRecord): string {
  const said = form.getFormValue<string>('CorrAccNumber') || savedBank(form, Bic).Account;
  return (said && Accounts.includes(said) ? said : Account) || said || '';
}

/**
 * Some grounds have no document, or one without a date. With another ground, what stood there before
 * comes back. With its own ground, which the list announces as it is drawn, a scanned bill keeps what
 * it names.
 */
function documentOfGround(form: Form): (ground: string) => void {
  const withoutIt = { taxDocNumber: ['ТП', 'ЗД'], taxDocDate: ['БФ', 'ЗТ', 'ЗД'] };
  const former = new Map<string, unknown>();
  const scanned = form.qrText && form.getFormValue<string | null>('Ground');
  const named = Object.keys(withoutIt).filter(
    (name) => (form.getFormValue<unknown>(name) || '0') !== '0',
  );
  return (ground) => {
    if (form.isFilling) return;
    for (const [name, grounds] of Object.entries(withoutIt)) {
      const value = form.getFormValue<unknown>(name);
      const isNamed = ground === scanned && named.includes(name);
      if (grounds.includes(ground) && !isNamed) {
        if (value !== '0' || !former.has(name)) former.set(name, value);
        form.setFormValue(name, '0');
      } else {
        if (value === '0' && former.has(name)) form.setFormValue(name, former.get(name));
        former.delete(name);
      }
    }
  };
}
