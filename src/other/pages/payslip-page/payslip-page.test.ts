import { Cabinet } from '@bank/shell/testing/cabinet';

const PAYSLIPS = 'CB_GETSALARYLIST';

describe('the page of payslips', () => {
  const cabinet = new Cabinet();
  const isFree = () => !cabinet.button('Сформировать')?.disabled;

  it('lets the same month be asked for again after a failure, and not after an answer', async () => {
    await cabinet.enter('demo', '/cabinet/other/payslip');
    await cabinet.bank.next({ match: PAYSLIPS, answer: 'fail' });
    await cabinet.tap('Сформировать');
    await cabinet.sees('Сервис временно недоступен');
    expect(isFree()).toBe(true);

    await cabinet.bank.next({ match: PAYSLIPS, answer: 'code-one', errorText: 'Идёт выгрузка' });
    await cabinet.tap('Сформировать');
    await cabinet.sees('Идёт выгрузка');
    expect(cabinet.text).not.toContain('Сервис временно недоступен');

    await cabinet.tap('Сформировать');
    await cabinet.sees('Расчетный листок за');
    expect(isFree()).toBe(false);
  });
});
