/*
 * Plays another bank's request for money through the whole cabinet against a simulated bank.
 * `request` signs in, prepares the phone's alias and the request, and asks the manager to show it;
 * the cases then tap through the screens. They check both what the client sees and what reached
 * the bank, by balances and by the list of calls. Answers that are late, refused or lost are
 * ordered with `bank.next` before the step that triggers them. The last case tests the choice
 * among several requests on the service alone.
 */
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { lastCode } from '@bank/transfers/testing/client-steps';
import { NoConnectionModalComponent } from '@bank/ui-kit/dialogs/no-connection-modal';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { MeToMeInvoiceService } from './me-to-me-invoice.service';
import { MeToMeModalManagerService } from './me-to-me-modal-manager.service';
import { MeToMeInvoiceRecord } from './model/me-to-me-records';

const TAB = '/cabinet/payment';
const REQUEST = 'Вы запросили перевод на свой счет';
const PERMISSION = 'Переводить без подтверждения?';

interface Books {
  accounts: { number: string; balance: number }[];
}

describe("another bank's request for the client's money", { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();
  // Keeps the order of the bank's books, so index 1 is the account that `request` names by
  // default.
  const balance = async () =>
    (await cabinet.bank.look<Books>('books/demo')).accounts.map((one) => one.balance);
  // Leaves only the calls that change something: the prefix is cut off, and reads such as
  // `getInvoiceList` or `getAliasList` do not match the pattern. A comparison with the full list
  // therefore also proves that no other change was sent.
  const calls = async () =>
    (await cabinet.bank.look<{ action?: string }[]>('calls'))
      .map(({ action }) => action?.replace('server/', '') ?? '')
      .filter((name) => /Me2Me|updateAlias|setAliasPermission/.test(name));

  /** The request comes while the client looks at the payments. */
  async function request(fields: object = {}, alias?: object): Promise<void> {
    await cabinet.enter('demo', TAB);
    // Not the first account, which would look right by chance.
    const account = (await cabinet.bank.look<Books>('books/demo')).accounts[1].number;
    // `alias` is spread last and can override the defaults, as `me2me: false` does to switch the
    // service off.
    await cabinet.bank.tell('phone-alias', {
      login: 'demo',
      alias: { debited: account, ...alias },
    });
    // The amount is in hundredths: 150_000 is shown as 1 500,00 ₽. `fields` comes last, so
    // `account: undefined` takes the proposed account away again.
    await cabinet.bank.tell('other-bank-request', {
      login: 'demo',
      amount: 150_000,
      account,
      ...fields,
    });
    TestBed.inject(MeToMeModalManagerService).showMeToMeInvoiceModalIfCan().subscribe();
  }

  it('is paid at once from the account that it names, and may be followed by a permission', async () => {
    await request();
    // Taken before the tap, since the payment needs no further confirmation and the balance may
    // change at once.
    const [, before] = await balance();
    await cabinet.sees('1 500,00 ₽');
    await cabinet.tap('Перевести');
    await cabinet.sees(PERMISSION);
    expect(cabinet.text).toContain('Операция прошла успешно');
    expect((await balance())[1]).toBe(before - 150_000);
    await cabinet.tap('Подтвердить');
    await cabinet.until(() => expect(cabinet.text).not.toContain(PERMISSION));
    // The permission keeps the account already set for debits, so no `updateAlias` goes between
    // the two calls and no code is asked for.
    expect(await calls()).toEqual(['approveMe2MeInvoice', 'setAliasPermission']);
    // A list that is late to learn of it offers it to nobody again.
    expect(TestBed.inject(MeToMeInvoiceService).dismissedInvoiceIds).toHaveLength(1);
  });

  it('comes back after a closed question about another account, and is declined by "Отмена"', async () => {
    // Without a proposed account the client has to choose one, and that choice brings up the
    // question before the payment.
    await request({ account: undefined });
    await cabinet.sees(REQUEST);
    await cabinet.tap('Счет списания');
    await cabinet.tap('На отпуск');
    await cabinet.tap('Перевести');
    await cabinet.sees('со счета «На отпуск» в Северный банк?');
    // This button closes only the question; "Отмена" below belongs to the request itself and
    // declines it.
    await cabinet.tap('Отменить');
    await cabinet.sees(REQUEST);
    // The chosen account has to survive the way to the question and back.
    await cabinet.until(() => expect(cabinet.text).toContain('На отпуск'));
    await cabinet.tap('Отмена');
    await cabinet.until(() => expect(cabinet.text).not.toContain(REQUEST));
    // A single call shows that the closed question sent no approval.
    expect(await calls()).toEqual(['declineMe2MeInvoice']);
  });

  it('with the service off is paid only after the code that switches it on', async () => {
    await request({}, { me2me: false });
    const [, before] = await balance();
    await cabinet.tap('Перевести');
    await cabinet.sees('Динамический код');
    // While the code is awaited nothing may have been debited; the same sum is missing only after
    // the code is confirmed.
    expect((await balance())[1]).toBe(before);
    // The code is read only once its field is on the screen, so that it is the one sent for this
    // operation.
    await cabinet.fill('Код', await lastCode(cabinet));
    await cabinet.tap('Подтвердить');
    await cabinet.sees(PERMISSION);
    expect((await balance())[1]).toBe(before - 150_000);
  });

  it('asks for that code over no other page, and is not paid then', async () => {
    await request({}, { me2me: false });
    await cabinet.sees(REQUEST);
    const match = 'payments/FpsNspk/Model server/updateAlias';
    // The answer is held back for 400 ms, which leaves time to open another page while the call is
    // still under way.
    await cabinet.bank.next({ match, answer: 'late', ms: 400 });
    await cabinet.tap('Перевести');
    await cabinet.open('/cabinet/other');
    await cabinet.sees('она не подтверждена');
    expect(cabinet.text).not.toContain('Динамический код');
    // `updateAlias` did go out, but no approval followed it: leaving the page ends the chain
    // before the payment.
    expect(await calls()).toEqual(['updateAlias']);
  });

  it('of a bank that nobody lists names its BIC, and ends with the success', async () => {
    // No member of the list has this BIC, so the screen shows the number in place of a name.
    // Without a known bank there is nobody to give a permission to, and the flow stops at the
    // success.
    await request({ bic: '049999999' });
    await cabinet.sees('049999999');
    await cabinet.tap('Перевести');
    await cabinet.sees('Операция прошла успешно');
    expect(cabinet.text).not.toContain(PERMISSION);
    await cabinet.until(() => expect(cabinet.text).not.toContain(REQUEST));
  });

  it('is shown also when the list of the banks does not come', async () => {
    const match = 'payments/FpsNspk/Model server/getServiceMemberList';
    // Ordered before `request`, because showing the request is what loads the list.
    await cabinet.bank.next({ match, answer: 'fail' });
    await request();
    await cabinet.sees(REQUEST);
  });

  it('that the bank refuses moves nothing, and stays on the screen', async () => {
    await request();
    await cabinet.sees(REQUEST);
    const match = 'payments/FpsNspk/Model server/approveMe2MeInvoice';
    // The refusal comes with a text in Russian, and that text is expected on the screen word for
    // word.
    await cabinet.bank.next({ match, answer: 'declined', errorText: 'Лимит исчерпан' });
    await cabinet.tap('Перевести');
    await cabinet.sees('Лимит исчерпан');
    // The request must stay open after a refusal, so that the client can still answer it, and the
    // question about a permission must not follow.
    expect(cabinet.text).toContain(REQUEST);
    expect(cabinet.text).not.toContain(PERMISSION);
  });

  it('whose refusal has an unknown outcome is to be refused again once it comes back', async () => {
    await request();
    await cabinet.sees(REQUEST);
    const match = 'payments/FpsNspk/Model server/declineMe2MeInvoice';
    // The reply gets lost, so the cabinet cannot tell whether the request was declined, and has to
    // say so instead of reporting success or failure.
    await cabinet.bank.next({ match, answer: 'lose-reply' });
    await cabinet.tap('Отмена');
    await cabinet.sees('результат операции неизвестен. Если запрос появится снова');
  });

  it('warns of too little money only when the balance is known', async () => {
    // 90_000_000 hundredths are 900 000 ₽, more than the account holds.
    await request({ amount: 90_000_000 });
    await cabinet.sees('Недостаточно средств на счете');
    expect(cabinet.button('Перевести')?.disabled).toBe(true);
    await cabinet.tap('Счет списания');
    // The amount stays the same and only the account changes, yet the warning has to go.
    await cabinet.tap('Долларовый счёт');
    await cabinet.until(() => expect(cabinet.text).not.toContain('Недостаточно средств'));
  });

  // The counterpart of the first case: there the account was left alone and `setAliasPermission`
  // went out directly, here a new account has to be confirmed through `updateAlias` first.
  it('a permission from another account needs its code', async () => {
    await request();
    await cabinet.tap('Перевести');
    await cabinet.sees(PERMISSION);
    await cabinet.tap('Счет списания для всех банков');
    await cabinet.tap('Текущий счёт');
    await cabinet.tap('Подтвердить');
    await cabinet.sees('Динамический код');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.text).not.toContain('Динамический код'));
    // Going back from the code leaves the chain at `updateAlias`; the permission itself is never
    // sent.
    expect(await calls()).toEqual(['approveMe2MeInvoice', 'updateAlias']);
  });

  it('closed while it is being paid tells the outcome, and opens nothing over what came next', async () => {
    await request();
    await cabinet.sees(REQUEST);
    const match = 'payments/FpsNspk/Model server/approveMe2MeInvoice';
    // The delay of 1500 ms has to outlast the closing of the window and the move to another page,
    // so that the answer arrives when the request is no longer on the screen.
    await cabinet.bank.next({ match, answer: 'late', ms: 1500 });
    await cabinet.tap('Перевести');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.text).not.toContain(REQUEST));
    await cabinet.tap('По реквизитам');
    await cabinet.sees('В бюджет');
    await cabinet.sees('Операция прошла успешно');
    expect(cabinet.text).toMatch(/Перевод .+ в .+ выполнен/);
    // The outcome is told on top of the page that the client has opened meanwhile, and that page
    // stays in place.
    expect(cabinet.text).toContain('В бюджет');
    expect(cabinet.text).not.toContain(PERMISSION);
  });

  // Stops just after the permission is confirmed and before it is sent: `getAliasList` is read in
  // between and takes 700 ms. The delay is ordered only once the question is visible, so that an
  // earlier read does not use it up.
  async function allowSlowly(): Promise<void> {
    await request();
    await cabinet.tap('Перевести');
    await cabinet.sees(PERMISSION);
    const match = 'payments/FpsNspk/Model server/getAliasList';
    await cabinet.bank.next({ match, answer: 'late', ms: 700 });
    await cabinet.tap('Подтвердить');
  }

  it('a permission goes out from beneath the question about a lost connection', async () => {
    await allowSlowly();
    const modals = TestBed.inject(ModalService);
    // Opened within those 700 ms, so another window lies over the permission when its turn to be
    // sent comes. Being covered must not count as being closed.
    void modals.showModal(NoConnectionModalComponent, { isHttpError: true })?.open();
    await cabinet.until(async () =>
      expect(await calls()).toEqual(['approveMe2MeInvoice', 'setAliasPermission']),
    );
  });

  it('a permission that is closed before it has gone is not given', async () => {
    await allowSlowly();
    cabinet.back();
    const manager = TestBed.inject(MeToMeModalManagerService);
    // Proves that the work was still going on when the window was closed. Waiting for the end
    // before the calls are compared matters as well: a check made too early would pass even if the
    // permission went out later.
    expect(manager.isBusy()).toBe(true);
    await cabinet.until(() => expect(manager.isBusy()).toBe(false));
    expect(await calls()).toEqual(['approveMe2MeInvoice']);
  });

  it('is looked for quietly: a failed check and an open window keep it away', async () => {
    // Spoils only the first check; the second one further down gets an ordinary answer.
    await cabinet.bank.next({
      match: 'payments/FpsNspk/Model server/getInvoiceList',
      answer: 'declined',
    });
    await request();
    // The failed check shows nothing to wait for, so its arrival at the bank is awaited before the
    // client moves on.
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('server/getInvoiceList')).toBe(1),
    );
    await cabinet.tap('По реквизитам');
    await cabinet.sees('В бюджет');
    TestBed.inject(MeToMeModalManagerService).showMeToMeInvoiceModalIfCan().subscribe();
    // The list of members is loaded in the second check, so its arrival shows that this check got
    // beyond the list of requests. Only then does the absence of the window mean anything.
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('server/getServiceMemberList')).toBeGreaterThan(0),
    );
    expect(cabinet.text).not.toContain(REQUEST);
    expect(cabinet.text).toContain('В бюджет');
  });

  // A line holds an id, a digit for the creation date and one for the expiry: "b 3 9" was created
  // in 2030 and expires in 2090, while an expiry of 0 means the year 2000 and has passed.
  it.each([
    ['the newest', ['a 1 9', 'b 3 9', 'c 2 9'], 'b'],
    ['the first of one moment', ['a 1 9', 'b 1 9'], 'a'],
    ['an older one when the newest has expired', ['a 1 9', 'b 2 0'], 'a'],
    ['none without a date of expiry', ['a 1 soon'], undefined],
    ['none that was answered', ['old 1 9'], undefined],
  ])('offers %s', (_, lines, expected) => {
    // The digit becomes the decade: "1" gives 2010-01-01T00:00:00. "soon" is passed on as it is,
    // to stand for a date that cannot be parsed.
    const day = (text: string) => (text === 'soon' ? text : `20${text}0-01-01T00:00:00`);
    const invoices = lines.map((line): MeToMeInvoiceRecord => {
      const [Id, created, expires] = line.split(' ');
      return {
        Pid: { Id },
        Properties: { CreateDate: day(created), ExpirationDate: day(expires) },
      };
    });
    TestBed.configureTestingModule({ providers: [provideUiKit()] });
    const service = TestBed.inject(MeToMeInvoiceService);
    // Set before the choice is made, so the request "old" counts as answered although its dates
    // are valid.
    service.dismissedInvoiceIds = ['old'];
    expect(service.getAvailableInvoice(invoices)?.Pid.Id).toBe(expected);
  });
});
