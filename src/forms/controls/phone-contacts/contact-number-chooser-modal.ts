/*
 * Shows a contact's name and one button for each number, and submits the number that is tapped.
 * Both signals start empty, so whoever opens the modal must call `initialize` before there is
 * anything to choose.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OptionList } from '../choosing/option-list';
import { OptionRow } from '../choosing/option-row.directive';
import { normalizeNumber } from './contact-numbers';

/** Asks which of a contact's numbers is meant; `submit` carries it as it is shown. */
@Component({
  selector: 'contact-number-chooser-modal',
  imports: [OptionList, OptionRow, SvgComponent],
  template: `
    <div class="multi-contact-picker">
      <h2 class="modal__title multi-contact-picker__name">{{ name() }}</h2>
      <option-list [attr.aria-label]="name()">
        @for (number of contacts(); track $index) {
          <button
            optionRow
            class="multi-contact-picker__phone"
            [isLast]="$last"
            (click)="selectContact(number)"
          >
            <span class="multi-contact-picker__icon"><tv-svg iconPath="sprite.svg#user" /></span>
            <span class="multi-contact-picker__number">{{ number }}</span>
          </button>
        }
      </option-list>
    </div>
  `,
  styleUrl: './contact-lists.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ContactNumberChooserModalComponent extends ModalComponentBase<string> {
  protected readonly name = signal('');
  protected readonly contacts = signal<string[]>([]);

  /**
   * Only "+7" with exactly ten digits is grouped: "89162041837" becomes "+79162041837" and then
   * "+7 916 204-18-37". A number that doesn't match the pattern, such as "+45 12 34 56 78", is
   * shown as it was saved.
   */
  override initialize(name: string, numbers: readonly string[]): void {
    this.name.set(name);
    this.contacts.set(
      numbers.map((number) =>
        normalizeNumber(number).replace(/^\+7(\d{3})(\d{3})(\d\d)(\d\d)$/, '+7 $1 $2-$3-$4'),
      ),
    );
  }

  /**
   * The spaces and hyphens go out with the number, so the receiver has to normalise it again.
   */
  selectContact(number: string): void {
    this.submit.next(number);
  }
}
