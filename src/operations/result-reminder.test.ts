import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalContainer, ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { remindOfResult } from './result-reminder';
import { Stage } from './testing/stage';

const TITLE = 'Платеж принят';

@Component({ selector: 'some-result', template: '<h2>Платеж принят</h2>' })
class SomeResult extends ModalComponentBase {}

@Component({ selector: 'some-warning', template: '<h2>Скоро мы завершим сессию</h2>' })
class SomeWarning extends ModalComponentBase {}

const endSession = (): void => TestBed.inject(SessionEnds).end('session');

async function showResult() {
  const stage = new Stage();
  const result = TestBed.inject(ModalService).showModal(SomeResult);
  if (!result?.InnerComponent) throw new Error('There is no place for it');
  remindOfResult({ injector: result.InnerComponent.injector, onClose: result.onClose }, TITLE);
  void result.open();
  await stage.pass(1000);
  return { stage, result };
}

describe("an operation's result", () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, boolean, (result: ModalContainer<SomeResult>, stage: Stage) => unknown]>([
    ['the end of the session', true, endSession],
    [
      'the warning before that',
      true,
      async (result, stage) => {
        const toast = vi.spyOn(TestBed.inject(ToastsService), 'showOutcomeToast');
        toast.mockImplementation(() => {});
        result.innerClose();
        void TestBed.inject(ModalService).showModal(SomeWarning)?.open();
        await stage.pass(1000);
        expect(toast).toHaveBeenCalledWith(TITLE);
        endSession();
      },
    ],
    ['the client', false, (result) => result.innerClose()],
  ])('closed by %s is named on the page after the PIN: %s', async (_, isNamed, close) => {
    const { stage, result } = await showResult();
    await close(result, stage);
    await stage.pass(1000);
    await stage.goTo('/pincode/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain(TITLE);
    await stage.goTo('/cabinet/main');
    await stage.pass(1000);
    expect(stage.text.includes(TITLE)).toBe(isNamed);
  });

  it('is not named to whoever signs its client out in place of giving the PIN', async () => {
    const { stage } = await showResult();
    endSession();
    await stage.goTo('/pincode/login');
    TestBed.inject(SessionEnds).end('client');
    await stage.goTo('/account/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain(TITLE);
  });
});
