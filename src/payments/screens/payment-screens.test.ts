import { Cabinet } from '@bank/shell/testing/cabinet';

const EXECUTION = 'models/lyvVendrix server/lyvExecutePayment';
const INTERNET = '/cabinet/payment/create/Direct||Internet/Direct||pautinka';

describe('the screens of payments', () => {
  const cabinet = new Cabinet();

  async function askForFee(contract = '40118826'): Promise<void> {
    await cabinet.fill('Номер договора', contract);
    await cabinet.tap('Продолжить');
    await cabinet.fill('Сумма', '690');
    await cabinet.tap('Продолжить');
  }

  it.each([
    ['9999', 'Платеж отклонен', false],
    ['8888', 'Платеж в обработке', true],
  ])('the account in %s ends in "%s"; a certificate: %s', async (ending, title, isOffered) => {
    await cabinet.enter('demo', INTERNET);
    await askForFee(`4011${ending}`);
    await cabinet.tap('Оплатить');
    await cabinet.sees(title);
    expect(!!cabinet.button('Поделиться')).toBe(isOffered);
    await cabinet.sees('Счет списания');
  });

  it('a fee that fails is told, confirms nothing, and can be asked for again', async () => {
    await cabinet.enter('demo', INTERNET);
    const body = { Error: '9', Message: 'Тариф недоступен' };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-commission', answer: 'body', body });
    await askForFee();
    await cabinet.sees('Тариф недоступен');
    expect(cabinet.text).not.toContain('Проверьте введенные данные');
    cabinet.back();
    await cabinet.tap('Продолжить');
    await cabinet.sees('Проверьте введенные данные');
    expect(await cabinet.bank.received('server/lyvExecutePayment')).toBe(0);
  });

  it('the result stands when the history cannot be read', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.bank.next({
      match: 'models/transaction-history server/getTransactionData',
      answer: 'empty',
    });
    await cabinet.tap('Оплатить');
    await cabinet.sees('Произошла ошибка при загрузке подробностей операции');
    expect(cabinet.text).toContain('Платеж принят');
    expect(cabinet.texts('.action-buttons__title')).toEqual([
      'В шаблоны',
      'Поделиться',
      'На главную',
    ]);
  });

  it('the result comes up although the client has left the form meanwhile', async () => {
    await cabinet.enter('demo', INTERNET);
    await askForFee();
    await cabinet.bank.next({ match: EXECUTION, answer: 'late', ms: 1000 });
    await cabinet.tap('Оплатить');
    await cabinet.open('/cabinet/payment/create/Direct||Charity');
    await cabinet.sees('Платеж принят');
  });

  it('a form whose steps the service has lost starts anew, once', async () => {
    await cabinet.enter('demo', '/cabinet/payment/create/Direct||Group_Gos/Direct||fines');
    await cabinet.fill('Серия и номер', '7712345678');
    const body = { Error: '7', Message: 'Начните заново', NeedResetForm: true };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-step', answer: 'body', body });
    await cabinet.tap('Продолжить');
    await cabinet.sees('Начните заново');
    await cabinet.until(() =>
      expect(cabinet.all<HTMLInputElement>('text-control input').at(-1)?.value).toBe(''),
    );
    const calls = await cabinet.bank.look<{ path: string }[]>('calls');
    expect(calls.filter(({ path }) => path.endsWith('/pupay-step'))).toHaveLength(3);
  });

  it.each([
    ['/cabinet/payment', '/lyv-vendrix/vendor-groups', 'список услуг', 'Мобильная связь'],
    ['/cabinet/payment/create/Direct||Mobile', '/lyv-vendrix/vendors', 'получателей', 'Радуга'],
    [INTERNET, '/lyv-vendrix/vendor-data', 'открыть платеж', 'Номер договора'],
  ])('%s says that %s has failed, and reads it again', async (address, match, missing, shown) => {
    await cabinet.enter('novice', '/cabinet/other');
    await cabinet.bank.next({ match, answer: 'empty' });
    await cabinet.open(address);
    await cabinet.sees(missing);
    await cabinet.tap('Повторить');
    await cabinet.sees(shown);
  });

  it("the account's search draws no vendors, and opens a kind of transfer for the same source", async () => {
    const query = 'searchSubjects=transfer&searchSubjects=payment&srcId=17';
    await cabinet.enter('demo', `/cabinet/main/account/history/search?${query}`);
    await cabinet.fill('Услуга или данные получателя', 'паутинка');
    await cabinet.sees('Ничего не найдено');
    await cabinet.fill('Услуга или данные получателя', 'между');
    await cabinet.tap('своими счетами');
    await cabinet.until(() =>
      expect(cabinet.url).toBe('/cabinet/transfer/create/my-account?srcId=17'),
    );
  });
});
