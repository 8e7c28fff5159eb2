import { Component, input, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** A tall entry of a list of services, with its name as content. Entries stand in a `serviceCard`. */
@Component({
  selector: 'button[serviceRow], a[serviceRow]',
  imports: [SvgComponent],
  template: `
    <span class="service-row__icon"><tv-svg svg_l without-hover [iconPath]="icon()" /></span>
    <span class="service-row__text">
      <ng-content />
      @if (note()) {
        <span class="service-row__note">{{ note() }}</span>
      }
    </span>
    <tv-svg class="service-row__arrow" iconPath="sprite.svg#chevron_right" />
  `,
  styleUrl: './service-row.scss',
  host: { class: 'service-row' },
  encapsulation: ViewEncapsulation.None,
})
export class ServiceRowComponent {
  /** "sprite.svg#" and the icon's name. */
  readonly icon = input.required<string>();
  readonly note = input<string>();
}
