import type { Page } from '@playwright/test';
import { badEndings, CODE_ANSWER } from './bad-endings.ts';
import { goTo, typeCode } from './sign-in.ts';

const inDialog = (page: Page, text: string, name: string) =>
  page.getByRole('dialog').filter({ hasText: text }).getByRole('button', { name, exact: true });

badEndings('opening an account', {
  client: 'novice',
  call: 'CB_GETCHECKINACCOUNTS',
  prepare: async (page) => {
    await inDialog(page, 'Отсутствует счет', 'Открыть счет').click();
    return inDialog(page, 'Подтвердите действие', 'Открыть счет');
  },
  measure: ({ accounts }) => accounts.length,
  done: 'Поздравляем, расчетный счет создан!',
});

for (const [kind, call] of [
  ['Код', CODE_ANSWER],
  ['Свой код', 'CB_SANDBOX_TRIAL'],
]) {
  badEndings(`the trial operation with "${kind}"`, {
    call,
    prepare: async (page) => {
      await goTo(page, '/dev-tools/operation');
      await page.getByRole('textbox', { name: 'Сумма' }).fill('1250,50');
      await page.getByText(kind, { exact: true }).click();
      await page.getByRole('button', { name: 'Оплатить' }).click();
      await typeCode(page);
      return inDialog(page, 'код', 'Подтвердить');
    },
    measure: ({ accounts }) => accounts[0].balance,
    change: -125_050,
    done: /Операция выполнена, №\s\d+/,
  });
}
