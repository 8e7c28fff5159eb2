import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { AccountHelpPageComponent } from './help-page';

it('the help names a number and the site though the contacts of the bank do not come', async () => {
  SettingsLoader.Instance = {
    callCenterPhone: '8 800 000-19-26',
    bankSite: 'https://bank.example/',
  };
  const getBankInfo = () => throwError(() => new Error('No connection'));
  TestBed.configureTestingModule({
    providers: [provideUiKit(), { provide: BankInfoService, useValue: { getBankInfo } }],
  });
  const page = TestBed.createComponent(AccountHelpPageComponent);
  await page.whenStable();
  const links = [...(page.nativeElement as HTMLElement).querySelectorAll('a')];
  expect(links.map(({ href }) => href)).toEqual(['tel:+78000001926', 'https://bank.example/']);
});
