import { Component, input, ViewEncapsulation } from '@angular/core';
import { SkeletonComponent } from '@bank/ui-kit/skeleton/skeleton';
import { SkeletonProductStatementComponent } from '@bank/ui-kit/skeleton/skeleton-shapes';

/** The shape of some days of operations, while they are awaited. */
@Component({
  selector: 'statement-skeleton',
  imports: [SkeletonComponent, SkeletonProductStatementComponent],
  template: `
    <tv-skeleton [loading]="true">
      <div
        skeleton-content
        class="skeleton-product-statement"
        skeleton-product-statement-shared-css
      >
        @for (rows of days(); track $index) {
          <div
            class="skeleton-product-statement__group"
            [class.skeleton-product-statement__group_border]="$first"
          >
            <div class="skeleton-product-statement__group-title"></div>
            @for (row of rows; track row) {
              <div
                class="skeleton-product-statement__tile skeleton-product-statement-item__container"
              >
                <div class="skeleton-product-statement-item__icon"></div>
                <div class="skeleton-product-statement-item__info">
                  <div class="skeleton-product-statement-item__row">
                    <div class="skeleton-product-statement-item__title"></div>
                    <div class="skeleton-product-statement-item__status"></div>
                    <div class="skeleton-product-statement-item__sum"></div>
                  </div>
                  <div
                    class="skeleton-product-statement-item__row skeleton-product-statement-item__row_with-padding"
                  >
                    <div class="skeleton-product-statement-item__category"></div>
                    <div class="skeleton-product-statement-item__time"></div>
                  </div>
                </div>
              </div>
            }
          </div>
        }
      </div>
    </tv-skeleton>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatementSkeletonComponent {
  /** The operations of each day. */
  readonly days = input([[1], [1, 2]]);
}
