import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { AppOptions } from '@bank/core/settings/app-options';
import { AppOptionsPreset } from '@bank/core/settings/app-options-preset';
import { MeToMeService } from '@bank/fps/me-to-me.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { TransferFormState } from './model/handed-state';
import { giveCode, lastCode, pressEnter } from './testing/client-steps';
import { TransferService } from './transfer.service';
import { TransferChoiceManagerService } from './transfer-choice-manager.service';

interface Road {
  name: string;
  address: string;
  handed?: TransferFormState;
  typed?: [label: string, text: string];
  /** What stands in each dialog before the code, and the button that leads on. */
  questions: [text: string, button: string][];
  code?: { label: string; button: string; wrong: string };
  /** In kopecks, of a transfer of 100 ₽. */
  fee?: number;
  /** What the client is told when the source covers the amount, but not its fee. */
  shortOfFee?: string;
}

interface Books {
  accounts: { number: string; balance: number; available: number }[];
}

const DONE = 'Операция прошла успешно';
const TIGHT = 'Недостаточно средств';
const DETAILS = 'models/transaction-history server/getTransactionData';
const CODE_ANSWER = 'system/refinements server/processRefinement';
const BY_PHONE = 'phone/fast-payment-system';
const PYOTR = 'Пётр Сергеевич И.';
/** In a road's address or fields: the client's second account, and another client's first. */
const [OWN, OTHERS] = ['OWN', 'OTHERS'];

const check: Road['questions'] = [['Проверьте введенные данные', 'Подтвердить']];
const code = { label: 'Цифра 1', button: 'Подтвердить', wrong: 'Введен неверный код' };
const partner = { Id: '100000000111', Title: 'Сбербанк', GroupName: 'bank', ImageSrc: '' } as const;

const roads: Road[] = [
  { name: 'between own accounts', address: `create/my-account?tgtId=${OWN}`, questions: check },
  {
    name: 'to an account',
    address: 'internal/to-account',
    typed: ['Счет зачисления', OTHERS],
    questions: check,
    code,
  },
  {
    name: 'to a card',
    address: 'external/to-card',
    typed: ['Карта зачисления', '4111 1111 1111 1111'],
    questions: check,
    code,
    fee: 3000,
    shortOfFee: TIGHT,
  },
  {
    name: "by phone to this bank's client",
    address: BY_PHONE,
    typed: ['Телефон получателя', '+7 921 555-44-18'],
    questions: [[`Получатель перевода - ${PYOTR}`, 'Подтвердить']],
    code,
  },
  {
    name: 'by phone to another bank',
    address: BY_PHONE,
    typed: ['Телефон получателя', '+7 913 555-70-81'],
    questions: [['Елена Викторовна С.', 'Подтвердить']],
    code,
    shortOfFee: 'На счёте недостаточно средств',
  },
  {
    name: "through the partner's hub",
    address: BY_PHONE,
    handed: { phone: '9104427581', bankId: partner.Id, bankList: [partner], sberHubEnabled: true },
    questions: check,
    code,
    fee: 50,
    shortOfFee: TIGHT,
  },
  {
    name: 'through the card network',
    address: 'visa/visa-service',
    typed: ['Телефон получателя', '79215554418'],
    questions: [[PYOTR, 'Подтвердить']],
    code,
  },
  {
    name: 'abroad',
    address: 'kgz-create',
    typed: ['Номер телефона получателя', '996555214365'],
    questions: [['Нурлан Асанович Т.', 'Продолжить']],
    code: { label: 'Sms-код', button: 'Отправить', wrong: 'Неверный код' },
  },
];

const roadNamed = (name: string): Road => roads.filter((road) => road.name === name)[0];

describe('a transfer', () => {
  const cabinet = new Cabinet();
  const accounts = async (login = 'demo') =>
    (await cabinet.bank.look<Books>(`books/${login}`)).accounts;
  const isSendable = () => cabinet.button('Перевести')?.disabled === false;
  const isFormFree = () => cabinet.has('transfer-form:not([inert])');
  const hasDialog = () => cabinet.has('[role="dialog"], [role="alertdialog"]');
  let source: Books['accounts'][0];

  const debited = async () => {
    const [{ balance }] = (await accounts()).filter(({ number }) => number === source.number);
    return source.balance - balance;
  };

  async function fillIn({ address, handed, typed }: Road, amount = '100'): Promise<void> {
    const [[, own], [others]] = [await accounts(), await accounts('second')];
    const path = `/cabinet/transfer/${address.replace(OWN, own.number)}`;
    const query = `${path.includes('?') ? '&' : '?'}srcId=${source.number}`;
    await TestBed.inject(Router).navigateByUrl(path + query, { state: handed });
    if (typed) await cabinet.fill(typed[0], typed[1].replace(OTHERS, others.number));
    await cabinet.fill('Сумма', amount);
    await cabinet.until(() => expect(isSendable()).toBe(true));
  }

  async function answer(questions: Road['questions']): Promise<void> {
    for (const [text, button] of questions) {
      await cabinet.until(() => expect(cabinet.texts('[role*="dialog"]').join()).toContain(text));
      await cabinet.tap(button);
    }
  }

  async function closeDialog(): Promise<void> {
    await cabinet.until(() => expect(hasDialog() && !cabinet.has('.is-opening')).toBe(true));
    cabinet.back();
    await cabinet.until(() => expect([hasDialog(), isFormFree()]).toEqual([false, true]));
  }

  beforeEach(async () => {
    AppOptions.setOptions(AppOptionsPreset);
    await cabinet.enter('demo', '/cabinet/transfer');
    [source] = await accounts();
  });

  describe.each(roads)('$name', (road) => {
    it('moves nothing at a closed dialog or a wrong code, and goes once by doubled Enters', async () => {
      await fillIn(road);
      await cabinet.tap('Перевести');
      await closeDialog();

      if (road.code) {
        await cabinet.tap('Перевести');
        await answer(road.questions);
        await cabinet.fill(road.code.label, '');
        const wrong = (await lastCode(cabinet)) === '0000' ? '1111' : '0000';
        await cabinet.fill(road.code.label, wrong);
        await cabinet.tap(road.code.button);
        await cabinet.sees(road.code.wrong);
        await closeDialog();
      }
      expect([await debited(), cabinet.text.includes(DONE)]).toEqual([0, false]);

      const codes = async () => (await cabinet.bank.look<unknown[]>('messages')).length;
      const codesBefore = await codes();
      pressEnter(cabinet.all('transfer-form input').at(-1), 2);
      if (road.code) {
        await answer(road.questions);
        await cabinet.fill(road.code.label, '');
        await cabinet.fill(road.code.label, await lastCode(cabinet));
        expect(await codes()).toBe(codesBefore + 1);
        await cabinet.until(() =>
          expect(cabinet.button(road.code?.button ?? '')?.disabled).toBe(false),
        );
        pressEnter(cabinet.all('[role="dialog"] input').at(-1), 2);
      } else {
        await cabinet.sees(check[0][0]);
        await cabinet.until(() => expect(cabinet.has('.is-opening')).toBe(false));
        pressEnter(document.body, 2);
      }
      await cabinet.sees(DONE);
      await cabinet.until(() =>
        expect(cabinet.texts('transfer-result').join()).toMatch(/комисси/i),
      );
      expect(await debited()).toBe(10_000 + (road.fee ?? 0));
    }, 30_000);

    it('takes not a kopeck more than the source holds', async () => {
      // The hub takes less at once than the first account holds.
      if (road.handed) source = (await accounts())[1];
      await fillIn(road);
      await cabinet.fill('Сумма', String((source.available + 1) / 100));
      await cabinet.until(() => expect(isSendable()).toBe(false));
      pressEnter(cabinet.all('transfer-form input').at(-1), 1);
      await cabinet.fill('Сумма', String(source.available / 100));
      await cabinet.until(() => expect(isSendable()).toBe(true));
      expect(hasDialog()).toBe(false);
      if (!road.shortOfFee) return;

      await cabinet.tap('Перевести');
      await cabinet.sees(road.shortOfFee);
      await cabinet.until(() => expect(cabinet.has('.is-opening')).toBe(false));
      pressEnter(document.body, 1);
      expect(cabinet.button('Подтвердить')?.disabled).not.toBe(false);
      await closeDialog();
      expect(await debited()).toBe(0);
    }, 30_000);
  });

  const endings = [
    { ending: 'a double tap', answer: 'late', shown: DONE, taken: 10_000 },
    { ending: 'a refusal', answer: 'declined', shown: 'Запрещено правилами', taken: 0 },
    { ending: 'an empty reply', answer: 'empty', shown: 'неизвестен', taken: 10_000 },
    { ending: 'a lost reply', answer: 'lose-reply', shown: 'неизвестен', taken: 10_000 },
  ];
  // The journeys lead the other roads through these.
  describe.each(
    ['to an account', "by phone to this bank's client", 'through the card network'].map(roadNamed),
  )('$name', (road) => {
    it.each(endings)(
      'says what is known after $ending',
      async ({ answer: reply, shown, taken }) => {
        await fillIn(road);
        await cabinet.tap('Перевести');
        await answer(road.questions);
        await cabinet.sees('Мы отправили код');
        const errorText = 'Запрещено правилами';
        await cabinet.bank.next({ match: CODE_ANSWER, answer: reply, ms: 100, errorText });
        const sentBefore = await cabinet.bank.received('server/processRefinement');
        await giveCode(cabinet);
        cabinet.button('Подтвердить')?.click();

        await cabinet.sees(shown);
        expect(cabinet.text.includes(DONE)).toBe(shown === DONE);
        expect(await cabinet.bank.received('server/processRefinement')).toBe(sentBefore + 1);
        expect(await debited()).toBe(taken);
      },
      30_000,
    );
  });

  it.each([
    { road: roadNamed('to a card'), call: 'models/transfers server/preCalcFee' },
    {
      road: roadNamed("through the partner's hub"),
      call: 'models/lyvSberHubService server/Transfer',
    },
    { road: roadNamed('abroad'), call: 'models/lyvTransfer server/checkOutTransfer' },
  ])('$road.name opens no dialog over a page that the client has gone to', async (one) => {
    await fillIn(one.road);
    await cabinet.bank.next({ match: one.call, answer: 'late', ms: 400 });
    await cabinet.tap('Перевести');
    await cabinet.open('/cabinet/transfer');
    await cabinet.sees('она не подтверждена');
    expect(hasDialog()).toBe(false);
  });

  it('that goes through is not called unconfirmed for one that the client has walked away from', async () => {
    const road = roadNamed('between own accounts');
    await fillIn(road);
    const match = 'models/transfers server/preCalcFee';
    await cabinet.bank.next({ match, answer: 'late', ms: 400 });
    await cabinet.tap('Перевести');
    await cabinet.open('/cabinet/transfer');
    await cabinet.sees('она не подтверждена');
    await fillIn(road);
    await cabinet.tap('Перевести');
    await answer(road.questions);
    await cabinet.sees(DONE);
    expect(cabinet.text).not.toContain('не выполнена');
  });

  it('by phone that the other bank turns down after the code is not called done', async () => {
    const road = roadNamed('by phone to another bank');
    await fillIn(road);
    await cabinet.tap('Перевести');
    await answer(road.questions);
    const ReadRs = { Properties: { Status: 'declined' } };
    const body = { code: '1', data: { response: { mcp: { Body: { ReadRs } } } } };
    await cabinet.bank.next({ match: DETAILS, answer: 'body', body });
    await giveCode(cabinet);
    await cabinet.sees('Операция отклонена');
    expect(cabinet.text).not.toContain(DONE);
  });

  it('abroad fetches nobody back who is on the way to another page when the bank approves', async () => {
    const approval = new Subject<true>();
    vi.spyOn(TestBed.inject(TransferService), 'executeOutTransfer').mockReturnValue(approval);
    const road = roadNamed('abroad');
    await fillIn(road);
    await cabinet.tap('Перевести');
    await answer(road.questions);
    await cabinet.tap('Отправить');
    await cabinet.until(() => expect(approval.observed).toBe(true));
    cabinet.back();
    await cabinet.setOff();
    approval.next(true);
    // The page stays, with a fresh form.
    await cabinet.until(() =>
      expect(cabinet.all<HTMLInputElement>('amount-control input').at(0)?.value).toBe(''),
    );
    expect(TestBed.inject(Router).currentNavigation()).not.toBeNull();
  });

  it('from another bank fetches nobody back who has gone elsewhere before it is known to be on', async () => {
    const answer = new Subject<boolean>();
    vi.spyOn(TestBed.inject(MeToMeService), 'isOn').mockReturnValue(answer);
    const goOn = vi.fn();
    TestBed.inject(TransferChoiceManagerService).whenMeToMeIsOn().subscribe(goOn);
    expect(answer.observed).toBe(true);
    await cabinet.open('/cabinet/other');
    answer.next(true);
    expect([answer.observed, goOn.mock.calls]).toEqual([false, []]);
  });
});

describe('a transfer between own accounts', () => {
  const cabinet = new Cabinet();

  it.each([
    ['novice', ['Нет счетов для списания', 'Нет счетов для зачисления']],
    ['second', ['Нет счетов для зачисления']],
  ] as const)('tells %s which of them are missing', async (login, missing) => {
    await cabinet.enter(login, '/cabinet/transfer/create/my-account');
    await cabinet.until(() => expect(cabinet.texts('.choice-field__placeholder')).toEqual(missing));
  });

  it('names the deposits that have not come, and offers them once they have', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    await cabinet.bank.next({ match: 'CB_GETDEPOSIT_BASE', answer: 'fail' });
    await cabinet.open('/cabinet/transfer/create/my-account');
    await cabinet.sees('Не удалось загрузить вклады');
    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(cabinet.text).not.toContain('Не удалось загрузить'));
    await cabinet.tap('Счет зачисления');
    await cabinet.sees('17-4/58321');
  });
});
