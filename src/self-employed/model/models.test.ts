/*
 * Checks the models of the self-employed section through their public results: what is owed, the
 * line that shares a receipt, and the form for a new one. The form's tests start from a fresh,
 * nearly filled receipt and change one thing at a time, so a failing validity points at that
 * thing. The last group moves the time zone and the clock, because the sale's day depends on the
 * phone while the operation's key must not.
 */
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { StatementOperationModel } from '@bank/history/model/statement-operation-model';
import { SelfEmployedAccrualsAndDebtsModel } from './accruals-and-debts-model';
import { SelfEmployedCheckCreateFormModel } from './check-create-form-model';
import { SelfEmployedReceiptModel } from './receipt-model';
import { SelfEmployedIncomeType } from './records';
import { SelfEmployedUserBankStatusModel } from './user-bank-status-model';

const charge = (dueDate: string, amount: number, statementId?: string) => ({
  id: dueDate,
  dueDate,
  amount,
  statementId,
});

describe('what a self-employed client owes', () => {
  // The first case lists the later charge first, so it passes only if the model sorts by date. In
  // the second, one debt with a payment under way is enough for `debtInProgress`. `toMatchObject`
  // compares just the fields named in a case.
  it.each([
    [
      'the charge that is due first, whatever the others',
      { taxChargeList: [charge('2026-05-25', 900), charge('2026-04-25', 120, '7')], krsbList: [] },
      { accrualsAndDebtsDate: '25.04.2026', accrualsAndDebtsAmount: 120, taxInProgress: true },
    ],
    [
      'a debt without any charge',
      {
        taxChargeList: [],
        krsbList: [
          { id: '1', debt: 10 },
          { id: '2', penalty: 1, statementId: '7' },
        ],
      },
      { noTax: true, debtPenalty: true, debtInProgress: true },
    ],
    [
      'nothing, after an overpayment',
      { taxChargeList: [], krsbList: [{ id: '1', debt: 0, penalty: 0, overpayment: 12 }] },
      { noTax: true, debtPenalty: false },
    ],
    ['nothing, without a record', null, { noTax: true, debtPenalty: false, debtInProgress: false }],
  ])('is %s', (_, record, shown) => {
    expect(new SelfEmployedAccrualsAndDebtsModel(record)).toMatchObject(shown);
  });
});

it('tells the buyer of a receipt in one line', () => {
  const receipt = new SelfEmployedReceiptModel({
    receiptId: '200abc',
    totalAmount: 1500,
    operationTime: '2026-03-09T14:05:00',
    link: 'https://tax.example/200abc',
  });
  receipt.setClient(
    new SelfEmployedUserBankStatusModel({ secondName: 'Орлова', firstName: 'Анна' }),
  );
  // The formatted sum may hold non-breaking spaces, which `\s` matches too; they become plain ones
  // before the comparison.
  expect(receipt.shareInfo.replace(/\s/g, ' ')).toBe(
    'Ваш чек от 09.03.26 14:05, отправитель: Орлова Анна , сумма 1 500,00 ₽, №200abc, https://tax.example/200abc',
  );
});

describe('a new receipt', () => {
  const { Individual, LegalEntity, ForeignAgency } = SelfEmployedIncomeType;
  let form: SelfEmployedCheckCreateFormModel;

  // Fills what a receipt to an individual needs; the quantity keeps its initial 1. Validity then
  // depends on what a test adds.
  beforeEach(() => {
    form = new SelfEmployedCheckCreateFormModel('771503486128');
    form.setFormValue('OperationTime', new Date());
    form.services[0].setFormValue('Name', 'Урок');
    form.services[0].setFormValue('Amount', 150.5);
  });

  // 7707401553 ends in the right check digit: its first nine digits, weighted 2, 4, 10, 3, 5, 9,
  // 4, 6, 8, add up to 157, which leaves 3 when divided by 11. Ending in 4 it fails, and 11 digits
  // are no length for an INN.
  it.each([
    [LegalEntity, { CustomerOrganization: 'ООО «Школа»', Inn: '7707401553' }, true],
    [LegalEntity, { CustomerOrganization: 'ООО «Школа»', Inn: '7707401554' }, false],
    [LegalEntity, { CustomerOrganization: 'ООО «Школа»', Inn: '77074015531' }, false],
    [LegalEntity, { CustomerOrganization: 'ООО «Школа»' }, false],
    [ForeignAgency, { CustomerOrganization: 'School Ltd' }, true],
    [ForeignAgency, {}, false],
    [Individual, {}, true],
  ])('of the source %s takes the buyer %j: %s', (type, buyer, isValid) => {
    // The source comes first, since setting it resets the fields that it hides.
    form.setFormValue('IncomeType', type);
    for (const [name, value] of Object.entries(buyer)) form.setFormValue(name, value);
    expect(form.postIncomeValid).toBe(isValid);
  });

  it('forgets the buyer who is no company any more, and multiplies in kopecks', () => {
    form.setFormValue('IncomeType', LegalEntity);
    form.setFormValue('CustomerOrganization', 'ООО «Школа»');
    form.setFormValue('Inn', '7707401553');
    // Going back to an individual must clear both buyer fields, which the dto then shows as null.
    form.setFormValue('IncomeType', Individual);
    form.services[0].setFormValue('Quantity', '3');

    expect(form.amountAll).toBe(451.5);
    expect(form.toModel()).toMatchObject({
      inn: '771503486128',
      customerInn: null,
      customerOrganization: null,
      services: [{ name: 'Урок', amount: 150.5, quantity: 3 }],
    });
  });

  it.each(['0', '2.5', '-1', ''])('does not take %j for a quantity', (quantity) => {
    form.services[0].setFormValue('Quantity', quantity);
    expect(form.postIncomeValid).toBe(false);
  });

  // The starting price of 150.5 gives way to 1500.5 for roubles or a missing currency, and
  // survives a payment in dollars.
  it.each([
    [undefined, 1500.5],
    ['810', 1500.5],
    // Dollars are for the client to convert: the price stays as it was.
    ['840', 150.5],
  ])(
    'begins with an incoming payment in %s, under whose key it is registered',
    (Currency, amount) => {
      const operation = new StatementOperationModel({
        Pid: { Id: '1' },
        Properties: {
          Title: 'Оплата',
          Description: 'Заказ 15',
          Amount: 1500.5,
          ExecutionDateTime: '2026-03-09T14:05:00',
          BusinessDateTime: '2026-03-08T10:00:00',
        },
      });
      form.fillFromStatement(Object.assign(new StatementItemModel(operation), { Currency }));
      const { statementId, operationTime, services } = form.toModel();
      // The key joins the amount and the moment of execution, read as Moscow time whatever zone
      // the test runs in.
      expect(statementId).toBe(`1500.5_${Date.parse('2026-03-09T14:05:00+03:00')}`);
      // The sale takes the business day, the 8th, and not the 9th, when the operation was
      // executed.
      expect(new Date(operationTime).getDate()).toBe(8);
      expect(services).toEqual([{ name: 'Оплата, Заказ 15', amount, quantity: 1 }]);
    },
  );

  // One zone west of Moscow, Moscow itself and one east of it.
  describe.each(['Europe/Kaliningrad', 'Europe/Moscow', 'Asia/Vladivostok'])('in %s', (zone) => {
    beforeEach(() => {
      vi.stubEnv('TZ', zone);
      // This moment is 00:20 on 18 March in Moscow, but still 23:20 on the 17th in Kaliningrad and
      // already 07:20 on the 18th in Vladivostok. Only `Date` is faked, so real timers go on
      // running.
      vi.useFakeTimers({ now: new Date('2026-03-17T23:20:00+02:00'), toFake: ['Date'] });
    });
    afterEach(() => {
      vi.useRealTimers();
      vi.unstubAllEnvs();
    });

    it('knows money that came after the bank’s midnight by one key, and takes it for a receipt', () => {
      const moment = '2026-03-18T00:10:00';
      const Properties = {
        Title: 'Урок',
        Amount: 100,
        ExecutionDateTime: moment,
        BusinessDateTime: moment,
      };
      // The outer `beforeEach` has built `form` before the clock was set, so its latest day comes
      // from the real date. This test needs a form made under the faked one.
      const today = new SelfEmployedCheckCreateFormModel('771503486128');
      today.fillFromStatement(new StatementItemModel(new StatementOperationModel({ Properties })));
      // In Kaliningrad the payment's day, the 18th, is still tomorrow; without the clamp to the
      // 17th it would lie past the latest day allowed.
      expect(today.postIncomeValid).toBe(true);
      expect(today.toModel().statementId).toBe(`100_${Date.parse(`${moment}+03:00`)}`);
    });
  });
});
