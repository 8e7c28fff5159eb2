/*
 * Runs the same set of bad endings over six ways of moving money. An entry's `prepare` walks the
 * page up to the last button and returns it unclicked, so that `badEndings` holds the decisive
 * moment itself. `call` names the server answer at stake, while `measure` and `change` tell by how
 * much the balance moves when the money does go.
 */
import { badEndings, CODE_ANSWER, REFUSAL } from './bad-endings.ts';
import type { Books } from './main-page.ts';
import { goTo, typeCode } from './sign-in.ts';
import {
  button,
  CHECK,
  choose,
  dialog,
  DONE,
  enterTarget,
  field,
  FOREIGN_CARD,
  send,
  tap,
} from './transfer-steps.ts';

/**
 * Balances count hundredths of a rouble: 100 typed into a form is 10_000 here.
 */
const measure = ({ accounts }: Books) => accounts[0].balance;

/** How the hub and the service for transfers abroad say no. */
const saidNo = (words: object) =>
  ({ answer: 'body', body: { data: { response: { success: 'false', ...words } } } }) as const;

badEndings('a transfer between own accounts', {
  call: 'models/transfers server/executeTransfer',
  prepare: async (page) => {
    await goTo(page, '/cabinet/transfer/create/my-account');
    await choose(page, 'Счет зачисления', 'На отпуск');
    await send(page, '100');
    return dialog(page, CHECK).getByRole('button', { name: 'Подтвердить' });
  },
  measure,
  change: -10_000,
  done: DONE,
  doneElsewhere: null,
});

// The typed 100 costs 130: the change of -13_000 holds a fee of 30,00 on top of the amount.
badEndings('a transfer to a card', {
  call: CODE_ANSWER,
  prepare: async (page) => {
    await enterTarget(page, FOREIGN_CARD);
    await send(page, '100');
    await tap(page, 'Подтвердить');
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  measure,
  change: -13_000,
  done: DONE,
  doneElsewhere: null,
});

badEndings('a transfer by phone', {
  call: CODE_ANSWER,
  prepare: async (page) => {
    await enterTarget(page, '89165552940');
    await tap(page, /Берег/);
    await send(page, '100');
    await dialog(page, 'Андрей')
      .getByRole('button', { name: /Подтвердить|Продолжить|Перевести/ })
      .click();
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  measure,
  change: -10_000,
  done: DONE,
  doneElsewhere: null,
});

// The fee here is 0,50, hence 100,50 in all, or -10_050.
badEndings("a transfer through the partner's hub", {
  call: 'models/lyvSberHubService server/Transfer',
  prepare: async (page) => {
    await enterTarget(page, '9104427581');
    await tap(page, /Сбербанк/);
    await send(page, '100');
    await tap(page, 'Подтвердить');
    await typeCode(page);
    return button(page, 'Подтвердить');
  },
  measure,
  change: -10_050,
  done: DONE,
  // Without words, like a refused check: it must not send the transfer another way.
  refusal: { ...saidNo({}), shown: 'Неизвестная ошибка' },
  doneElsewhere: null,
});

// Money comes in, so the change is positive, and the form's own button is already the last one:
// neither a check dialog nor a code stands before it.
badEndings('a pull from another bank', {
  call: 'payments/FpsNspk/Model server/transferExecute',
  prepare: async (page) => {
    await goTo(page, '/cabinet/transfer/phone/me2me');
    await choose(page, 'Из банка', 'Северный банк');
    await field(page, 'Сумма').fill('100');
    return button(page, 'Далее');
  },
  measure,
  change: 10_000,
  done: 'Запрос на пополнение со своего счета принят',
  doneElsewhere: null,
});

badEndings('a transfer abroad', {
  call: 'models/lyvTransfer server/executeOutTransfer',
  prepare: async (page, bank) => {
    await goTo(page, '/cabinet/transfer/kgz-create');
    await field(page, 'Номер телефона получателя').fill('996555214365');
    await send(page, '100');
    await tap(page, 'Продолжить');
    // The argument of `fill` is evaluated before `fill` waits for its field. Without this wait the
    // code would be read before the form has asked for one.
    await field(page, 'Sms-код').waitFor();
    await field(page, 'Sms-код').fill(await bank.code());
    return button(page, 'Отправить');
  },
  measure,
  change: -10_000,
  done: DONE,
  refusal: saidNo({ responseCode: 57, responseText: REFUSAL }),
  doneElsewhere: null,
});
