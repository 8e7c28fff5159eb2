import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { ProgressBarComponent } from '@bank/ui-kit/progress-bar/progress-bar';
import { CardLimitViewModel } from '../../model/card-limit-form-model';

/** One limit: what is left of it, over a bar of what is spent. */
@Component({
  selector: 'tv-card-limit',
  imports: [ProductSumComponent, ProgressBarComponent],
  template: `
    @let limit = model();
    <div class="card-limit__ends">
      <h2 class="card-limit__title">{{ limit.Title }}</h2>
      <button
        type="button"
        class="card-limit__edit"
        [attr.aria-label]="'Изменить: ' + limit.Title"
        (click)="toggleEditMode.emit(limit)"
      >
        Изменить
      </button>
    </div>
    <p class="card-limit__remain">
      {{ limit.Period }}: <product-sum currency="810" [amount]="limit.Remain" />
    </p>
    <progress-bar [height]="8" [percentage]="+(limit.RestPercent ?? 0)" />
    <div class="card-limit__ends card-limit__scale">
      <product-sum currency="810" [amount]="limit.Current" />
      <product-sum currency="810" [amount]="limit.Max" />
    </div>
  `,
  styleUrl: './card-limit.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'card-limit' },
})
export class CardLimitComponent {
  readonly model = input.required<CardLimitViewModel>();
  readonly toggleEditMode = output<CardLimitViewModel>();
}
