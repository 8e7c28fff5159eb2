/*
 * Signs in, leaves the orderCutOff flag in session storage as a reload during an order would, and
 * expects each form's address to open with the notice about it.
 */
import { Cabinet } from '@bank/shell/testing/cabinet';

describe('a reload that has cut off an order', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();

  it.each([
    '/cabinet/main/credit/Cr5061190/early-repayment',
    '/cabinet/main/deposit-create-list/NAKOPI/deposit-open',
    '/cabinet/main/loyalty/cashback/transfer',
  ])('is told of at %s, whose form comes up again', async (address) => {
    await cabinet.enter('demo', '/cabinet/other');
    // Set between sign-in and the opening of the form, so that the form's own page load is the one
    // that finds it.
    sessionStorage.setItem('orderCutOff', 'true');
    await cabinet.open(address);
    await cabinet.sees('Страница обновилась во время операции');
  });
});
