import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { IncomingSms } from '@bank/device/incoming-sms';
import { PushMessages } from '@bank/device/push-messages';
import { Drawn } from '@bank/ui-kit/testing/drawn';
import { CreditCaseSmsCodeFormModel } from '../../model/credit-case-sms-code-form-model';
import { CreditCaseCheckSmsModalComponent } from './credit-case-check-sms-modal';

const pushes = new Subject<{ message: string }>();

async function open() {
  TestBed.configureTestingModule({
    providers: [
      { provide: PushMessages, useValue: { message$: pushes } },
      { provide: IncomingSms, useValue: { text$: NEVER } },
    ],
  });
  const form = new CreditCaseSmsCodeFormModel('79135551234');
  const modal = await Drawn.of(CreditCaseCheckSmsModalComponent);
  modal.component.initialize(form, { title: '' });
  await modal.set();
  return { form, modal };
}

it('takes a code from a push, but no sum', async () => {
  const { form, modal } = await open();
  expect(modal.text).toContain('Подтверждение подписания договора на кредит');
  expect(modal.text).toContain('03:00');
  expect(modal.button('Подтвердить')?.disabled).toBe(true);

  pushes.next({ message: 'Код 4821 для подписания' });
  pushes.next({ message: 'Списание 15000 ₽' });
  await modal.set();
  expect([form.getFormValue('SmsCode'), modal.button('Подтвердить')?.disabled]).toEqual([
    '4821',
    false,
  ]);
});

it('offers three new codes once the time is over, and no fourth', async () => {
  const { form, modal } = await open();
  const asked: boolean[] = [];
  modal.component.sendSms.subscribe((isAllowed) => {
    asked.push(isAllowed);
    modal.component.reset();
  });
  for (let turn = 0; turn < 4; turn++) {
    expect(form.code.Readonly).toBe(false);
    form.timer.dropTimer();
    await modal.set();
    expect([form.code.Readonly, modal.text.includes('Время жизни кода истекло')]).toEqual([
      true,
      true,
    ]);
    modal.button('Отправить код повторно')?.click();
  }
  expect(asked).toEqual([true, true, true]);
  expect(modal.text).toMatch(/оставшихся попыток: 0.*Код №4/);
});
