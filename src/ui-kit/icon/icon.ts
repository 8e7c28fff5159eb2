import { Component, computed, input, ViewEncapsulation } from '@angular/core';

/** The names that are drawn larger than 24 px, by size. */
const sizes: Record<string, number> = {
  'lyv-guide': 32,
  'account-circle': 32,
  'verified-user': 32,
  'verification-icon': 32,
  'shield-icon': 32,
  notifications_32: 32,
  message: 32,
  'message-disabled': 32,
  sbp: 32,
  logout: 32,
  call: 32,
  'alternate-email': 32,
  'contact-page': 32,
  phone_n: 40,
  email_n: 40,
  'my-house': 40,
};

/**
 * An icon by its bare name, in the size that belongs to the name: what menus and settings lists use
 * in place of the toolkit's own icon element. `with-margin-right` keeps 16 px free after it.
 */
@Component({
  selector: 'tv-icon',
  template: `
    <svg class="svg" aria-hidden="true" focusable="false">
      <use [attr.xlink:href]="'sprite.svg#' + name()" />
    </svg>
  `,
  styleUrl: './icon.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.width.px]': 'size()', '[style.height.px]': 'size()' },
})
export class IconComponent {
  readonly name = input.required<string>();
  protected readonly size = computed(() => sizes[this.name()] ?? 24);
}
