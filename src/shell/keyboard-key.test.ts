import { TestBed } from '@angular/core/testing';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { pressEnter } from '@bank/transfers/testing/client-steps';

interface Books {
  cards: { pan: string; hash: string }[];
}

interface Order {
  /** The call that carries it out, as the bank notes it. */
  call: string;
  client?: 'novice' | 'second';
  /** Leads to the form, with everything in it but one field. */
  prepare: () => Promise<unknown>;
  /** The field's label, what stands in it when the key is pressed, and what the client means. */
  field: string;
  typed: string;
  meant: string;
  button: string;
}

describe("the key that puts a phone's keyboard away", { timeout: 60_000 }, () => {
  const cabinet = new Cabinet();

  const orders: Record<string, Order> = {
    "a shop's bill": {
      call: 'server/POSRequest',
      prepare: async () => {
        await cabinet.open('/cabinet/payment');
        TestBed.inject(QrScannerService).openPayment('https://qr.fps.example/COFFEE');
      },
      field: 'Сумма',
      typed: '32',
      meant: '320',
      button: 'Оплатить',
    },
    bonuses: {
      call: 'convert_bonus',
      prepare: () => cabinet.open('/cabinet/main/loyalty/cashback/transfer'),
      field: 'Бонусы для перевода',
      typed: '100',
      meant: '1005',
      button: 'Перевести',
    },
    'a receipt': {
      call: 'income/post-income',
      prepare: async () => {
        await cabinet.open('/cabinet/self-employed/main/check-create/statement');
        await cabinet.tap('Текущий счёт');
        // The newest payment still waits for its receipt.
        await cabinet.until(() => cabinet.all('check-statement-group button')[0].click());
        await cabinet.tap('Создать чек');
      },
      field: 'Цена',
      typed: '180',
      meant: '1807',
      button: 'Создать чек',
    },
    'a registration': {
      call: 'account/post-registration',
      client: 'novice',
      prepare: async () => {
        await cabinet.open('/cabinet/self-employed/register/become');
        for (const name of ['Регион', 'Москва', 'Вид деятельности', 'Фотограф', 'Применить'])
          await cabinet.tap(name);
      },
      field: 'Номер телефона',
      typed: '9215554410',
      meant: '9215554418',
      button: 'Зарегистрироваться',
    },
    "a card's limit": {
      call: 'server/saveLimit',
      prepare: async () => {
        const { cards } = await cabinet.bank.look<Books>('books/demo');
        const hash = cards.find(({ pan }) => pan.endsWith('4417'))?.hash;
        await cabinet.open(`/cabinet/main/card/plastic-${hash}/change-limit/101`);
      },
      field: 'Новый лимит',
      typed: '30',
      meant: '30000',
      button: 'Сохранить',
    },
    "a meter's reading": {
      call: 'server/lyvSendReading',
      prepare: async () => {
        await cabinet.open('/cabinet/template/my-house/50771');
        await cabinet.sees('Квартира на Сущёвском (С.М.А.)');
        await cabinet.tap('Электроэнергия');
      },
      field: 'Показание',
      typed: '310',
      meant: '317',
      button: 'Передать показания',
    },
    'an e-mail address': {
      call: 'CB_REQUESTMAILCONFIRMATION',
      client: 'novice',
      prepare: () => cabinet.open('/cabinet/main/settings/client-info/email'),
      field: 'E-mail',
      typed: 'daria@example.co',
      meant: 'daria@example.com',
      button: 'Подтвердить',
    },
    'a login': {
      call: 'server/setAlias',
      client: 'second',
      prepare: () => cabinet.open('/cabinet/main/settings/auth-methods/login'),
      field: 'Логин',
      typed: 'pet',
      meant: 'petr-1975',
      button: 'Сохранить',
    },
  };

  it.each(Object.keys(orders))('ends the typing, and does not send %s', async (name) => {
    const { call, client = 'demo', prepare, field, typed, meant, button } = orders[name];
    await cabinet.enter(client, '/cabinet/other');
    await prepare();
    const input = await cabinet.fill(field, typed);
    await cabinet.until(() => expect(cabinet.button(button)?.disabled).toBe(false));
    input.focus();
    pressEnter(input);
    input.dispatchEvent(new KeyboardEvent('keyup', { key: 'Enter', bubbles: true }));
    expect(document.activeElement).not.toBe(input);

    await cabinet.fill(field, meant);
    await cabinet.tap(button);
    const sent = await cabinet.until(async () => {
      const calls = (await cabinet.bank.look<object[]>('calls')).map((one) => JSON.stringify(one));
      const found = calls.filter((one) => one.includes(call));
      expect(found).not.toEqual([]);
      return found;
    });
    expect(sent).toEqual([expect.stringContaining(meant)]);
  });
});
