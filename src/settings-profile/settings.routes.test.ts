import { Cabinet } from '@bank/shell/testing/cabinet';

const SETTINGS = '/cabinet/main/settings';
const value = (Value: object, Result: string | undefined = 'Approved') => ({
  answer: 'body',
  body: {
    code: '1',
    data: { response: { mcp: { Body: { ActionRs: { ActionResult: { Result, Value } } } } } },
  },
});

describe('the settings, when the bank answers oddly', () => {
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

  async function typePasswords(password: string): Promise<void> {
    await cabinet.enter('demo', `${SETTINGS}/auth-methods/password`);
    await cabinet.fill('Старый пароль', 'Demo-2026');
    await cabinet.fill('Новый пароль', 'Abcdef1!');
    await cabinet.fill('Повторите новый пароль', password);
    await cabinet.fill('Новый пароль', password);
  }

  it('does not save a password that only the checklist forbids', async () => {
    await typePasswords('Abcdef1!');
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(false));
    await cabinet.fill('Повторите новый пароль', 'Abcdef1!#');
    await cabinet.fill('Новый пароль', 'Abcdef1!#');
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(true));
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
    await cabinet.sees('Пароль изменен, но удалить ключи безопасности не удалось');
  });
});
