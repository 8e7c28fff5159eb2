import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject, throwError } from 'rxjs';
import { isMissingCode } from '@bank/core/errors/missing-code.service';
import { Layers } from '@bank/core/navigation/layers';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { OTP_CONFIRMATION_MODULE_OPTIONS } from '../otp/otp-confirmation-options';
import { record, Stage } from '../testing/stage';
import { CodeSigning } from './code-signing.service';
import { Signing } from './signing';

type Plan = Signing<unknown, unknown>;
const RESEND = 'Отправить новый код';
const refusal = (code: number) => HttpError.create('Банк против', code);
const failing = (error: HttpError) => throwError(() => error);

describe('signing by code', () => {
  let stage: Stage;
  const send = vi.fn<Plan['send']>();
  const check = vi.fn<Plan['check']>();
  const order = vi.fn<() => Observable<unknown>>();
  const onGivenUp = vi.fn();
  let checked: Subject<unknown>;
  let ordered: Subject<unknown>;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.resetAllMocks();
    stage = new Stage();
    send.mockImplementation(({ trying }) => of({ GUID: `G${trying}` }));
    check.mockImplementation(() => (checked = new Subject()));
    order.mockImplementation(() => (ordered = new Subject()));
  });
  afterEach(() => vi.useRealTimers());

  async function start(more: Partial<Plan> = {}): Promise<unknown[]> {
    const plan = { send, check, order, onGivenUp, wrongCodes: [-20679], ...more };
    const seen = record(TestBed.inject(CodeSigning).sign(plan));
    await after(() => undefined);
    return seen;
  }
  async function after(event: () => unknown): Promise<void> {
    await event();
    await stage.pass();
    await stage.pass(1000);
  }
  async function confirm(): Promise<void> {
    await stage.type('1234');
    await stage.tap('Подтвердить');
  }
  const reply = (call: Subject<unknown>, value: unknown) => after(() => call.next(value));
  const close = () => after(() => TestBed.inject(Layers).goBack());
  const resend = () => after(() => stage.tap(RESEND));
  const expire = () => stage.pass(180_000);
  const tryings = () => send.mock.calls.map(([{ trying }]) => trying);

  it.each<[string, () => void]>([
    ['an error', () => checked.error(refusal(-20679))],
    ['an error as a value', () => checked.next(refusal(-20679))],
    ['an empty value', () => checked.next(undefined)],
  ])('takes a new code after a wrong one told by %s, under its GUID', async (_, sayWrong) => {
    const seen = await start({ phone: '+7 (916) 123-45-67' });
    expect(stage.text).toMatch(/нового кода: 2.*\*\*\* 45 67/);
    await confirm();
    await after(sayWrong);
    expect(stage.text).toContain('Введен неверный код. Отправьте код повторно');

    await resend();
    expect(stage.text).toMatch(/нового кода: 1.*Код активен еще/);
    await confirm();
    await reply(checked, 'right');
    await reply(ordered, 'done');
    const turn = { trying: 2, guid: 'G2' };
    expect([check.mock.lastCall, order.mock.calls]).toEqual([['1234', turn], [[turn, 'right']]]);
    expect([seen, stage.text]).toEqual([['done', 'end'], '']);
  });

  it('sends no code without its dialog, and calls no outcome unknown', async () => {
    const missing = new TypeError('Failed to fetch dynamically imported module: chunk.js');
    const dialogs = TestBed.inject(OTP_CONFIRMATION_MODULE_OPTIONS);
    vi.spyOn(dialogs, 'Component').mockRejectedValue(missing);
    const [{ error }] = (await start()) as [{ error: HttpError }];
    expect([isMissingCode(error), error.OutcomeUnknown]).toEqual([true, undefined]);
    expect(send).not.toHaveBeenCalled();
  });

  it.each<[Partial<Plan>, number, number[]]>([
    [{}, 9, [1, 2, 3]],
    [{ firstTrying: 0 }, 9, [0, 1, 2, 3]],
    [{ firstTrying: 5 }, 9, [5]],
    [{ firstTrying: 'bank' }, 9, [1, 3]],
    [{ firstTrying: 'bank', lastTrying: 4 }, 9, [1, 3, 4]],
    [{ triesByAttemptNo: true, firstCode: { ATTEMPTNO: '3' } }, 9, []],
    [{ firstCode: {} }, 0, [2]],
  ])('with %j and %i tries left by the bank sends %j', async (plan, ATTEMPTLEFT, expected) => {
    send.mockReturnValue(of({ ATTEMPTNO: 2, ATTEMPTLEFT }));
    await start(plan);
    for (await expire(); stage.button(RESEND); await expire()) await resend();
    expect(tryings()).toEqual(expected);
    expect(stage.text).toContain('Превышено количество попыток');
  });

  it.each([
    ['answered "not sent"', of(false as const)],
    ['lost', failing(unknownOutcome())],
  ])('counts no new code that was %s, and starts no clock for it', async (_, answer) => {
    await start();
    await expire();
    send.mockReturnValueOnce(answer);
    await resend();
    expect(stage.text).toMatch(/нового кода: 2.*Повторите попытку позднее/);
    expect(stage.text).not.toContain('Код активен');
    await resend();
    expect(tryings()).toEqual([1, 2, 2]);
    expect(stage.text).toMatch(/нового кода: 1.*Код активен/);
  });

  it.each([
    [of(false as const), 'Повторите попытку позднее'],
    [of(refusal(1)), 'Банк против'],
  ])('opens no dialog for a first code that did not go out', async (answer, ErrorText) => {
    send.mockReturnValue(answer);
    expect(await start()).toMatchObject([{ error: { ErrorText } }]);
    expect(stage.text).toBe('');
  });

  it.each<[Partial<Plan>, string]>([
    [{}, 'Банк против'],
    [{ lastTrying: 1, texts: { exhausted: 'Вы исчерпали' } }, 'Вы исчерпали'],
  ])('ends with a message when a new code is refused: %j', async (plan, text) => {
    const seen = await start(plan);
    await expire();
    send.mockReturnValue(failing(refusal(-1)));
    await resend();
    expect([seen, stage.text]).toEqual([['end'], expect.stringContaining(text)]);
  });

  it.each([
    ['the dialog is closed', close],
    ['the session ends', () => TestBed.inject(SessionEnds).end('session')],
  ])('orders nothing when %s during the check', async (_, leave) => {
    const seen = await start();
    await confirm();
    await leave();
    await reply(checked, 'right');
    expect([seen, order.mock.calls, stage.text]).toEqual([['end'], [], '']);
    expect(onGivenUp).toHaveBeenCalledTimes(leave === close ? 1 : 0);
  });

  it.each<[string, () => unknown, number]>([
    ['place', () => start(), 4],
    ['page', () => after(() => stage.goTo('/elsewhere')), 0],
    ['client while the code was checked', () => confirm().then(close), 0],
  ])(
    'tells a client whose dialog has lost its %s that nothing was ordered',
    async (_, lose, left) => {
      const seen = await start({ onGivenUp: undefined });
      await lose();
      expect([seen, stage.text]).toEqual([['end'], expect.stringContaining('не выполнена')]);
      expect(stage.cells).toHaveLength(left);
    },
  );

  it.each([
    ['/elsewhere', false],
    ['/?tab=2', true],
  ])('after a step to %s while the first code is on its way, asks for it: %s', async (to, asks) => {
    const sent = new Subject<true>();
    const onSent = vi.fn();
    send.mockReturnValue(sent);
    const seen = await start({ onSent });
    await stage.goTo(to);
    await after(() => sent.next(true));
    expect([seen, stage.cells.length > 0]).toEqual([asks ? [] : ['end'], asks]);
    expect(onSent).toHaveBeenCalledWith(1);
  });

  it.each([true, false])(
    'delivers a deed that has gone before the closing; by an order: %s',
    async (byOrder) => {
      const seen = await start(byOrder ? {} : { order: undefined });
      await confirm();
      if (byOrder) await reply(checked, 'right');
      await close();
      await reply(byOrder ? ordered : checked, 'done');
      expect([seen, onGivenUp.mock.calls]).toEqual([['done', 'end'], []]);
    },
  );

  it.each<[string, Partial<Plan>, HttpError, string | null]>([
    ['check', {}, refusal(-5), 'Операция отклонена'],
    ['check', {}, unknownOutcome(), 'операция не выполнена'],
    ['check', { order: undefined }, unknownOutcome(), null],
    ['check', { passesFailures: true }, refusal(-5), null],
    ['order', {}, refusal(-5), 'Операция отклонена'],
    ['order', {}, unknownOutcome(), null],
    ['order', { closesBeforeOrder: true }, refusal(-5), null],
  ])('tells a failed %s or passes it on (%#)', async (call, plan, error, text) => {
    const seen = await start(plan);
    await confirm();
    if (call === 'order') await reply(checked, 'right');
    await after(() => (call === 'order' ? ordered : checked).error(error));
    expect([seen, stage.text]).toEqual(
      text ? [['end'], expect.stringContaining(text)] : [[{ error }], ''],
    );
  });
});
