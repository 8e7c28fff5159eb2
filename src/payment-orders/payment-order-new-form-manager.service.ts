import { inject, Service } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  finalize,
  forkJoin,
  map,
  Observable,
  of,
  startWith,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { answerQueries, codeOrTitle } from './answer-queries';
import { wireBank, wireBik } from './fields/bank-fields';
import { wireGround } from './fields/ground-field';
import { wireOwnAccount } from './fields/own-account-field';
import { suggestPurpose, wirePurpose } from './fields/purpose-field';
import { checkKpp, wireRecipient } from './fields/recipient-fields';
import { ClientName } from './model/client-names';
import { PastOrder } from './model/past-order';
import { PaymentOrderFieldsModel } from './model/payment-order-fields-model';
import { PaymentOrderNewFormModel as Form } from './model/payment-order-new-form-model';
import { CodeRecord } from './model/payment-order-records';
import { codeItem } from './model/payment-order-tax-form-model';
import { ndsControlInit } from './model/vat';
import { PaymentOrderBaseManager } from './payment-order-base-manager';

/** The bank has nothing to say: no dialog, though the screen shows that the fields are missing. */
const SILENT = '204';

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
      form.fieldSet = 'asked';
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
        if (products) form.offerProducts(products);
        form.clientInn = client.inn;
        const built = form.initialize(answer.fields, !!form.qrText, choosesPrimary);
        form.setAmountParams();
        answer.fillLists();
        for (const control of built) this._wire(form, control, client);
        // The bank's answer may have made it required again for one who has none.
        checkKpp(form, true);
        suggestPurpose(form);
        form.showRecipient();
        form.fieldSet = 'here';
        return form;
      }),
      finalize(() => {
        if (form.loading) form.fieldSet = 'missing';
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
        return wireBik(form, control as Autocomplete, this.orders);
      case 'BankName':
        return wireBank(form, control as Autocomplete, 'Name', (query) =>
          this.orders.getBankList(query),
        );
      case 'CorrAccNumber':
        // At a settlement centre the key of the recipient's account depends on it.
        control.ValueChanges.subscribe(() => form.check('BeneficiaryAccNumber'));
        return wireBank(form, control as Autocomplete, 'Account', (query) =>
          this.orders.getBankList('', '', '', query),
        );
      case 'InnRecipient':
        return wireRecipient(form, control as Autocomplete, this.orders);
      case 'Comment':
        return wirePurpose(control as Autocomplete);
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
        return wireGround(form, control);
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
        return wireOwnAccount(form, control, client, this.modalService);
    }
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
}
