import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  defaultIfEmpty,
  EMPTY,
  finalize,
  Observable,
  of,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { CalcField, CalcFormModel, ROUBLE } from './model/calc-form-model';
import { CurrencyRateItem } from './model/currency-rates';
import { divided, isRate, multiplied } from './model/rate-arithmetic';
import { RateService } from './rate.service';

/** So long the fields must rest before anything is computed, in milliseconds. */
const REST = 200;

/** Computes one amount of the currency calculator from the other. Each showing has one of its own. */
@Injectable()
export class CalcFormManager {
  private readonly _rates = inject(RateService);

  readonly model = new CalcFormModel();
  /** Neither currency is the rouble. */
  readonly showMessage = signal(false);

  constructor() {
    // A change also calls off the question that the one before it has asked: its answer would write
    // over what the client is typing.
    this.model.amountChange
      .pipe(
        tap((field) => {
          // At once: a client may type as soon as they have chosen the rouble.
          if (field.startsWith('cur')) this._testPair();
        }),
        switchMap((field) => timer(REST).pipe(switchMap(() => this._follow(field)))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /** Computes what is bought or, `backwards`, what is paid. */
  calcRate(paid: string, bought: string, backwards: boolean): Observable<unknown> {
    const { model } = this;
    const { amountFrom, amountTo } = model;
    if (paid === bought) {
      if (backwards) amountFrom.write(amountTo.figure);
      else amountTo.write(amountFrom.figure);
      model.RateError = false;
      return EMPTY;
    }
    model.Loading = true;
    return this._rates.getCurrencyExchange(paid, bought).pipe(
      catchError(() => of(undefined)),
      // Nothing comes when the client has closed the dialog about a lost connection.
      defaultIfEmpty(undefined),
      tap((rate) => {
        const isKnown = isRate(paid === ROUBLE ? rate?.FromAmount : rate?.ToAmount);
        model.Rate = isKnown ? rate : undefined;
        model.RateError = !isKnown;
        // What was computed for another pair must not pass for this one's.
        if (model.Rate) this.setAmountControls(model.Rate, paid, backwards);
        else (backwards ? amountFrom : amountTo).write('');
      }),
      finalize(() => (model.Loading = false)),
    );
  }

  /** An amount that is empty or zero leaves the other one as it is. */
  setAmountControls(rate: CurrencyRateItem, paid: string, backwards: boolean): void {
    const { amountFrom, amountTo } = this.model;
    const [source, target] = backwards ? [amountTo, amountFrom] : [amountFrom, amountTo];
    const result =
      paid === ROUBLE
        ? (backwards ? multiplied : divided)(source.figure, rate.FromAmount)
        : (backwards ? divided : multiplied)(source.figure, rate.ToAmount);
    if (result) target.write(result);
  }

  setAccessAmountControls(usable: boolean): void {
    this.showMessage.set(!usable);
    const { amountFrom, amountTo } = this.model;
    for (const amount of [amountFrom, amountTo]) {
      if (!usable) amount.write('0.00');
      if (amount.Readonly === usable) amount.setReadonly(!usable);
    }
  }

  private _follow(changed: CalcField): Observable<unknown> {
    const [paid, bought] = this._testPair();
    if ([paid, bought].includes(ROUBLE)) {
      return this.calcRate(paid, bought, changed.endsWith('To'));
    }
    this.model.RateError = false;
    return EMPTY;
  }

  /** Locks the amounts of a pair that can't be computed, and frees those of any other. */
  private _testPair(): string[] {
    const pair = [this.model.curFrom, this.model.curTo].map(
      ({ CurrentValue }) => CurrentValue?.Value ?? '',
    );
    this.setAccessAmountControls(pair.includes(ROUBLE));
    return pair;
  }
}
