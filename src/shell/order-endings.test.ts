import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { NotificationService } from '@bank/settings-profile/notification.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { lastCode } from '@bank/transfers/testing/client-steps';
import { VisaService } from '@bank/transfers/visa.service';
import { expectSoundEndings } from './testing/order-endings';

interface Books {
  accounts: { number: string }[];
  cards: { pan: string; hash: string }[];
}

const CODE_ANSWER = 'system/refinements server/processRefinement';
const [DEBIT, VIRTUAL] = ['4417', '0932'];

describe('an order that moves no money', () => {
  const cabinet = new Cabinet();

  const books = () => cabinet.bank.look<Books>('books/demo');
  const card = async (ending: string, tail = '') => {
    const [{ hash }] = (await books()).cards.filter(({ pan }) => pan.endsWith(ending));
    return `/cabinet/main/card/${hash}${tail}`;
  };
  const account = async (tail = '') =>
    `/cabinet/main/account/${(await books()).accounts[0].number}${tail}`;
  const packets = () => firstValueFrom(TestBed.inject(BankCalls).call('CB_GET_SMS_PACKET_INFO'));
  const recipients = async () => {
    const [{ hash }] = (await books()).cards.filter(({ pan }) => pan.endsWith(DEBIT));
    return firstValueFrom(TestBed.inject(NotificationService).getAbonentList('card', hash));
  };
  const binding = () => firstValueFrom(TestBed.inject(VisaService).checkCurrentBinding());
  const rename = async () => {
    await cabinet.tap('Переименовать');
    await cabinet.fill('Введите новое название', 'На отпуск');
    return 'Сохранить';
  };
  const typeCode = async (dialog = 'Мы отправили код', field = 'Цифра 1') => {
    await cabinet.sees(dialog);
    await cabinet.fill(field, await lastCode(cabinet));
    return 'Подтвердить';
  };

  expectSoundEndings(cabinet, [
    {
      name: "an account's name",
      call: 'CB_SETTITLE',
      address: () => account('/setting'),
      prepare: rename,
      kept: books,
      done: /успешно изменено/,
      advice: 'Проверьте название',
    },
    {
      name: "a card's name",
      call: 'CB_SETTITLE',
      address: () => card(DEBIT, '/setting'),
      prepare: rename,
      kept: books,
      done: /успешно изменено/,
      advice: 'Проверьте название',
    },
    {
      name: 'a PIN',
      call: 'models/cards server/setPIN',
      address: () => card(DEBIT, '/setting'),
      prepare: async () => {
        await cabinet.tap('Сменить PIN-код');
        await cabinet.sees('Установите новый PIN-код');
        for (const label of cabinet.texts('product-chng-modal label'))
          await cabinet.fill(label, '7305');
        return 'Сменить PIN-код';
      },
      kept: books,
      done: /успешно изменен/,
      advice: 'Сохраните ПИН-код еще раз',
    },
    {
      name: "a card's code",
      call: 'CB_GETCARDCVV',
      address: () => card(DEBIT, '/secret-info'),
      prepare: () => 'Отправить CVC/CVV',
      kept: () => cabinet.bank.look('messages'),
      done: /код отправлен/,
      advice: 'Если СМС не придет',
    },
    {
      name: "a card's notices switched on",
      call: 'CB_CREATE_SMS_PACKET',
      address: () => card(VIRTUAL),
      prepare: async () => {
        await cabinet.tap('Отключены');
        await cabinet.tap('Подключить');
        return typeCode();
      },
      kept: packets,
      advice: 'Проверьте, подключены ли уведомления',
    },
    {
      name: "an account's notices switched off",
      call: 'CB_CLOSE_SMS_PACKET',
      address: () => account(),
      prepare: async () => {
        await cabinet.until(() =>
          expect(cabinet.has('account-notifications switch-toggle-control')).toBe(true),
        );
        await cabinet.tap('Подключены');
        await cabinet.tap('Отключить');
        return typeCode();
      },
      kept: packets,
      advice: 'Проверьте, подключены ли уведомления',
    },
    {
      name: 'a recipient of notices added',
      call: CODE_ANSWER,
      address: () => card(DEBIT, '/setting/notifications'),
      prepare: async () => {
        await cabinet.tap('Добавить телефон или e-mail');
        await cabinet.tap('E-mail');
        await cabinet.fill('E-mail', 'notices@example.com');
        await cabinet.tap('Сохранить');
        return typeCode('Динамический код', 'Код');
      },
      kept: recipients,
      advice: 'Проверьте список получателей',
    },
    {
      name: 'a recipient of notices changed',
      call: CODE_ANSWER,
      address: () => card(DEBIT, '/setting/notifications'),
      prepare: async () => {
        await cabinet.tap('Действия');
        await cabinet.tap('Изменить');
        await cabinet.sees('Редактирование');
        await cabinet.fill('Номер телефона', '+7 913 555-70-81');
        await cabinet.tap('Сохранить');
        return typeCode('Динамический код', 'Код');
      },
      kept: recipients,
      advice: 'Проверьте список получателей',
    },
    {
      name: 'a recipient of notices deleted',
      call: CODE_ANSWER,
      address: () => card(DEBIT, '/setting/notifications'),
      prepare: async () => {
        await cabinet.tap('Действия');
        await cabinet.tap('Удалить');
        return typeCode('Динамический код', 'Код');
      },
      kept: recipients,
      advice: 'Проверьте список получателей',
    },
    {
      name: 'a phone for transfers by the card network',
      call: CODE_ANSWER,
      address: () => '/cabinet/main/settings/visa',
      prepare: async () => {
        await cabinet.tap('Добавить номер телефона');
        await cabinet.tap('Карта для зачисления средств');
        await cabinet.tap(DEBIT);
        await cabinet.tap('Сохранить');
        await cabinet.tap('Продолжить');
        await cabinet.sees('Подключить номер');
        return 'Подтвердить';
      },
      kept: binding,
      done: /прошла успешно/,
      advice: 'Проверьте в настройках',
    },
    {
      name: 'a phone removed from the card network',
      client: 'second',
      call: 'payments/VisaAds/Model server/deleteAlias',
      address: () => '/cabinet/main/settings/visa',
      prepare: () => 'Удалить',
      kept: binding,
      done: /прошла успешно/,
      advice: 'Проверьте в настройках',
    },
  ]);

  it("a recipient's deletion asks for no code over the page to which the client has gone", async () => {
    await cabinet.enter('demo', '/cabinet/other');
    await cabinet.open(await card(DEBIT, '/setting/notifications'));
    await cabinet.tap('Действия');
    const match = 'models/Messaging server/deleteAbonent';
    await cabinet.bank.next({ match, answer: 'late', ms: 400 });
    await cabinet.tap('Удалить');
    await cabinet.open('/cabinet/other');
    await cabinet.sees('она не подтверждена');
    expect(cabinet.text).not.toContain('Динамический код');
  });
});
