import { Cabinet } from '@bank/shell/testing/cabinet';
import { lastCode } from '@bank/transfers/testing/client-steps';

const LIST = '/cabinet/template/list';
const REFUSAL = 'Операция запрещена правилами банка';
const UNKNOWN = 'результат операции неизвестен. Проверьте список шаблонов';
const declined = { answer: 'declined', errorText: REFUSAL };
/** The vendors' service says no in a way of its own. */
const refused = {
  answer: 'body',
  body: { data: { response: { Error: '5', Message: REFUSAL } } },
};

interface Order {
  name: string;
  call: string;
  /** The store that it changes. */
  store: 'vendorTemplates' | 'platformTemplates';
  refusal: { answer: string; [more: string]: unknown };
  address: string;
  /** Leads to the last tap, and names its button. */
  prepare: () => Promise<string>;
}

describe('the orders of templates', () => {
  const cabinet = new Cabinet();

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

  const orders: Order[] = [
    {
      name: "a change of a vendor's template",
      call: 'models/lyvVendrix server/lyvSaveTemplate',
      store: 'vendorTemplates',
      refusal: refused,
      address: '/cabinet/template/payment/5001',
      prepare: change,
    },
    {
      name: 'an autopayment',
      call: 'models/lyvVendrix server/lyvCheckTemplateSms',
      store: 'vendorTemplates',
      refusal: refused,
      address: '/cabinet/template/payment/5003',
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
      store: 'vendorTemplates',
      refusal: refused,
      address: '/cabinet/template/payment/5001',
      prepare: remove,
    },
    {
      name: 'a new template of a transfer',
      call: 'models/transfers server/saveTemplate',
      store: 'platformTemplates',
      refusal: declined,
      address: '/cabinet/template/create/transfer/external/to-card',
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
      store: 'platformTemplates',
      refusal: declined,
      address: '/cabinet/template/transfer/303_',
      prepare: change,
    },
    {
      name: "the deletion of a transfer's template",
      call: 'models/transfers server/removeTemplate',
      store: 'platformTemplates',
      refusal: declined,
      address: '/cabinet/template/transfer/303_',
      prepare: remove,
    },
    {
      name: 'the end of a schedule',
      call: 'system/refinements server/processRefinement',
      store: 'platformTemplates',
      refusal: declined,
      address: '/cabinet/template/transfer/301_1',
      prepare: async () => {
        await cabinet.tap('Задать периодичность');
        await cabinet.tap('Сохранить');
        return typeCode();
      },
    },
    {
      name: "a change of a payment order's template",
      call: 'models/PaymentOrders server/saveTemplate',
      store: 'platformTemplates',
      refusal: declined,
      address: '/cabinet/template/payment-order/new/304_',
      prepare: change,
    },
    {
      name: "the deletion of a payment order's template",
      call: 'models/PaymentOrders server/removeTemplate',
      store: 'platformTemplates',
      refusal: declined,
      address: '/cabinet/template/payment-order/new/304_',
      prepare: remove,
    },
  ];

  it.each(orders)(
    '$name: refused it changes nothing, and with its answer lost it is not called a failure',
    async ({ call, store, refusal, address, prepare }) => {
      const kept = () => cabinet.bank.ask<object[]>(store, { login: 'demo' });
      const sent = async () => {
        const calls = await cabinet.bank.look<{ module?: string; action?: string }[]>('calls');
        return calls.filter(({ module, action }) => `${module} ${action}` === call).length;
      };
      await cabinet.enter('demo', LIST);
      const [before, sentBefore] = [await kept(), await sent()];

      await cabinet.open(address);
      const name = await prepare();
      await cabinet.bank.next({ match: call, ...refusal });
      await cabinet.tap(name);
      await cabinet.sees(REFUSAL);
      expect(await kept()).toEqual(before);
      expect(await sent()).toBe(sentBefore + 1);

      cabinet.back();
      await cabinet.until(() => expect(cabinet.text).not.toContain(REFUSAL));
      await cabinet.open('/cabinet/other');
      await cabinet.open(address);
      const again = await prepare();
      await cabinet.bank.next({ match: call, answer: 'lose-reply' });
      await cabinet.tap(again);
      cabinet.button(again)?.click();
      await cabinet.sees(UNKNOWN);
      cabinet.back();
      // The list tells what the bank has kept.
      await cabinet.until(() => expect(cabinet.url).toBe(LIST));
      expect(cabinet.text).not.toMatch(/Шаблон удален|Изменения в шаблоне сохранены|Шаблон создан/);
      expect(await kept()).not.toEqual(before);
      expect(await sent()).toBe(sentBefore + 2);
    },
  );
});
