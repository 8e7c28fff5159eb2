import { Component, computed, input, ViewEncapsulation } from '@angular/core';

/** How long a deposit or a loan has to go, over a line that shows the share of its term that has passed. */
@Component({
  selector: 'remaining-term',
  template: `
    @let name = layout() + '__about-remaining';
    <p [class]="name + '-title'">До закрытия осталось</p>
    <p [class]="name + '-term'">{{ term() }}</p>
    <div
      role="progressbar"
      aria-label="Прошедшая часть срока"
      [class]="name + '-progress-line'"
      [attr.aria-valuenow]="elapsed()"
    >
      <div [class]="name + '-progress-line-fill'" [style.translate.%]="elapsed()"></div>
    </div>
  `,
  styles: 'remaining-term { display: block; }',
  encapsulation: ViewEncapsulation.None,
})
export class RemainingTermComponent {
  /** The page's block of classes in `product-layout-shared-css`. */
  readonly layout = input.required<'deposit-layout' | 'credit-layout'>();
  readonly term = input<string>();
  /** In per cent. */
  readonly passed = input<string | number>();

  protected readonly elapsed = computed(() =>
    Math.min(100, Math.max(0, Number(this.passed()) || 0)),
  );
}
