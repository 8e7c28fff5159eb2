import { EMPTY, map, Observable, tap } from 'rxjs';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { TemplatePlanFormModel } from '@bank/templates/model/template-plan-form-model';
import { answerQueries } from './answer-queries';
import { FixedOrderFormModel } from './model/fixed-order-form-model';
import { PastOrder } from './model/past-order';
import { BankRecord } from './model/payment-order-records';
import { ndsControlInit } from './model/vat';
import { OrderAction, PaymentOrderBaseManager } from './payment-order-base-manager';

const placeOf = ({ Location, Address }: BankRecord): string =>
  [Location, Address].filter(Boolean).join(' ');

const item = (value: string | undefined, description?: string): SelectItemModel<string> =>
  new SelectItemModel(value ?? '', value ?? '', description);

/** What the flows of the payment to an account and of the payment to the budget share. */
export abstract class FixedOrderManager<
  Form extends FixedOrderFormModel,
> extends PaymentOrderBaseManager<Form> {
  /** An invalid form shows its errors, and nothing is sent. What the client has confirmed was valid. */
  override submit(
    form: Form,
    action: OrderAction = 'pay',
    templateForm?: TemplatePlanFormModel,
    feeTranId?: string,
    confirmed?: PaymentOrderRequestModel,
  ): Observable<Form> {
    if (!confirmed && !this.checkValid(form)) return EMPTY;
    return super.submit(form, action, templateForm, feeTranId, confirmed);
  }

  protected override initializeWith(form: Form, record: PastOrder): Observable<Form> {
    return this.initOperation(form).pipe(tap(() => form.fromModel(this.setModelFields(record))));
  }

  /** The form with its sources; the dictionaries are still to come. */
  protected build(form: Form): Observable<Form> {
    return this.products.getListForOperation().pipe(
      map((products) => {
        form.offerProducts(products);
        form.initialize();
        this.bankRequisitSubscribersInit(form);
        form.valueChanges<boolean>('WithNds').subscribe(ndsControlInit(form));
        return form;
      }),
    );
  }

  /** The bank can be found by its name, its BIK or its correspondent account. */
  protected bankRequisitSubscribersInit(form: Form): void {
    const search = (
      name: 'BankName' | 'Bik' | 'CorrAccNumber',
      key: 'Name' | 'Bic' | 'Account',
      find: (query: string) => Observable<BankRecord[]>,
      describe: (bank: BankRecord) => string | undefined,
    ): void => {
      const control = form.getControl<Autocomplete>(name);
      let awaited: string | undefined;
      const takeAwaited = (): void => {
        const matching = form.bankList.filter((bank) => bank[key] === awaited);
        if (awaited !== control?.CurrentValue || matching.length !== 1) return;
        awaited = undefined;
        this.setBankSelectItems(form, matching[0]);
      };
      answerQueries(control, {
        find,
        itemOf: (bank) => item(bank[key], describe(bank)),
        found: (banks) => {
          form.bankList = banks;
          takeAwaited();
        },
        chosen: (bank, value) => {
          awaited = bank ? undefined : value;
          if (bank) this.setBankSelectItems(form, bank);
          else takeAwaited();
        },
      });
    };
    search('BankName', 'Name', (query) => this.orders.getBankList(query), placeOf);
    search(
      'Bik',
      'Bic',
      (query) => this.orders.getBankList('', '', query),
      ({ Name }) => Name,
    );
    search(
      'CorrAccNumber',
      'Account',
      (query) => this.orders.getBankList('', '', '', query),
      (bank) => this.describeAccount(bank),
    );
  }

  protected describeAccount({ Name }: BankRecord): string | undefined {
    return Name;
  }

  /** Puts a bank into all three of its fields. */
  protected setBankSelectItems(form: Form, bank: BankRecord): void {
    form.bank = bank;
    const { Bic, Name, Account } = bank;
    const values = {
      Bik: item(Bic, Name),
      BankName: item(Name, placeOf(bank)),
      CorrAccNumber: item(Account || '0', placeOf(bank)),
    };
    for (const [name, chosen] of Object.entries(values)) {
      const control = form.getControl<Autocomplete>(name);
      if (control?.CurrentValue === chosen.Value) continue;
      control?.setItems([Object.assign(chosen, { RelatedData: bank })]);
      control?.setValue(chosen.Value);
    }
  }
}
