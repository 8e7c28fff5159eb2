/*
 * Drives the recovery and registration pages against a stage whose bank replies are set by hand.
 * The first set of cases empties one reply at a time and checks that the password form stays
 * closed, then restores the reply and checks that the same page gets through on a second try. The
 * last test raises the unknown-session event and checks that its message shows over the PIN page.
 */
import { Service } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { PinCodeLoginPageComponent } from '../../pages/pin-login-page/pin-login-page';
import { AccountRecoveryPageComponent } from '../../pages/recovery-page/recovery-page';
import { AccountRegistrationComponent } from '../../pages/registration-page/registration-page';
import { PinStage } from '../../testing/pin-stage';

@Service()
class Back extends GoBackEventService {
  /**
   * Going back does nothing here, so a test stays on the page it opened.
   */
  protected override toBack(): void {}
}

const pages = {
  recovery: AccountRecoveryPageComponent,
  registration: AccountRegistrationComponent,
};
const response = (body: object) => ({ data: { response: body } });

describe('a new password', () => {
  let stage: PinStage;

  beforeEach(() => {
    SettingsLoader.Instance = { stubs: { reset: '7305', recovery: '#bm#NzMwNQ==#em#' } };
    stage = new PinStage({});
    TestBed.configureTestingModule({
      providers: [{ provide: GoBackEventService, useExisting: Back }],
    });
  });

  async function fill(texts: Record<string, string>): Promise<void> {
    for (const [label, text] of Object.entries(texts)) {
      // A label matches by part of its text. An input's labels can be null, hence the empty list.
      const field = stage
        .all<HTMLInputElement>('input')
        .find(({ labels }) => [...(labels ?? [])].some((one) => one.textContent.includes(label)));
      if (!field) throw new Error(`There is no "${label}" in: ${stage.text}`);
      field.value = text;
      // Setting value from a script fires no event, so the form would not notice the text without
      // this one.
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
      await stage.pass();
    }
  }

  it.each([
    ['recovery', 'ClientIndent'],
    ['recovery', 'ResetPassword'],
    ['recovery', 'doLogon'],
    ['registration', 'ClientIndent'],
    ['registration', 'doLogon'],
  ] as const)('is not chosen in the %s after an empty reply to %s', async (page, call) => {
    const known = page === 'recovery' ? { TOKEN: 'token' } : { TELEBANKID: 'maria' };
    const replies = {
      ClientIndent: response({ ERRORCODE: 0, ...known }),
      ResetPassword: response({ telebankId: 'maria' }),
    };
    // The computed key is merged last and so beats the good reply of the same name: for
    // ResetPassword, {} replaces the body with telebankId while ClientIndent still succeeds.
    Object.assign(stage.bank.replies, replies, { [call]: {} });
    await stage.open(pages[page]);
    await fill({
      [page === 'recovery' ? 'Номер телефона' : 'Телефон']: '9135551234',
      [page === 'recovery' ? 'Номер карты:' : 'Номер счета:']: '40817810600000042581',
      'Кодовое слово': 'Подорожник7',
    });
    await stage.tap('Продолжить');
    await stage.pass(500);
    expect(stage.text).not.toContain('Новый пароль');
    await stage.tap('Ок');
    await stage.pass(500);

    // The good replies have no entry for doLogon, so merging them would leave its empty reply in
    // place. Deleting the key first covers that case too.
    delete stage.bank.replies[call];
    Object.assign(stage.bank.replies, replies);
    // The fields are not filled again: the second try relies on the page having kept what was
    // typed.
    await stage.tap('Продолжить');
    await stage.pass(500);
    expect(stage.text).toContain('Новый пароль');
  });

  it('that took longer than its session says so over the question for the PIN', async () => {
    await stage.open(pages.recovery);
    TestBed.inject(GlobalEventService).unknownSessionEvent();
    await stage.pass();
    const router = TestBed.inject(Router);
    router.resetConfig([{ path: 'pin', component: PinCodeLoginPageComponent }]);
    void router.navigateByUrl('/pin');
    await stage.pass(500);
    // The pattern also fixes the order: the PIN heading comes first in the text, the message after
    // it.
    expect(stage.text).toMatch(/Введите код доступа.*мы завершили сессию/);
  });
});
