import { map, Observable } from 'rxjs';
import { StringAutocompleteInputControlModel as Autocomplete } from '@bank/forms/model/string-autocomplete-input-control-model';
import { answerQueries } from '../answer-queries';
import { textItem } from '../model/field-control';
import { PaymentOrderNewFormModel as Form } from '../model/payment-order-new-form-model';
import { BankRecord } from '../model/payment-order-records';
import { readBanks } from '../model/suggested-banks';
import { PaymentOrderService } from '../payment-order.service';

/** Name and account of a bank go with its BIK. */
export function wireBik(form: Form, control: Autocomplete, orders: PaymentOrderService): void {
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
    find: (query) => orders.getBankListDadata(query).pipe(map(readBanks)),
    itemOf: ({ Bic, Name }) => textItem(Bic, Name),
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

/** A bank that the BIK doesn't settle is found by its name or its account. */
export function wireBank(
  form: Form,
  control: Autocomplete,
  key: 'Name' | 'Account',
  find: (query: string) => Observable<BankRecord[]>,
): void {
  const placeOf = ({ Location, Address }: BankRecord): string =>
    [Location, Address].filter(Boolean).join(' ');
  answerQueries(control, {
    find,
    itemOf: (bank) => textItem(bank[key], key === 'Name' ? placeOf(bank) : bank.Name),
    chosen: (bank) => bank && form.setBank(bank),
  });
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
