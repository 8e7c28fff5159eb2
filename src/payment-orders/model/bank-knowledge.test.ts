import { BankKnowledge } from './bank-knowledge';

const fields = [
  { id: 'Bik', direction: true },
  { id: 'BeneficiaryAccNumber', direction: true },
  { id: 'Amount', direction: true },
  { id: 'InnRecipient', important: true },
  { id: 'Uin', important: true },
  { id: 'Comment', important: true },
  { id: 'Ground', required: true },
];

describe('what the bank knows of a payment', () => {
  const told = { Bik: '044525000', BeneficiaryAccNumber: '40817', InnRecipient: '7707401553' };
  let form: Record<string, unknown>;
  let bank: BankKnowledge;

  /** The bank has been asked with these values, and has answered. */
  beforeEach(() => {
    form = { ...told, Comment: 'Аренда', Amount: 100 };
    bank = new BankKnowledge((id) => form[id]);
    bank.fields = fields;
    bank.ask();
    bank.learn();
  });

  it.each([
    ['nothing new', {}, 'never'],
    ['another sum, or a field that is only filled in', { Amount: 200, Ground: 'ТП' }, 'never'],
    ['another purpose', { Comment: 'Ремонт' }, 'once complete'],
    ['a first UIN', { Uin: '0730' }, 'at once'],
    ['another recipient', { InnRecipient: '2901103661' }, 'at once'],
    ['no recipient any more', { InnRecipient: '' }, 'at once'],
    ['another account', { BeneficiaryAccNumber: '40802' }, 'for another direction'],
  ])('%s: it is asked again %s', (_, change, when) => {
    Object.assign(form, change);
    const asked = bank.isDirectionNew
      ? 'for another direction'
      : bank.hasNews(false)
        ? 'at once'
        : bank.hasNews(true)
          ? 'once complete'
          : 'never';
    expect(asked).toBe(when);
  });

  it('keeps to a refusal until that value changes, or another one that it knew', () => {
    bank.ask();
    bank.refuse('InnRecipient', 'Счет закрыт');
    bank.learn();
    const objection = () => bank.objectionTo('InnRecipient', form['InnRecipient']);
    expect(objection()).toBe('Счет закрыт');
    form['Amount'] = 200;
    expect(objection()).toBe('Счет закрыт');
    form['Comment'] = 'Ремонт';
    expect(objection()).toBeUndefined();
    Object.assign(form, { Comment: 'Аренда', InnRecipient: '2901103661' });
    expect(objection()).toBeUndefined();
  });
});
