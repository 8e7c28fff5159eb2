import { Cabinet } from '@bank/shell/testing/cabinet';
import { expectSoundEndings, REFUSAL } from '@bank/shell/testing/order-endings';
import { lastCode } from '@bank/transfers/testing/client-steps';

const LIST = '/cabinet/template/list';
const ORDER = '/cabinet/template/payment-order/new/304_';
/** The vendors' service says no in a way of its own. */
const refusal = { data: { response: { Error: '5', Message: REFUSAL } } };

describe('the orders of templates', () => {
  const cabinet = new Cabinet();
  const kept = (store: 'vendorTemplates' | 'platformTemplates') =>
    cabinet.bank.ask<{ id: string }[]>(store, { login: 'demo' });

  const change = async (): Promise<string> => {
    await cabinet.fill('Сумма', '600');
    return 'Сохранить';
  };
  const remove = async (): Promise<string> => {
    await cabinet.tap('Удалить шаблон');
    return 'Да';
  };
  const typeCode = async (): Promise<string> => {
    await cabinet.sees('Мы отправили код');
    await cabinet.fill('Цифра 1', await lastCode(cabinet));
    return 'Подтвердить';
  };

  const orders = [
    {
      name: "a change of a vendor's template",
      call: 'models/lyvVendrix server/lyvSaveTemplate',
      kept: () => kept('vendorTemplates'),
      refusal,
      address: () => '/cabinet/template/payment/5001',
      prepare: change,
    },
    {
      name: 'an autopayment',
      call: 'models/lyvVendrix server/lyvCheckTemplateSms',
      kept: () => kept('vendorTemplates'),
      refusal,
      address: () => '/cabinet/template/payment/5003',
      prepare: async () => {
        await cabinet.tap(await change());
        await cabinet.sees('Проверьте введенные данные');
        await cabinet.tap('Сохранить');
        return typeCode();
      },
    },
    {
      name: "the deletion of a vendor's template",
      call: 'models/lyvVendrix server/lyvDeleteTemplate',
      kept: () => kept('vendorTemplates'),
      refusal,
      address: () => '/cabinet/template/payment/5001',
      prepare: remove,
    },
    {
      name: 'a new template of a transfer',
      call: 'models/transfers server/saveTemplate',
      kept: () => kept('platformTemplates'),
      address: () => '/cabinet/template/create/transfer/external/to-card',
      prepare: async () => {
        await cabinet.fill('Карта зачисления', '2200704444485206');
        await cabinet.fill('Сумма', '600');
        await cabinet.tap('Создать шаблон');
        return 'Подтвердить';
      },
    },
    {
      name: "a change of a transfer's template",
      call: 'models/transfers server/saveTemplate',
      kept: () => kept('platformTemplates'),
      address: () => '/cabinet/template/transfer/303_',
      prepare: change,
    },
    {
      name: "the deletion of a transfer's template",
      call: 'models/transfers server/removeTemplate',
      kept: () => kept('platformTemplates'),
      address: () => '/cabinet/template/transfer/303_',
      prepare: remove,
    },
    {
      name: 'the end of a schedule',
      call: 'system/refinements server/processRefinement',
      kept: () => kept('platformTemplates'),
      address: () => '/cabinet/template/transfer/301_1',
      prepare: async () => {
        await cabinet.tap('Задать периодичность');
        await cabinet.tap('Сохранить');
        return typeCode();
      },
    },
    {
      name: "a change of a payment order's template",
      call: 'models/PaymentOrders server/saveTemplate',
      kept: () => kept('platformTemplates'),
      address: () => '/cabinet/template/payment-order/new/304_',
      prepare: change,
    },
    {
      name: "the deletion of a payment order's template",
      call: 'models/PaymentOrders server/removeTemplate',
      kept: () => kept('platformTemplates'),
      address: () => '/cabinet/template/payment-order/new/304_',
      prepare: remove,
    },
    {
      name: "the end of a payment order's schedule",
      call: 'system/refinements server/processRefinement',
      kept: () => kept('platformTemplates'),
      address: async () => {
        await cabinet.open(ORDER);
        await cabinet.tap('Задать периодичность');
        await cabinet.tap('Сохранить');
        await cabinet.tap('Подтвердить');
        await cabinet.tap(await typeCode());
        await cabinet.tap('Перейти к шаблонам');
        await cabinet.until(() => expect(cabinet.url).toBe(LIST));
        const templates = await kept('platformTemplates');
        return ORDER.replace('304_', templates.find(({ id }) => id.startsWith('304_'))?.id ?? '');
      },
      prepare: async () => {
        await cabinet.tap('Задать периодичность');
        await cabinet.tap('Сохранить');
        return typeCode();
      },
    },
  ];

  expectSoundEndings(
    cabinet,
    orders.map((order) => ({
      ...order,
      done: /Шаблон удален|Изменения в шаблоне сохранены|Шаблон создан/,
      advice: 'Проверьте список шаблонов',
    })),
    // The list tells what the bank has kept.
    { opener: LIST, isInDoubt: () => expect(cabinet.url).toBe(LIST) },
  );

  it("a payment order's template without its schedule is saved under its new number", async () => {
    const [{ address, prepare }] = orders.slice(-1);
    await cabinet.enter('demo', LIST);
    await cabinet.open(await address());
    await cabinet.tap(await prepare());
    await cabinet.sees('Изменения в шаблоне сохранены');
  });

  it('an autopayment asks for no code over the page to which its client has gone', async () => {
    await cabinet.enter('demo', '/cabinet/template/payment/5003');
    await cabinet.tap(await change());
    await cabinet.sees('Проверьте введенные данные');
    const match = 'models/lyvVendrix server/lyvSaveTemplate-v2';
    await cabinet.bank.next({ match, answer: 'late', ms: 400 });
    await cabinet.tap('Сохранить');
    await cabinet.open('/cabinet/other');
    await cabinet.sees('она не подтверждена');
    expect(cabinet.text).not.toContain('Мы отправили код');
  });

  it.each([
    ['К оплате', true],
    ['Сохранить', false],
  ])('an autopayment saved by "%s" says whether a payment is missing', async (name, isMissing) => {
    await cabinet.enter('demo', '/cabinet/template/payment/5003');
    await change();
    await cabinet.tap(name);
    if (isMissing) {
      await cabinet.sees('были внесены изменения');
      await cabinet.tap('Да');
    }
    await cabinet.sees('Проверьте введенные данные');
    await cabinet.tap('Сохранить');
    await cabinet.tap(await typeCode());
    await cabinet.sees('Автоплатеж сохранен');
    expect(cabinet.text.includes('Сейчас ничего не оплачено')).toBe(isMissing);
  });

  it.each([
    ['lose-reply', 'Неизвестно, подключено ли смс-информирование'],
    ['declined', 'Смс-информирование по автоплатежу не удалось подключить'],
  ])('messages ordered with an autopayment and answered by "%s": "%s"', async (answer, text) => {
    await cabinet.enter('demo', '/cabinet/template/payment/5003');
    await change();
    await cabinet.tap('Подключить смс-информирование');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Проверьте введенные данные');
    await cabinet.tap('Сохранить');
    const confirm = await typeCode();
    await cabinet.bank.next({ match: 'CB_ADDNOTIFICATION', answer });
    await cabinet.tap(confirm);
    await cabinet.sees(text);
    expect(await cabinet.bank.received('CB_ADDNOTIFICATION')).toBe(1);
  });
});
