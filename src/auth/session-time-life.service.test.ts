import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { EMPTY, firstValueFrom, NEVER } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { Layers } from '@bank/core/navigation/layers';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { SessionTimeLifeService } from './session-time-life.service';
import { SignInSequence } from './sign-in-sequence.service';
import { refusal, ScriptedBank } from './testing/scripted-bank';
import { USER_MODULE_OPTIONS } from './user-module-options';
import { SessionWarningModalComponent } from './widgets/session-warning/session-warning';

@Component({ template: 'Другое окно' })
class OtherModal extends ModalComponentBase {}

describe("the session's timer", () => {
  let bank: ScriptedBank;
  let timer: SessionTimeLifeService;
  let page: ComponentFixture<ModalPlacesComponent>;
  let ends: number;

  const pass = async (seconds: number): Promise<void> => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    page.detectChanges();
  };
  const screen = (): HTMLElement => page.nativeElement as HTMLElement;
  const isWarning = (): boolean => !!screen().querySelector('session-warning');
  const tap = (name: string): void =>
    [...screen().querySelectorAll('button')]
      .find((button) => (button.ariaLabel ?? button.textContent).trim() === name)
      ?.click();
  const showOther = (): void => void TestBed.inject(ModalService).showModal(OtherModal)?.open();

  beforeEach(async () => {
    vi.useFakeTimers();
    bank = new ScriptedBank();
    const options = { sessionWarningComponent: async () => SessionWarningModalComponent };
    TestBed.configureTestingModule({
      providers: [
        bank.providers,
        provideRouter([]),
        provideUiKit(),
        { provide: USER_MODULE_OPTIONS, useValue: options },
        { provide: ErrorDictionaryService, useValue: {} },
      ],
    });
    page = TestBed.createComponent(ModalPlacesComponent);
    page.detectChanges();
    ends = 0;
    TestBed.inject(GlobalEventService)
      .onUnknownSession()
      .subscribe(() => ends++);
    timer = TestBed.inject(SessionTimeLifeService);
    await firstValueFrom(timer.setupTimer());
  });
  afterEach(() => vi.useRealTimers());

  it('counts from the last reply, and warns in the place of an open window', async () => {
    await pass(300);
    await firstValueFrom(timer.getSessionTimeLife());
    showOther();
    await pass(529);
    expect(isWarning()).toBe(false);
    await pass(3);
    expect(isWarning()).toBe(true);
    expect(bank.sent('updateSession')).toEqual([]);
  });

  it('warns nobody who still has to type the code of the sign-in', async () => {
    const signIn = TestBed.inject(SignInSequence);
    const question = new HttpError();
    question.OTP = new ConfirmationRequest('1', []);
    signIn.confirm('demo', question, {});
    await pass(1000);
    expect([isWarning(), ends]).toEqual([false, 0]);

    await firstValueFrom(signIn.finish());
    await pass(532);
    expect(isWarning()).toBe(true);
  });

  /** What the browser tells this tab about a duplicate of it. */
  const otherTabNotes = (newValue: string | null): void => {
    if (newValue === null) localStorage.removeItem('loginTime');
    else localStorage.setItem('loginTime', newValue);
    dispatchEvent(new StorageEvent('storage', { key: 'loginTime', newValue }));
  };

  it('ends with the session in another tab, and at no end of another session', async () => {
    dispatchEvent(new StorageEvent('storage', { key: 'loginTime7', newValue: null }));
    await pass(100);
    expect(ends).toBe(0);
    otherTabNotes(null);
    await pass(1);
    expect(ends).toBe(1);
  });

  it('watches a session anew whose clock was set back', async () => {
    vi.setSystemTime(Date.now() - 3_600_000);
    await pass(542);
    expect(isWarning()).toBe(true);
  });

  it.each<[string, () => unknown, { renewals: number; ends: number }]>([
    ['"Продолжить"', () => tap('Продолжить'), { renewals: 1, ends: 0 }],
    ['the back gesture', () => TestBed.inject(Layers).goBack(), { renewals: 1, ends: 0 }],
    ['"Завершить сессию"', () => tap('Завершить сессию'), { renewals: 0, ends: 1 }],
    ['its own cross', () => tap('Закрыть и выйти'), { renewals: 0, ends: 1 }],
    ['silence', () => pass(70), { renewals: 0, ends: 1 }],
    ['an answer in another tab', () => otherTabNotes(`${Date.now()}`), { renewals: 0, ends: 0 }],
    ['a sign-out', () => TestBed.inject(SessionEnds).end('client'), { renewals: 0, ends: 0 }],
  ])('ends the warning with %s', async (_, answer, expected) => {
    await pass(532);
    await answer();
    await pass(100);
    expect(isWarning()).toBe(false);
    expect({ renewals: bank.sent('updateSession').length, ends }).toEqual(expected);
  });

  it.each([
    ['ends', 'is refused', { code: '0' }],
    ['goes on', 'fails once', refusal('ServiceUnavailable')],
    ['goes on', 'gets no answer once', EMPTY],
  ])('%s when the renewal %s', async (outcome, _, reply) => {
    bank.replies['updateSession'] = reply;
    await pass(532);
    tap('Продолжить');
    await pass(5);
    delete bank.replies['updateSession'];
    await pass(500);
    expect({ ends, isWarned: isWarning() }).toEqual({
      ends: outcome === 'ends' ? 1 : 0,
      isWarned: false,
    });
  });

  it('watches a session also when its lifetime cannot be read after a reload', async () => {
    timer.stopTimer();
    bank.replies['getResources'] = refusal('ServiceUnavailable');
    await firstValueFrom(timer.checkAndResetSessionTimer());
    await pass(532);
    expect(isWarning()).toBe(true);
  });

  it('ends a session whose renewal hangs, as if it had been refused', async () => {
    await pass(532);
    bank.replies['updateSession'] = bank.replies['getResources'] = NEVER;
    tap('Продолжить');
    await pass(25);
    expect(ends).toBe(0);
    await pass(45);
    expect(ends).toBe(1);
  });

  it('still ends a session whose warning was pushed aside', async () => {
    await pass(532);
    showOther();
    await pass(75);
    expect(ends).toBe(1);
  });

  it.each([
    [299, 0],
    [301, 1],
    [601, 0],
  ])('back after %i s away, renews %i times', async (away, renewals) => {
    vi.setSystemTime(Date.now() + away * 1000);
    timer.updateTimer();
    await pass(0.1);
    expect(ends).toBe(away > 600 ? 1 : 0);
    await pass(11);
    expect(bank.sent('updateSession')).toHaveLength(renewals);
    expect(ends).toBe(away > 600 ? 1 : 0);
    expect(isWarning()).toBe(false);
  });

  it.each([[{}], [{ settings: ['no XML'] }], [{ settings: ['<a><SessionTimeout/></a>'] }]])(
    'starts nothing on the settings %j',
    async (data) => {
      timer.stopTimer();
      bank.replies['getResources'] = { data };
      await expect(firstValueFrom(timer.setupTimer())).rejects.toBeInstanceOf(HttpError);
      await pass(1000);
      expect(ends).toBe(0);
    },
  );
});
