import { Component, ViewEncapsulation } from '@angular/core';

/** The showcase while its first data are awaited. */
@Component({
  selector: 'skeleton-showcase-layout',
  template: `
    <div class="loyalty-skeleton__card loyalty-skeleton__balance">
      <span><i style="width: 130px"></i><i style="width: 96px; height: 32px"></i></span>
      <i class="is-button"></i>
      <i style="height: 56px"></i>
    </div>
    <i style="height: 56px"></i>
    <i class="is-title"></i>
    @for (cards of [3, 2]; track cards) {
      <div class="loyalty-skeleton__card loyalty-skeleton__category">
        <span><i></i><i style="width: 64%"></i></span>
        <i class="is-round"></i>
        <div class="loyalty-skeleton__cards">
          @for (card of [1, 2, 3].slice(0, cards); track card) {
            <i></i>
          }
        </div>
      </div>
    }
    <div class="loyalty-skeleton__card loyalty-skeleton__banner">
      @for (partner of [1, 2, 3, 4]; track partner) {
        <i class="is-round"></i>
      }
      <i></i>
    </div>
    <i class="is-title"></i>
    <i style="height: 56px"></i>
    <i style="height: 56px"></i>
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
    <div class="loyalty-skeleton__categories">
      @for (place of places; track place) {
        <span><i class="is-round"></i><i style="width: 64px; height: 16px"></i></span>
      }
    </div>
    <i style="height: 106px"></i>
    <i class="is-title"></i>
    <div class="loyalty-skeleton__tabs"><i></i></div>
    @for (place of places.slice(0, 4); track place) {
      <div class="loyalty-skeleton__offer">
        <i class="is-round"></i>
        <span><i></i><i></i></span>
        <i></i>
      </div>
    }
    <i style="height: 56px"></i>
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
    @for (bar of bars; track $index) {
      <i [style.height.px]="bar[0]" [style.margin-bottom.px]="bar[1]"></i>
    }
  `,
  styleUrl: './skeletons.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'loyalty-skeleton', role: 'status', 'aria-label': 'Загрузка', style: 'gap: 0' },
})
export class SkeletonPartnerDetailComponent {
  /** The height of each, and the gap under it. */
  protected readonly bars = [
    [80, 31],
    [16, 17],
    [16, 12],
    [16, 12],
    [48, 12],
    [24, 12],
    [48, 17],
    [48, 31],
    [16, 17],
    [80, 0],
  ];
}
