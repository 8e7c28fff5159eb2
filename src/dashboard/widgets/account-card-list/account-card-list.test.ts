import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { Cabinet } from '@bank/shell/testing/cabinet';

const OFFER = 'Отсутствует счет';

describe('the list of accounts', () => {
  const cabinet = new Cabinet();

  it('offers a first account once its client is at the page, and never on her way elsewhere', async () => {
    await cabinet.enter('novice', '/cabinet/main/settings');
    const accounts = new Subject<AccountModel[]>();
    const service = TestBed.inject(AccountService);
    vi.spyOn(service, 'getAccountsWithoutCards').mockReturnValue(accounts);
    await cabinet.open('/cabinet/main/accounts-and-cards');
    await cabinet.until(() => expect(accounts.observed).toBe(true));

    await cabinet.setOff();
    accounts.next([]);
    await cabinet.sees('На данный момент у вас нет счетов');
    expect(cabinet.text).not.toContain(OFFER);

    TestBed.inject(Router).currentNavigation()?.abort();
    await cabinet.sees(OFFER);
  });
});
