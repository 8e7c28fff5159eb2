import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { Load } from '@bank/ui-kit/load/load';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';

/** The place of a plate's main amount: a spinner, the amount put into it, or the way to ask again. */
@Component({
  selector: 'plate-amount',
  imports: [SpinnerComponent],
  template: `
    @if (of().needsPlaceholder) {
      <tv-spinner />
    } @else if (of().hasFailed) {
      <span role="alert">Не удалось загрузить</span>
      <button type="button" class="plate-amount__retry" (click)="askAgain()">Повторить</button>
    } @else {
      <ng-content />
    }
  `,
  styleUrl: './plate-amount.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'plate-amount' },
})
export class PlateAmountComponent {
  readonly of = input.required<Pick<Load<unknown>, 'needsPlaceholder' | 'hasFailed' | 'load'>>();
  /** Comes before it asks again: the moment to drop a kept refusal. */
  readonly retry = output();

  protected askAgain(): void {
    this.retry.emit();
    this.of().load();
  }
}
