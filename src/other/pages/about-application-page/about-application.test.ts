import { TestBed } from '@angular/core/testing';
import { UserService } from '@bank/auth/user.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { Cabinet } from '@bank/shell/testing/cabinet';

const PAGE = '/cabinet/other/about-app';
const BANK = '8 800 000-19-26';
const PARTNER = '8 800 000-14-61';

describe('the page about the application', () => {
  const cabinet = new Cabinet();

  it.each([
    ['1461234', [PARTNER], PARTNER, BANK],
    ['1461234', undefined, BANK, PARTNER],
    ['2200001', [PARTNER], BANK, PARTNER],
  ])('a card %s with the hotlines %j leads to %s', async (pan, lines, shown, hidden) => {
    const partnerHotlines = lines as [string, string] | undefined;
    SettingsLoader.Instance = { ...SettingsLoader.Instance, partnerHotlines };
    await cabinet.enter('demo', '/cabinet/other/payslip');
    TestBed.inject(UserService).tbCustomerPan = pan;
    await cabinet.open(PAGE);
    await cabinet.sees(shown);
    expect(cabinet.text).not.toContain(hidden);
  });

  it('offers a retry when the contacts fail, beside the version', async () => {
    await cabinet.enter('demo', '/cabinet/other/payslip');
    await cabinet.bank.next({
      match: 'resources/StatusDictionary/BankInfo_mobile.json',
      answer: 'fail',
    });
    await cabinet.open(PAGE);
    await cabinet.sees('Повторить');
    expect(cabinet.text).toContain(APP_VERSION);
    await cabinet.tap('Повторить');
    await cabinet.sees(BANK);
  });
});
