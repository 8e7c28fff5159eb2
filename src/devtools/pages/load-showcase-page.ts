/*
 * Shows loads that end in different ways, side by side. The constructor starts two of them:
 * deposits fails at first and gives text on a later call, while cards succeeds with an empty
 * array. The template hands each load to tv-load, which draws the outcome, and shows the
 * placeholders and a page failure directly, with no load behind them.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { EMPTY, map, of, timer } from 'rxjs';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadPlaceholderComponent, PlaceholderShape } from '@bank/ui-kit/load/load-placeholder';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SampleComponent } from '../widgets/sample';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/** The states of a load: failed, empty, and each shape of placeholder. */
@Component({
  imports: [
    EmptyStateComponent,
    LoadComponent,
    LoadFailureComponent,
    LoadPlaceholderComponent,
    SampleComponent,
    ShowcasePageComponent,
    UiButtonComponent,
  ],
  template: `
    <showcase-page title="Загрузка, сбой, пусто">
      <tv-load [of]="deposits" [count]="1" failed="Не удалось загрузить вклады">
        {{ deposits.value() }}
      </tv-load>
      <showcase-sample caption="Пусто">
        <tv-load [of]="cards" style="width: 100%">
          <tv-empty-state load-empty text="Откройте первую карту" note="Доставим за два дня">
            <tv-ui-button>Выбрать карту</tv-ui-button>
          </tv-empty-state>
        </tv-load>
      </showcase-sample>
      @for (shape of shapes; track shape) {
        <tv-load-placeholder [shape]="shape" [count]="2" />
      }
      <tv-load-failure page text="Не удалось загрузить тарифы" />
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoadShowcasePage {
  /**
   * Counts the runs of the deposits loader. The increment returns the old number: the first run
   * sees 0 and gets EMPTY, which completes without a value; the second sees 1 and gets the text
   * after a second.
   */
  private _tries = 0;

  /** Fails at first and comes with the retry. */
  protected readonly deposits = new Load(() =>
    this._tries++ ? timer(1000).pipe(map(() => 'Вклад «Доходный»')) : EMPTY,
  );
  /**
   * An empty array is a successful answer, not a failure, so this load leads to the load-empty
   * block inside its tv-load.
   */
  protected readonly cards = new Load(() => of([]));
  protected readonly shapes: PlaceholderShape[] = ['rows', 'facts', 'fields', 'cards', 'text'];

  constructor() {
    this.deposits.load();
    this.cards.load();
  }
}
