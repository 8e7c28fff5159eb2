import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom, Observable, toArray } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { EmulatedPhone } from '@bank/device/emulated/emulated-phone';
import { emulatedWallet } from '@bank/device/emulated/emulated-wallet';
import { PhoneScreen } from '@bank/device/emulated/phone-screen';
import { Wallet } from '@bank/device/wallet';
import { ProductCache } from '@bank/products/product-cache';
import { CardService } from './card.service';
import { CardLimitService } from './card-limit.service';
import { CardRequestsService, CardStatusCode } from './card-requests.service';
import { GooglePayService } from './google-pay.service';

/**
 * `Approved` here judges only the delivery. The `Value` inside can still carry a refusal, such as
 * `RESULT: -1` or `ERRORCODE: 1`, and the tables below rely on that.
 */
const approved = (Value?: object) => ({
  answer: 'body',
  body: {
    data: {
      response: { mcp: { Body: { ActionRs: { ActionResult: { Result: 'Approved', Value } } } } },
    },
  },
});

/**
 * Never rejects, so the checks after a failed request still run. An order that may or may not have
 * been carried out gives `unknown`; a plain refusal gives its words, as in `no: Нельзя`.
 */
const endOf = (call: Observable<unknown>) =>
  firstValueFrom(call).catch((error: HttpError) =>
    error.OutcomeUnknown ? 'unknown' : `no: ${error.ErrorText}`,
  );

describe('the requests about a card', () => {
  const bank = new StandInBank();

  async function start() {
    await bank.signIn('demo');
    // Reading the cards also fills the cache, without which "list kept" would prove nothing. The
    // tests count on the plastic card coming first and the virtual one second.
    const [card, virtual] = await firstValueFrom(TestBed.inject(CardService).getCards());
    return { card, virtual, requests: TestBed.inject(CardRequestsService) };
  }

  // The card is shown as blocked only after a success, but the list is forgotten also when the
  // outcome is unclear. So `empty` leaves the card as it was and still drops the list, while a
  // clear no, as in `declined`, changes neither.
  it.each([
    ['late', true, false],
    ['declined', false, true],
    ['code-one', false, true],
    ['empty', false, false],
  ])('a block answered "%s": shown %s, list kept %s', async (answer, isShown, isKept) => {
    const { card, requests } = await start();
    await bank.next({ match: 'CB_SETSTATUS', answer, ms: 1 });
    await endOf(requests.changeStatus(card.PAN, CardStatusCode.block));
    // The status is written into the card object already handed out, so `card` shows it without a
    // new read.
    expect([card.Blocked, TestBed.inject(ProductCache).hasCards()]).toEqual([isShown, isKept]);
  });

  it('finds the details of a card behind one without a number', async () => {
    // Signs in without `start`, which would read the cards before the answer below is queued.
    await bank.signIn('demo');
    const ACCOUNT = { ACCOUNTNO: '1' };
    const CARDS = [
      { HASH_PAN: null, ACCOUNT },
      { HASH_PAN: 'AB', ACCOUNT, NAMEONCARD: 'ANNA I', PCSTATE: { STATUS: 'C' } },
    ];
    await bank.next({ match: 'CB_GETCLIENTCARDLIST_V2', ...approved({ CARDS }) });
    const card = await firstValueFrom(TestBed.inject(CardService).getCardWithInfo('AB'));
    expect(card?.CardInfo?.NameOnCard).toBe('ANNA I');
  });

  // No value becomes an empty object, and `RESULT: 0` passes through untouched. -1 is a no both as
  // a number and as text. `TEXTCOMMENT` wins over `ERRORMESSAGE`, which is used only when the
  // first is absent.
  it.each<[object | undefined, unknown]>([
    [undefined, {}],
    [
      { RESULT: 0, TEXTCOMMENT: 'Ждём' },
      { RESULT: 0, TEXTCOMMENT: 'Ждём' },
    ],
    [{ RESULT: -1, TEXTCOMMENT: 'Нельзя' }, 'no: Нельзя'],
    [{ RESULT: '-1', ERRORMESSAGE: 'Нет' }, 'no: Нет'],
    [{ ERRORCODE: 1, TEXTCOMMENT: 'Нельзя', ERRORMESSAGE: 'Нет' }, 'no: Нельзя'],
    [{ ERRORCODE: -5, TEXTCOMMENT: 'Нельзя', ERRORMESSAGE: 'Нет' }, 'no: Нельзя'],
  ])('a reissue answered %j', async (value, end) => {
    const { card, requests } = await start();
    await bank.next({ match: 'CB_GETREMAKECARD', ...approved(value) });
    expect(await endOf(requests.getRemakeCard('1', card.PAN, '17'))).toEqual(end);
    // The endings given as text are the refusals: they keep the card list, while an accepted
    // reissue drops it.
    expect(TestBed.inject(ProductCache).hasCards()).toBe(typeof end === 'string');
  });

  // One value answers both requests, and each reads its own field. An empty object means no
  // branches, a single object becomes a list of one, and a missing fee counts as 0.
  it.each<[object | undefined, unknown, unknown]>([
    [{ BRANCHES: {} }, [], 0],
    [{ BRANCHES: { ID: 1 }, FEE: '150.50' }, [{ ID: 1 }], 150.5],
    [{ ERRORCODE: 1, ERRORMESSAGE: 'Нет' }, 'no: Нет', 'no: Нет'],
  ])('branches and fee answered %j', async (value, branches, fee) => {
    const { card, requests } = await start();
    await bank.next({ match: 'CB_GETBRANCHES', ...approved(value) });
    await bank.next({ match: 'CB_GETREMAKEFEE', ...approved(value) });
    expect(await endOf(requests.getBranches())).toEqual(branches);
    expect(await endOf(requests.getRemakeFee('1', card.PAN))).toEqual(fee);
  });

  it('keep the limits of each card until one of its own is saved', async () => {
    const { card, virtual } = await start();
    const limits = TestBed.inject(CardLimitService);
    const read = async () => [
      await firstValueFrom(limits.getListLimit(card.PAN, 'plastic_card')),
      await firstValueFrom(limits.getListLimit(virtual.PAN, 'virtual_card')),
    ];
    const before = await read();
    await firstValueFrom(
      limits.saveLimit({ TokenType: 'plastic_card', TokenId: card.PAN, LimitId: '101', Max: '0' }),
    );
    const after = await read();
    expect(after[0].Item[0].Permanent?.Max).toBe(0);
    // Compares identity, not content: the virtual card's list must be the very object kept before.
    // The plastic card's list was dropped by the save and read anew, with the text `'0'` now the
    // number 0.
    expect(after[1]).toBe(before[1]);
  });

  it('register a card for the wallet, whose own questions a browser leaves unanswered', async () => {
    const { virtual, requests } = await start();
    const pay = TestBed.inject(GooglePayService);
    const { PAN = '', CVV2 = '' } =
      (await firstValueFrom(requests.getCardSecretDetails(virtual.PAN))) ?? {};
    const reply = await firstValueFrom(
      pay.generateWalletRegData(PAN, 'phone', '0128', CVV2, 'MARIIA'),
    );
    expect(JSON.stringify(reply)).toContain('WalletRegData');
    // The stream ends without a value, on which `firstValueFrom` would reject; collecting it into
    // an array shows the silence as `[]`.
    expect(await lastValueFrom(pay.googlePayTokenize().pipe(toArray()))).toEqual([]);
  });

  it("put a card into a phone's wallet only behind a screen lock and with the client's yes", async () => {
    // Used up in order, one for each question: the first tokenizing is agreed to, the second
    // cancelled and so rejected.
    const answers = ['Добавить', 'Отмена'];
    const screen = { ask: async () => answers.shift() } as unknown as PhoneScreen;
    const phone = Object.assign(new EmulatedPhone('android', screen), { id: 'phone-1' });
    // Must come before `start`, because TestBed takes no more providers once something has been
    // injected.
    TestBed.configureTestingModule({
      providers: [{ provide: Wallet, useValue: emulatedWallet(phone) }],
    });
    await start();
    const pay = TestBed.inject(GooglePayService);
    await firstValueFrom(pay.isGooglePayAvailable());
    expect(await firstValueFrom(pay.getGooglePayHardwareId())).toBe('phone-1');
    expect(await firstValueFrom(pay.getGooglePayWalletId())).toBe('wallet-phone-1');
    expect(await firstValueFrom(pay.googlePayTokenize())).toBeTruthy();
    await expect(firstValueFrom(pay.googlePayTokenize())).rejects.toThrow();

    // The service already in use must notice the change, since the phone is asked again at each
    // call. Without a lock the check fails with an error and doesn't answer false.
    phone.settings = { ...phone.settings, screenLock: false };
    await expect(firstValueFrom(pay.isGooglePayAvailable())).rejects.toThrow();
  });
});
