import { Component, ViewEncapsulation } from '@angular/core';

/** The showcase while its first data are awaited. */
@Component({
  selector: 'skeleton-showcase-layout',
  template: `
    <i style="height: 196px"></i>
    <i style="height: 56px"></i>
    <i class="is-title"></i>
    <i style="height: 132px"></i>
    <i style="height: 132px"></i>
    <i style="height: 72px"></i>
  `,
  styleUrl: './skeletons.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'loyalty-skeleton', role: 'status', 'aria-label': 'Загрузка' },
})
export class SkeletonShowcaseLayoutComponent {}

/** The partners' start page. */
@Component({
  selector: 'skeleton-partner-layout',
  template: `
    <i style="height: 48px"></i>
    <i style="height: 96px"></i>
    <div class="loyalty-skeleton__row">
      @for (place of places; track place) {
        <span><i class="is-round"></i><i style="height: 12px"></i></span>
      }
    </div>
    <i style="height: 106px"></i>
    <i class="is-title"></i>
    <i style="height: 40px; border-radius: 20px"></i>
    @for (place of places.slice(0, 4); track place) {
      <i style="height: 56px"></i>
    }
  `,
  styleUrl: './skeletons.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'loyalty-skeleton', role: 'status', 'aria-label': 'Загрузка' },
})
export class SkeletonPartnerLayoutComponent {
  protected readonly places = Array.from({ length: 10 }, (_, place) => place);
}

/** One partner's offer. */
@Component({
  selector: 'skeleton-partner-detail',
  template: `
    @for (height of heights; track $index) {
      <i [style.height.px]="height"></i>
    }
  `,
  styleUrl: './skeletons.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'loyalty-skeleton', role: 'status', 'aria-label': 'Загрузка' },
})
export class SkeletonPartnerDetailComponent {
  protected readonly heights = [80, 16, 16, 16, 48, 24, 48, 48, 16, 80];
}
