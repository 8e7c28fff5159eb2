import { Component, input, ViewEncapsulation } from '@angular/core';
import { NamedValue } from '../model/card-product-detail-model';

/** Names over their values, on one plate. What is put into it follows as further rows. */
@Component({
  selector: 'card-facts',
  template: `
    @for (item of items(); track $index) {
      <div class="card-facts__row">
        <div class="card-facts__name">{{ item.name }}</div>
        <div class="card-facts__value">{{ item.value }}</div>
      </div>
    }
    <ng-content />
  `,
  styleUrl: './card-facts.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardFactsComponent {
  readonly items = input<readonly NamedValue[]>([]);
}
