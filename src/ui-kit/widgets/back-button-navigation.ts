/*
 * Draws a button with a picture and, on a tap, either asks the navigation service to go back or
 * emits an event to the parent, not both. The choice is made at the moment of the tap.
 */
import { Component, computed, inject, input, output, ViewEncapsulation } from '@angular/core';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';

const ARROW = '/static/defaultImg/default-arrow-angle-left-small-black.svg';

/** The back arrow as a picture of the caller's choice: goes back, or tells its parent when `disabled`. */
@Component({
  selector: 'lyv-back-button-navigation',
  template: `
    <button type="button" class="lyv-back-button-navigation" aria-label="Назад" (click)="toBack()">
      <img
        alt=""
        [class]="'lyv-back-button-navigation__back-icon-' + (size() || 'default')"
        [src]="picture()"
      />
    </button>
  `,
  styleUrl: './back-button-navigation.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BackButtonNavigationComponent {
  readonly size = input<string>();
  readonly iconSrc = input<string>();
  /**
   * Doesn't block the button: it can still be tapped, and only the outcome of the tap changes.
   */
  readonly disabled = input(false);
  readonly clickArrowBackButton = output();

  /**
   * An empty address falls back to the arrow too, not only a missing one.
   */
  protected readonly picture = computed(() => this.iconSrc() || ARROW);
  private readonly _goBack = inject(GoBackEventService);

  protected toBack(): void {
    if (this.disabled()) this.clickArrowBackButton.emit();
    else this._goBack.goBack();
  }
}
