import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, firstValueFrom } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { UserService } from '@bank/auth/user.service';
import { AccountOpeningService } from '@bank/dashboard/account-opening.service';
import { BiometricPrompt } from '@bank/device/biometric-prompt';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { lastCode } from '@bank/transfers/testing/client-steps';

const SETTINGS = '/cabinet/main/settings';
const value = (Value: object, Result: string | undefined = 'Approved') => ({
  answer: 'body',
  body: {
    code: '1',
    data: { response: { mcp: { Body: { ActionRs: { ActionResult: { Result, Value } } } } } },
  },
});

describe('the settings, when the bank answers oddly', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();

  it('keeps the menu and the way out when the records fail, and marks a missing e-mail at a retry', async () => {
    await cabinet.bank.next({ match: 'CB_GETCLIENTRECLAMEINFO', answer: 'fail' });
    await cabinet.enter('novice', SETTINGS);
    await cabinet.sees('Не удалось загрузить ваши данные');
    expect(cabinet.text).toMatch(/Безопасность.*Выход/);
    expect(cabinet.icons).not.toContain('attention');

    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(cabinet.icons).toContain('attention'));
  });

  it.each([
    [0, 0, 'Здесь можно обновить паспортные данные', true],
    [1, 0, 'У вас просрочены паспортные данные', true],
    [1, 1, 'Данные паспорта находятся на проверке', false],
    [0, 2, 'не могут быть изменены на основании представленных копий', true],
    [0, 3, 'обратитесь в отделение банка', false],
  ])(
    'says of a passport with the marks %i and %i "%s"',
    async (EXPPASSPORT, EXPPASSPORTSTATUS, text, takesFiles) => {
      await cabinet.bank.next({
        match: 'CB_GETCLIENT_BASE',
        ...value({ EXPPASSPORT, EXPPASSPORTSTATUS }),
      });
      await cabinet.enter('second', `${SETTINGS}/client-info/passport`);
      await cabinet.sees(text);
      expect(cabinet.has('file-uploader-control')).toBe(takesFiles);
    },
  );

  it('leads to the passport also when the e-mail is not heard of, which it does not call missing', async () => {
    await cabinet.bank.next({ match: 'CB_GETCLIENTRECLAMEINFO', answer: 'fail' });
    await cabinet.enter('demo', `${SETTINGS}/client-info`);
    await cabinet.sees('Паспорт');
    expect(cabinet.text).not.toContain('Введите e-mail');
  });

  it('stays on the e-mail page when the bank neither saves nor sends a letter', async () => {
    await cabinet.enter('novice', `${SETTINGS}/client-info/email`);
    await cabinet.fill('E-mail', 'daria@example.com');
    await cabinet.bank.next({
      match: 'CB_REQUESTMAILCONFIRMATION',
      ...value({ ERRORCODE: 0, RESULTSTATUS: 3, RESULTTEXT: 'Адрес занят другим клиентом' }),
    });
    await cabinet.tap('Подтвердить');
    await cabinet.sees('Адрес занят другим клиентом');
    expect(cabinet.has('mail-confirmation-modal')).toBe(false);
    expect(cabinet.all<HTMLInputElement>('text-control input')[0].value).toBe('daria@example.com');
  });

  it('keeps a half-typed address and chosen files when the records are merely read once more', async () => {
    await cabinet.enter('second', `${SETTINGS}/client-info/email`);
    const user = TestBed.inject(UserService);
    await cabinet.fill('E-mail', 'petr@example.com');
    await firstValueFrom(user.getClientReclameInfoCB());
    await TestBed.inject(ApplicationRef).whenStable();
    expect(cabinet.all<HTMLInputElement>('text-control input')[0].value).toBe('petr@example.com');

    await cabinet.open(`${SETTINGS}/client-info/passport`);
    await cabinet.until(() => expect(cabinet.has('input[type=file]')).toBe(true));
    const [field] = cabinet.all<HTMLInputElement>('input[type=file]');
    Object.defineProperty(field, 'files', { value: [new File(['scan'], 'scan.png')] });
    field.dispatchEvent(new Event('change', { bubbles: true }));
    await cabinet.sees('scan.png');
    await firstValueFrom(user.getClientBaseInfo());
    await TestBed.inject(ApplicationRef).whenStable();
    expect(cabinet.button('Отправить на проверку')?.disabled).toBe(false);
  });

  it('takes back no consent of a client without an e-mail of whom the bank tells little', async () => {
    await cabinet.bank.next({ match: 'CB_GETCLIENTRECLAMEINFO', answer: 'code-one' });
    await cabinet.enter('demo', `${SETTINGS}/client-info/email`);
    await cabinet.sees('На указанный e-mail может приходить информация');
    expect(cabinet.has('.email-page__consent')).toBe(false);
  });

  it('takes nobody to the main page who has gone elsewhere by the time a letter is sent', async () => {
    await cabinet.enter('novice', `${SETTINGS}/client-info/email`);
    await cabinet.fill('E-mail', 'daria@example.com');
    await cabinet.bank.next({ match: 'CB_REQUESTMAILCONFIRMATION', answer: 'late', ms: 600 });
    await cabinet.tap('Подтвердить');
    await cabinet.open(SETTINGS);
    await cabinet.sees('Подтверждение адреса электронной почты');
    const leave = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    await cabinet.tap('Закрыть');
    await cabinet.until(() => expect(cabinet.has('mail-confirmation-modal')).toBe(false));
    expect(leave).not.toHaveBeenCalled();
  });

  it('takes a check of the test without a verdict for a failure, and asks again', async () => {
    await cabinet.enter('second', `${SETTINGS}/security/test`);
    await cabinet.bank.next({ match: 'CB_CHECKCLIENTTESTQUESTION', ...value({ RESULTLIST: [] }) });
    for (const answer of ['Назову код', 'Закрою страницу', 'Купить новый']) {
      await cabinet.tap(answer);
      await cabinet.tap('Ответить');
      await cabinet.tap('Далее');
    }
    await cabinet.sees('Не удалось проверить ответы');
    await cabinet.tap('Повторить');
    await cabinet.sees('Правильные ответы: 1 из 3');
    expect(cabinet.text).toContain('Тест не пройден');
  });

  async function recipientsPage(): Promise<string> {
    const { cards } = await cabinet.bank.look<{ cards: { hash: string }[] }>('books/demo');
    return `/cabinet/main/card/${cards[0].hash}/setting/notifications`;
  }

  it.each([
    ['security/codeword', 'CB_GETCLIENT_BASE', 'declined'],
    ['client-info/passport', 'CB_GETCLIENT_BASE', 'empty'],
    ['client-info/email', 'CB_GETCLIENTRECLAMEINFO', 'declined'],
  ])('does not draw %s from a %s that is %s', async (path, match, answer) => {
    await cabinet.bank.next({ match, answer });
    await cabinet.enter('demo', `${SETTINGS}/${path}`);
    await cabinet.sees('Не удалось загрузить ваши данные');
  });

  it('does not take a declined list of recipients for none, and lets an edit be called off', async () => {
    await cabinet.bank.next({
      match: 'models/Messaging server/getAbonentList',
      answer: 'declined',
    });
    await cabinet.enter('demo', await recipientsPage());
    await cabinet.sees('Не удалось загрузить оповещения');
    await cabinet.tap('Повторить');
    await cabinet.tap('Действия');
    await cabinet.tap('Изменить');
    await cabinet.tap('Отменить');
    await cabinet.until(() => expect(cabinet.has('abonent-add-edit-modal')).toBe(false));
  });

  it('lists the first account among the notices once it has been opened', async () => {
    await cabinet.enter('novice', `${SETTINGS}/notifications`);
    await cabinet.sees('Счетов пока нет');
    TestBed.inject(AccountOpeningService).open();
    await cabinet.sees('Текущий счёт');
  });

  it('tells accounts of one name apart among the notices', async () => {
    await cabinet.enter('novice', '/cabinet/other');
    const accounts = TestBed.inject(AccountService);
    for (let count = 0; count < 2; count++) await firstValueFrom(accounts.createAccount());
    await cabinet.open(`${SETTINGS}/notifications`);
    await cabinet.until(() => expect(cabinet.text.match(/Текущий счёт \*\d{4}/g)).toHaveLength(2));
  });

  it('names an account among the notices as the client has just renamed it', async () => {
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    await cabinet.enter('demo', `${SETTINGS}/notifications`);
    await cabinet.until(() => expect(cabinet.has('notification-settings nav-item')).toBe(true));
    await cabinet.open(`/cabinet/main/account/${accounts[0].number}/setting`);
    await cabinet.tap('Переименовать');
    await cabinet.fill('Введите новое название', 'Для ремонта');
    await cabinet.bank.next({ match: 'CB_SETTITLE', answer: 'late', ms: 500 });
    await cabinet.tap('Сохранить');
    // Told also when the modal has been closed meanwhile.
    cabinet.back();
    await cabinet.sees('успешно изменен');
    await cabinet.open(`${SETTINGS}/notifications`);
    await cabinet.sees('Для ремонта');
  });

  it('shows the new login on a page that was opened anew while the bank was changing it', async () => {
    await cabinet.enter('second', '/cabinet/other');
    await cabinet.open(`${SETTINGS}/auth-methods/login`);
    await cabinet.fill('Логин', 'petr');
    await cabinet.bank.next({ match: 'models/user server/setAlias', answer: 'held' });
    await cabinet.tap('Сохранить');
    await cabinet.open('/cabinet/other');
    await cabinet.open(`${SETTINGS}/auth-methods/login`);
    await cabinet.bank.tell('release');
    const field = () => cabinet.all<HTMLInputElement>('text-control input').at(0);
    await cabinet.until(() => expect(field()?.value).toBe('petr'));
    await cabinet.tap('Ок');
  });

  it('switches notices once though their page is left and opened anew meanwhile', async () => {
    await cabinet.enter('second', '/cabinet/other');
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>(
      'books/second',
    );
    const notices = `${SETTINGS}/notifications/account/${accounts[0].number}`;
    await cabinet.open(notices);
    await cabinet.tap('Уведомления отключены');
    await cabinet.tap('Подключить');
    await cabinet.sees('Мы отправили код');
    await cabinet.fill('Цифра 1', await lastCode(cabinet));
    await cabinet.bank.next({ match: 'CB_CREATE_SMS_PACKET', answer: 'held' });
    await cabinet.tap('Подтвердить');
    const orders = () => cabinet.bank.received('CB_CREATE_SMS_PACKET');
    await cabinet.until(async () => expect(await orders()).toBe(1));
    await cabinet.open('/cabinet/other');
    await cabinet.open(notices);
    await cabinet.tap('Уведомления отключены');
    await cabinet.bank.tell('release');
    await cabinet.sees('Уведомления подключены');
    expect(cabinet.button('Подключить')).toBeUndefined();
    expect(await orders()).toBe(1);
  });

  it('saves a login without the blanks around it', async () => {
    await cabinet.enter('second', `${SETTINGS}/auth-methods/login`);
    await cabinet.fill('Логин', ' petr ');
    await cabinet.tap('Сохранить');
    await cabinet.sees('успешно сохранен');
    const calls = await cabinet.bank.look<{ fields: object }[]>('calls');
    expect(calls.map(({ fields }) => fields)).toContainEqual({ text: 'petr' });
  });

  it('asks for the login again at a retry when a change of it was lost with the connection', async () => {
    await cabinet.enter('second', `${SETTINGS}/auth-methods/login`);
    await cabinet.fill('Логин', 'petr');
    await cabinet.bank.next({ match: 'models/user server/setAlias', answer: 'empty' });
    const reading = vi.spyOn(TestBed.inject(UserService), 'getUserInfo').mockReturnValue(EMPTY);
    await cabinet.tap('Сохранить');
    await cabinet.sees('Не удалось загрузить логин');
    reading.mockRestore();
    await cabinet.tap('Повторить');
    const field = () => cabinet.all<HTMLInputElement>('text-control input').at(0);
    await cabinet.until(() => expect(field()?.value).toBe('petr'));
  });

  it('drops the code word stored on the phone when a new one may have been set', async () => {
    await cabinet.enter('second', `${SETTINGS}/security/codeword`);
    const store = vi.spyOn(TestBed.inject(UserService), 'setUserCredentials');
    await cabinet.until(() => expect(cabinet.has('ion-toggle')).toBe(true));
    const switchedOn = new CustomEvent('ionChange', { detail: { checked: true }, bubbles: true });
    Object.assign(cabinet.all('ion-toggle')[0], { checked: true }).dispatchEvent(switchedOn);
    await cabinet.fill('Кодовое слово', 'ель');
    await cabinet.fill('Повторите кодовое слово', 'ель');
    await cabinet.bank.next({ match: 'CB_ADDCODEWORD', answer: 'empty' });
    await cabinet.tap('Установить');
    await cabinet.sees('Проверьте, включено ли кодовое слово');
    expect(store.mock.calls).toStrictEqual([[{ CodeWord: undefined }]]);
  });

  it('leaves the sign-in by face switched on while strangers have locked it for now', async () => {
    const preference = 'myApp_storage__application.touch_id_enabled';
    localStorage.setItem(preference, 'true');
    const isAvailable = () => Promise.reject({ message: '', code: -111 });
    await cabinet.enter('second', `${SETTINGS}/auth-methods`, [
      { provide: BiometricPrompt, useValue: { isAvailable } },
    ]);
    await cabinet.until(() => expect(cabinet.has('ion-toggle')).toBe(true));
    expect(localStorage.getItem(preference)).toBe('true');
  });

  async function typePasswords(password: string): Promise<void> {
    await cabinet.enter('demo', `${SETTINGS}/auth-methods/password`);
    await cabinet.fill('Старый пароль', 'Demo-2026');
    await cabinet.fill('Новый пароль', 'Abcdef1!');
    await cabinet.fill('Повторите новый пароль', password);
    await cabinet.fill('Новый пароль', password);
  }

  it('saves no password that only the checklist forbids, nor one that is merely looked at', async () => {
    await typePasswords('Abcdef1!');
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(false));
    const eye = cabinet.all('text-control button').at(-1);
    eye?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    await cabinet.fill('Повторите новый пароль', 'Abcdef1!#');
    await cabinet.fill('Новый пароль', 'Abcdef1!#');
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(true));
    expect(await cabinet.bank.received('server/setPassword')).toBe(0);
  });

  it('tells of a key that stays only after the saved password, and deletes the other one', async () => {
    await typePasswords('Abcdef2!');
    await cabinet.bank.next({ match: '/api/authn/api/delete-key', answer: 'fail' });
    await cabinet.tap('Сохранить');
    await cabinet.until(async () => {
      const calls = await cabinet.bank.look<{ path: string; fields: { id: string } }[]>('calls');
      const deleted = calls.filter(({ path }) => path.endsWith('delete-key'));
      expect(deleted.map(({ fields }) => fields.id)).toEqual(['key-laptop', 'key-tablet']);
    });
    expect(cabinet.text).toContain('Новый пароль успешно сохранен');
    expect(cabinet.text).not.toContain('ключи безопасности');

    await cabinet.tap('Закрыть');
    await cabinet.sees('удалить ключи безопасности не удалось: с ними по-прежнему можно войти');
  });
});
