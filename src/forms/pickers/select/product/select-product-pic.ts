import { Component, computed, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ProductOption } from '../product-facts';

const icons: Record<string, string> = {
  card: 'card-control',
  'credit-card': 'card-control',
  credit: 'credit-control',
  bank: 'bank',
};

/** Accounts and deposits go without a picture; so does whatever has no group. */
export function isAccountOrDeposit({ GroupName = '' }: ProductOption): boolean {
  return !(GroupName in icons);
}

/** The small picture of a card, a loan or a bank, or of a choice not made yet. */
@Component({
  selector: '[m-select-product-pic-shared-css]',
  imports: [SvgComponent],
  template: `
    <span class="select-product-pic__container" [class.is-default]="muted()">
      @if (logo(); as logo) {
        <img
          class="select-product-pic__icon-wrapper"
          alt=""
          loading="lazy"
          [src]="logo"
          (error)="dropLogo()"
        />
      } @else {
        <tv-svg class="select-product-pic__icon" [iconPath]="'sprite.svg#' + icon()" />
      }
    </span>
  `,
  styleUrl: './select-product-pic.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'select-product-pic' },
})
export class SelectProductPic {
  readonly option = input<ProductOption | null>();
  readonly muted = input(false);

  protected readonly icon = computed(
    () => icons[this.option()?.GroupName ?? ''] ?? 'default-control',
  );
  protected readonly logo = linkedSignal(() =>
    this.option()?.GroupName === 'bank' ? this.option()?.ImageSrc : undefined,
  );

  /** Not every bank has a logo on the server. */
  protected dropLogo(): void {
    this.logo.set(undefined);
  }
}
