/*
 * Draws one bank as a chip with its logo, its name and a button to remove it. It removes nothing
 * itself: a press only emits deleteBank, and the parent has to know which bank the chip stands for
 * and act on it.
 */
import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { bankLogo } from '@bank/transfers/model/banks';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** A bank that may take money, and the way to take that leave back. */
@Component({
  selector: 'bank-chips-control',
  imports: [SvgComponent],
  template: `
    <img alt="" [src]="logo()" />
    <span class="bank-chip__title">{{ title() }}</span>
    <button type="button" [attr.aria-label]="'Убрать: ' + title()" (click)="deleteItem()">
      <tv-svg without-hover iconPath="sprite.svg#x_small" />
    </button>
  `,
  host: { class: 'bank-chip' },
  encapsulation: ViewEncapsulation.None,
})
export class BankChipsControl {
  readonly title = input<string>();
  /** Its member identifier. */
  readonly id = input.required<string>();
  readonly deleteBank = output<true>();

  /**
   * Follows the id input, so a chip that is given another bank changes its logo too.
   */
  protected readonly logo = computed(() => bankLogo(this.id()));

  protected deleteItem(): void {
    this.deleteBank.emit(true);
  }
}
