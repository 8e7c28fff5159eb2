/*
 * Checks `sendForm` and its neighbours from the outside: what the caller receives, what state the
 * form is left in, and how often the lists are called stale. Each test sends an order whose stream
 * it controls and compares the recorded values, where 'end' stands for completion and an object
 * with `error` for a failure. Where the bank asks something, the stage plays the client and the
 * bank in the dialog. Timers are faked, so a dialog appears only after the stage has let time
 * pass.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Observable, of, Subject, throwError } from 'rxjs';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { OperationAnswer } from './confirmation/protocol';
import { OperationManagerService, OperationRequest } from './operation-manager.service';
import { OperationContextBase, OperationModelBase } from './operation-model';
import { codeItems, record, request, Stage } from './testing/stage';
import { TransferFormModelBase } from './transfer-form-model-base';
import { TransferType } from './transfer-type';

/**
 * The smallest concrete manager. The mocks are instance fields, so every test gets fresh ones, and
 * they return undefined: they can be checked for calls but not subscribed to.
 */
class Manager extends OperationManagerService {
  initOperation = vi.fn();
  initializeModelWithTemplate = vi.fn();
  initializeModelWithHistory = vi.fn();
}

const approved = (TransactionId: string) => ({ Result: 'Approved', TransactionId });
/**
 * It has to be a real `HttpError`: the confirmation manager treats a thrown one as an answer and
 * looks for a question in it, while it throws anything else on.
 */
const question = (fields: object) => Object.assign(new HttpError(), fields);
const consent = request('CustomerConfirmationText=Согласны?', 'CustomerConfirmationState');

describe('sending an operation', () => {
  let stage: Stage;
  let manager: Manager;
  let form: TransferFormModelBase;
  let refreshes: unknown[];

  const send = (order: OperationRequest, keepOpen = false) =>
    record(manager.sendForm(form, order, { keepOpen }), (model) => model.TransactionId);

  beforeEach(() => {
    vi.useFakeTimers();
    // A fault of our own is logged.
    vi.spyOn(console, 'warn').mockReturnValue();
    stage = new Stage();
    // The manager's fields call `inject`, which works only in an injection context.
    manager = TestBed.runInInjectionContext(() => new Manager());
    refreshes = record(manager.refreshTransactionHistory);
    form = new TransferFormModelBase(new OperationModelBase());
    form.initialize({ TransferType: TransferType.PaymentOrderNew });
  });

  afterEach(() => void vi.useRealTimers());

  const refusal = HttpError.create('Нет денег');
  // Line by line the table refers to this very object, and the test below compares by identity to
  // tell the rows with an unknown outcome.
  const unknown = { error: expect.objectContaining({ OutcomeUnknown: true }) };
  const declined = { error: expect.objectContaining({ ErrorText: 'Банк не подтвердил операцию' }) };
  const refusalWithItems = question({ ErrorCode: 'Limit', CustomerConfirmation: consent });
  const nothingToAsk = question({ CustomerConfirmation: request() });
  // The columns are the name, the bank's stream, what the caller records, and the number of
  // refreshes. An answer with a `Result` other than an approval is a refusal, with no refresh. One
  // without a `Result`, such as null or an empty object, leaves the outcome unknown: the money may
  // have moved, so there is one refresh. A bare end has no answer to judge and just completes.
  it.each<[string, Observable<OperationAnswer | null>, unknown[], number]>([
    ['an approval', of(approved('5')), ['5', 'end'], 1],
    ['a failure', throwError(() => refusal), [{ error: refusal }], 0],
    ['a lost reply', throwError(unknownOutcome), [unknown], 1],
    ['another answer', of({ Result: 'Declined' }), [declined], 0],
    ['an error that asks nothing', of(refusal), [{ error: refusal }], 0],
    ['a refusal with items', throwError(() => refusalWithItems), [{ error: refusalWithItems }], 0],
    ['a question without items', throwError(() => nothingToAsk), [{ error: nothingToAsk }], 0],
    ['an empty answer', of(null), [unknown], 1],
    ['an answer without a result', of({}), [unknown], 1],
    ['a fault of our own', throwError(() => new Error()), [unknown], 1],
    ['a bare end', EMPTY, ['end'], 0],
  ])('comes to rest after %s', (name, answers$, expected, refreshCount) => {
    expect(send(() => answers$)).toEqual(expected);
    expect(form.IsConfirm).toBe(name === 'an approval');
    expect(form.OutcomeUnknown).toBe(expected[0] === unknown);
    expect(refreshes).toHaveLength(refreshCount);
    // Whatever the outcome, the form and the guard must be free again, or the client could not try
    // once more.
    expect(manager.checkValid(form)).toBe(true);
  });

  it('refuses a second start until the dialog of the first has handed its result over', async () => {
    const order = vi.fn(() => throwError(() => question({ CustomerConfirmation: consent })));
    const seen = send(order);
    // Two moments are tried: the dialog is open, and then the client has confirmed but the code is
    // still to come. Each time a second sending must end empty without calling its order, which
    // the single call counted below proves.
    for (const step of [() => stage.pass(300), () => stage.tap('Подтвердить')]) {
      await step();
      expect([form.Loading, manager.checkValid(form), send(order)]).toEqual([true, false, ['end']]);
    }
    await stage.approve();
    expect(order).toHaveBeenCalledTimes(1);
    expect([seen, form.IsConfirm, form.Loading]).toEqual([['77', 'end'], true, false]);
  });

  it('asks the next client nothing about an order of the former session, and is free for them', async () => {
    const answers = new Subject<OperationAnswer>();
    const seen = send(() => answers);
    TestBed.inject(SessionEnds).end('session');
    expect([seen, form.Loading]).toEqual([['end'], false]);
    // The bank's question arrives after the session has ended. It must open no dialog, since
    // whoever sits at the screen now may be somebody else.
    answers.next(question({ CustomerConfirmation: consent }));
    await stage.pass(300);
    expect(stage.text).toBe('');
    expect(send(() => of(approved('2')))).toEqual(['2', 'end']);
  });

  it('asks nothing over another page, but still delivers an order that needs no question', async () => {
    for (const [answer, expected] of [
      [question({ CustomerConfirmation: consent }), ['end']],
      [approved('3'), ['3', 'end']],
    ] as const) {
      const answers = new Subject<OperationAnswer>();
      const seen = send(() => answers);
      // The length makes the two addresses differ, `/elsewhere/1` and `/elsewhere/2`, so the
      // second round is a real navigation too.
      await stage.goTo(`/elsewhere/${expected.length}`);
      answers.next(answer);
      await stage.pass(300);
      // Leaving the page calls off the question, not the order: an approval is passed on before
      // anybody asks whether the page was left.
      expect([seen, form.Loading, stage.button('Подтвердить')]).toEqual([
        expected,
        false,
        undefined,
      ]);
    }
  });

  it('lets a caller start its next operation from the result', () => {
    let next: unknown[] = [];
    // The next order starts inside the delivery of the first result. Were the guard still busy at
    // that point, the inner sending would record just 'end' in place of '2'.
    manager
      .sendForm(null, () => of(approved('1')))
      .subscribe(() => (next = send(() => of(approved('2')))));
    expect(next).toEqual(['2', 'end']);
  });

  it('asks for the address before the code, and ends without a value when the client gives up', async () => {
    // Here the question comes as a value and not as an error; both ways lead to the same dialog.
    const seen = send(() =>
      of(question({ OTP: request(...codeItems), OTPAddress: request('?OTPAddress') })),
    );
    await stage.pass(300);
    expect(stage.text).toContain('Выберите куда отправить код');
    await stage.tap('Закрыть');
    await stage.pass(300);
    expect([seen, form.IsConfirm, form.Loading, refreshes]).toEqual([['end'], false, false, []]);
  });

  it('keeps the outcomes of two orders of one form apart', () => {
    // With `keepOpen` the approval is delivered but `IsConfirm` stays false, so the refusal of the
    // second order doesn't leave a form that looks confirmed.
    expect(send(() => of(approved('1')), true)).toEqual(['1', 'end']);
    expect(send(() => throwError(() => refusal))).toEqual([{ error: refusal }]);
    expect([form.IsConfirm, form.Loading]).toEqual([false, false]);
  });

  it('lets no second answer on its stream speak for the order', async () => {
    const answers = new Subject<OperationAnswer>();
    const seen = send(() => answers, true);
    answers.next(question({ CustomerConfirmation: consent }));
    // The stream was left after its first answer, so this refusal reaches nobody and the dialog
    // goes on to its own result.
    answers.error(refusal);
    await stage.pass(300);
    await stage.tap('Подтвердить');
    await stage.approve();
    expect(seen).toEqual(['77', 'end']);
  });

  it('tells once of a reply that is lost after confirming, and has the lists read anew', async () => {
    const seen = send(() => throwError(() => question({ CustomerConfirmation: consent })));
    await stage.pass(300);
    await stage.tap('Подтвердить');
    await stage.reply({}, 0);
    expect(stage.text).toContain('Результат операции неизвестен');
    await stage.tap('Закрыть');
    await stage.pass(1000);
    // The dialog has told of the unknown outcome itself, so the caller gets a plain end instead of
    // an error. The form still remembers the outcome, and the lists are refreshed once.
    expect([seen, form.OutcomeUnknown, refreshes.length]).toEqual([['end'], true, 1]);
    expect(stage.text).toBe('');
  });

  it('shows the errors of an invalid form, also of a busy one', () => {
    form.initialize(new OperationContextBase());
    // Errors are shown before `Loading` is looked at, so a busy form must not hide them.
    form.Loading = true;
    expect(manager.checkValid(form)).toBe(false);
    expect(form.AmountControl?.showErrorMessage).toBe(true);
  });

  it('prefers a template to a past operation', () => {
    // Both ids are given on purpose: the template is checked first, and the history is then not
    // reached.
    manager.initialize(form, { templateId: '1', docId: '2' });
    expect(manager.initializeModelWithTemplate).toHaveBeenCalled();
    expect(manager.initializeModelWithHistory).not.toHaveBeenCalled();
  });
});
