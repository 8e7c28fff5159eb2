import { Component, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The round picture of a vendor, a group or a template; an icon where there is none, or it can't be loaded. */
@Component({
  selector: 'payment-picture',
  imports: [SvgComponent],
  template: `
    @if (shown(); as address) {
      <img alt="" decoding="async" [src]="address" (error)="shown.set(null)" />
    } @else {
      <tv-svg without-hover [iconPath]="icon() || 'sprite.svg#payment'" />
    }
    @if (isAuto()) {
      <span class="payment-picture__auto" role="img" aria-label="Автоплатеж">
        <tv-svg without-hover iconPath="sprite.svg#repeat" />
      </span>
    } @else if (isScheduled()) {
      <span class="payment-picture__auto" role="img" aria-label="По расписанию">
        <tv-svg without-hover iconPath="sprite.svg#clock" />
      </span>
    }
  `,
  styleUrl: './payment-picture.scss',
  host: { class: 'payment-picture' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentPictureComponent {
  readonly image = input<string | null>();
  /** The path of an icon of the sprite. */
  readonly icon = input<string>();
  /** Adds the mark of what the bank pays by itself. */
  readonly isAuto = input(false);
  /** Adds the mark of what the bank does on set days. */
  readonly isScheduled = input(false);

  protected readonly shown = linkedSignal(() => this.image());
}
