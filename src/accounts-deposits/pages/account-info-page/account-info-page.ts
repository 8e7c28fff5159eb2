import { Component, ViewEncapsulation } from '@angular/core';
import { Observable } from 'rxjs';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { AccountModel } from '../../model/account-model';
import { AccountPageBase } from '../account-page-base';
import { AccountInfoComponent } from './account-info';

/** An account's number, type, status and both of its balances. */
@Component({
  imports: [ProductInfoFrameComponent, AccountInfoComponent],
  template: `
    <product-info-frame
      label="Дополнительная информация"
      failed="Не удалось загрузить счет"
      empty="Счет не найден"
      [of]="load"
    >
      @if (product(); as account) {
        <account-info [account]="account" />
      }
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountInfoPageComponent extends AccountPageBase {
  protected override complete({ Id }: AccountModel): Observable<AccountModel> {
    return this.accounts.getAccountWithInfo(Id);
  }
}
