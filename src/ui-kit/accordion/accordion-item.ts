/*
 * Shows projected content under a header button that toggles it. `Show` gives `isOpen` its value,
 * a tap flips it, and the template takes the button's look, `aria-expanded` and the content block
 * from it. Locking removes the button but leaves `isOpen` as it was.
 */
import { Component, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '../icon/svg';

/** A block that opens under its header. A locked one has no header and shows as its caller says. */
@Component({
  selector: 'accordion-item',
  imports: [SvgComponent],
  template: `
    @if (!isLocked()) {
      <button
        type="button"
        class="accordion-item__item"
        [class.is-active]="isOpen()"
        [attr.aria-expanded]="isOpen()"
        (click)="toggleShow()"
      >
        <span class="accordion-item__item-title">
          {{ Title() }}
          @if (counter() !== null && counter() !== undefined) {
            <span class="accordion-item__badge">{{ counter() }}</span>
          }
        </span>
        <tv-svg class="accordion-item__arrow" without-hover iconPath="sprite.svg#arrow_down" />
      </button>
    }
    @if (isOpen()) {
      <div
        class="accordion-item__content"
        [class.locked]="isLocked()"
        animate.enter="soft-height-enter"
        animate.leave="soft-height-leave"
      >
        <ng-content />
      </div>
    }
  `,
  styleUrl: './accordion-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccordionItemComponent {
  readonly Title = input<string>();
  /**
   * Zero still gets a badge; null and undefined leave it out.
   */
  readonly counter = input<number | string | null>();
  readonly isLocked = input(false);
  readonly Show = input(false);
  /**
   * Writable as well as derived: a change of `Show` overwrites what taps have set, while a tap is
   * not written back to `Show`.
   */
  protected readonly isOpen = linkedSignal(() => this.Show());

  toggleShow(): void {
    this.isOpen.update((isOpen) => !isOpen);
  }
}
