import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { SvgComponent } from './svg';

/** The arrow at the top left of a page: goes back, or tells its page when `disabled`. */
@Component({
  selector: 'arrow-back-button',
  imports: [SvgComponent],
  template: `
    <button
      type="button"
      class="arrow-back"
      [class]="'arrow-back_' + cssClass()"
      aria-label="Назад"
      (click)="toBack($event)"
    >
      <tv-svg iconPath="sprite.svg#arrow-back" />
    </button>
  `,
  styleUrl: './arrow-back-button.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ArrowBackButtonComponent {
  /** The kind of arrow: "new-design", "transparent", "black" or "black_left_outline". */
  readonly cssClass = input<string>();
  /** The page itself decides what going back means. */
  readonly disabled = input(false);
  readonly clickArrowBackButton = output();

  private readonly _goBack = inject(GoBackEventService);

  protected toBack({ detail }: MouseEvent): void {
    // The second half of a double click: it would leave the form to which the first has led back.
    if (detail === 2) return;
    if (this.disabled()) this.clickArrowBackButton.emit();
    else this._goBack.goBack();
  }
}
