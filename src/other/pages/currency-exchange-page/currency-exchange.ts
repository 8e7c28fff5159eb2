import { Component, inject, ViewEncapsulation } from '@angular/core';
import { catchError, map, Observable, of, startWith, withLatestFrom } from 'rxjs';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CurrencyExchangesModel } from '../../model/currency-exchanges-model';
import { IndividualRateItem } from '../../model/currency-rates';
import { RateService } from '../../rate.service';

/** The bank's tables of rates. */
@Component({
  selector: 'currency-exchange',
  imports: [CurrencySignDirective, LoadComponent, SvgComponent],
  templateUrl: './currency-exchange.html',
  styleUrl: './currency-exchange.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CurrencyExchangeComponent {
  private readonly _rates = inject(RateService);

  protected readonly load = new Load(
    () =>
      this._rates.getCurrencyRateList().pipe(
        withLatestFrom(this._individual()),
        map(([rates, individual]) => new CurrencyExchangesModel(rates, individual)),
      ),
    (tables) => !tablesOf(tables).length,
  );
  protected readonly tablesOf = tablesOf;
  protected readonly icons: Readonly<Record<string, string>> = {
    USD: 'sprite.svg#icon-usd',
    EUR: 'sprite.svg#icon-eur',
  };

  constructor() {
    this.load.load();
  }

  /** The client's own rates, as far as they are known: the common ones don't wait for them. */
  private _individual(): Observable<IndividualRateItem[]> {
    return this._rates.getRate().pipe(
      catchError(() => of([])),
      startWith([]),
    );
  }
}

function tablesOf({ cashLuvExchangeRate, luvExchangeRate }: CurrencyExchangesModel) {
  return [cashLuvExchangeRate, luvExchangeRate].filter((table) => !!table);
}
