import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { resultReminder } from './result-reminder';
import { Stage } from './testing/stage';

const TITLE = 'Платеж принят';

@Component({ selector: 'some-result', template: '<h2>Платеж принят</h2>' })
class SomeResult extends ModalComponentBase {}

describe("an operation's result", () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, boolean, (result: { innerClose(): void }) => void]>([
    ['the end of the session', true, () => TestBed.inject(SessionEnds).end('session')],
    ['the client', false, (result) => result.innerClose()],
  ])('closed by %s is named on the page after the PIN: %s', async (_, isNamed, close) => {
    const stage = new Stage();
    const result = TestBed.inject(ModalService).showModal(SomeResult);
    if (!result) throw new Error('There is no place for it');
    TestBed.runInInjectionContext(resultReminder)(result.onClose, TITLE);
    void result.open();
    await stage.pass(1000);
    close(result);
    await stage.pass(1000);
    await stage.goTo('/pincode/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain(TITLE);
    await stage.goTo('/cabinet/main');
    await stage.pass(1000);
    expect(stage.text.includes(TITLE)).toBe(isNamed);
  });
});
