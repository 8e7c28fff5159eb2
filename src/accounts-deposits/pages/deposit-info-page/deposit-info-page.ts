import { Component, ViewEncapsulation } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { mapDepositProduct } from '../../model/deposit-product-description';
import { DepositViewModel } from '../../model/deposit-view-model';
import { DepositPageBase } from '../deposit-page-base';
import { DepositInfoComponent } from './deposit-info';

@Component({
  imports: [ProductInfoFrameComponent, DepositInfoComponent],
  template: `
    <product-info-frame
      label="Подробнее о вкладе"
      failed="Не удалось загрузить условия вклада"
      empty="Вклад не найден"
      [of]="load"
    >
      @if (product(); as deposit) {
        <deposit-info [deposit]="deposit" />
      }
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositInfoPageComponent extends DepositPageBase {
  protected override getProduct(
    id: string,
    force: boolean,
  ): Observable<DepositViewModel | undefined> {
    return super.getProduct(id, force).pipe(
      switchMap((deposit) => {
        if (!deposit?.DepositType) return of(deposit);
        return this.deposits.getDeposit(deposit.DepositType).pipe(
          map((record) => {
            deposit.addData(mapDepositProduct(record));
            return deposit;
          }),
        );
      }),
    );
  }
}
