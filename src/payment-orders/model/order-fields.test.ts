import { OrderFields } from './order-fields';
import { PaymentOrderFieldAttribute as Attribute } from './payment-order-fields-model';

const common: Attribute[] = [
  { id: 'Bik', direction: true },
  { id: 'BeneficiaryAccNumber', direction: true },
  { id: 'Amount', direction: true },
];
const company: Attribute[] = [
  ...common,
  { id: 'InnRecipient', important: true },
  { id: 'Addressee', important: true },
  { id: 'Kpp' },
  { id: 'Uin', important: true },
  { id: 'Comment', important: true },
  { id: 'Ground', required: true },
];

describe('the fields of a payment', () => {
  let fields: OrderFields;

  const read = (id: string): unknown =>
    fields.controls.find(({ Name }) => Name === id)?.CurrentValue;
  const enter = (values: Record<string, string>): void => {
    for (const control of fields.controls) {
      if (control.Name in values) control.setValue(values[control.Name]);
    }
  };
  const answer = (set: Attribute[], defaults: Record<string, string> = {}): void => {
    fields.take(
      set.map((one) => ({ keyboard: 'text', ...one, defaultvalue: defaults[one.id] })),
      { sources: [], choosesPrimary: false },
    );
  };
  /** The bank is asked, and has answered. */
  const ask = (set: Attribute[], defaults?: Record<string, string>): void => {
    fields.ask();
    answer(set, defaults);
  };

  beforeEach(() => {
    fields = new OrderFields(() => undefined);
    ask(common);
    enter({ Bik: '044525000', BeneficiaryAccNumber: '40702' });
    ask(company, { Comment: 'Оплата' });
    enter({ InnRecipient: '7707401553', Addressee: 'Ромашка', Comment: 'Аренда', Amount: '100' });
    ask(company);
  });

  it.each([
    ['nothing new', {}, 'never'],
    ['another sum, or a field that is only filled in', { Amount: '200', Ground: 'ТП' }, 'never'],
    ['another purpose', { Comment: 'Ремонт' }, 'once complete'],
    ['a first UIN', { Uin: '0730' }, 'at once'],
    ['another recipient', { InnRecipient: '2901103661' }, 'at once'],
    ['no recipient any more', { InnRecipient: '' }, 'at once'],
    ['another account', { BeneficiaryAccNumber: '40802' }, 'for another direction'],
  ])('%s: the bank is asked again %s', (_, change, when) => {
    enter(change);
    const asked = fields.isAccountNew
      ? 'for another direction'
      : fields.hasNews(false)
        ? 'at once'
        : fields.hasNews(true)
          ? 'once complete'
          : 'never';
    expect(asked).toBe(when);
  });

  it('takes name and KPP with an answer, but not beside an INN that was entered meanwhile', () => {
    const details = { Addressee: 'ООО «Ромашка»', Kpp: '770801001' };
    fields.ask();
    enter({ InnRecipient: '2901103661' });
    answer(company, details);
    expect(['Addressee', 'Kpp'].map(read)).toEqual(['Ромашка', '']);
    ask(company, details);
    expect(['Addressee', 'Kpp'].map(read)).toEqual(Object.values(details));
  });

  it('keeps an account that was corrected while the bank was looking, though the answer repeats the former', () => {
    fields.ask();
    enter({ BeneficiaryAccNumber: '40802' });
    answer(company, { BeneficiaryAccNumber: '40702' });
    expect(read('BeneficiaryAccNumber')).toMatch(/^40802/);
  });

  it('counts no answer for the present account that was about a recipient forgotten meanwhile', () => {
    fields.ask();
    enter({ BeneficiaryAccNumber: '40802' });
    fields.forgetRecipient();
    enter({ BeneficiaryAccNumber: '40702' });
    answer(company, { Addressee: 'ООО «Ромашка»' });
    expect(fields.isRecipientNew).toBe(true);
    ask(company);
    expect(fields.isRecipientNew).toBe(false);
  });

  it.each([
    ['what was entered', 'Аренда', 'Аренда'],
    ['nothing else, so that it follows what is usual now', 'Оплата', 'Налог'],
  ])('keeps of the purpose with another account %s', (_, entered, kept) => {
    enter({ BeneficiaryAccNumber: '40802', Comment: entered });
    fields.forgetRecipient();
    expect(['Bik', 'Comment'].map(read)).toEqual(['044525000', undefined]);
    ask(company, { Comment: 'Налог' });
    expect(['Comment', 'Addressee', 'InnRecipient'].map(read)).toEqual([kept, '', '']);
  });

  it('keeps to a refusal until that value changes, or another one that the bank knows', () => {
    ask(company.map((one) => (one.id === 'InnRecipient' ? { ...one, error: 'Счет закрыт' } : one)));
    const objection = (): unknown => {
      fields.checkRefused();
      return fields.controls.find(({ Name }) => Name === 'InnRecipient')?.errors;
    };
    const refused = { refused: { message: 'Счет закрыт' } };
    expect(objection()).toEqual(refused);
    enter({ Amount: '200' });
    expect(objection()).toEqual(refused);
    enter({ Comment: 'Ремонт' });
    expect(objection()).toBeNull();
    enter({ Comment: 'Аренда', InnRecipient: '2901103661' });
    expect(objection()).toBeNull();
  });
});
