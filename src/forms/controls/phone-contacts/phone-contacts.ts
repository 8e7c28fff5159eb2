/*
 * Takes a number from the phone's address book on a mobile platform, or else from the browser's
 * contact picker where there is one. Both paths load their modal only when it is needed and end in
 * `_take`, which emits the number and closes the sheet. As each path waits along the way, it asks
 * `isHere` again before it opens anything.
 */
import {
  Component,
  DestroyRef,
  inject,
  Injector,
  output,
  runInInjectionContext,
  ViewEncapsulation,
} from '@angular/core';
import { log } from '@bank/core/diagnostics/log';
import { onDisplay } from '@bank/core/navigation/on-display';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { ContactPicker } from '@bank/device/contact-picker';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ControlSheet } from '../choosing/control-sheet';
import { normalizeNumber, removeDuplicates } from './contact-numbers';

/** The button at the end of a phone field that takes a number from the address book. */
@Component({
  selector: 'phone-contacts',
  imports: [SvgComponent],
  template: `
    <button
      type="button"
      class="phone-contacts"
      aria-label="Выбрать из контактов"
      (click)="openList()"
    >
      <tv-svg class="phone-contacts__icon" iconPath="sprite.svg#user" without-hover />
    </button>
  `,
  styleUrl: './phone-contacts.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PhoneContacts {
  /** "+7" and ten digits; a number that is not Russian comes as it was saved, for the field to refuse. */
  readonly selectedValueChanged = output<string>();

  private readonly _platform = inject(PlatformMobileService);
  private readonly _picker = inject(ContactPicker);
  private readonly _life = inject(DestroyRef);
  private readonly _injector = inject(Injector);
  private readonly _sheet = new ControlSheet();

  async openList(): Promise<void> {
    // Made before the first `await`, so that it belongs to the page where the button was tapped. A
    // click handler has no injection context of its own, hence the explicit one.
    const isHere = runInInjectionContext(this._injector, onDisplay);
    if (this._platform.isMobile()) await this._showAddressBook(isHere);
    else if (this._picker.isOffered) await this._askBrowser(isHere);
  }

  private async _showAddressBook(isHere: () => boolean): Promise<void> {
    const { ContactListModalComponent } = await import('./contact-list-modal');
    // The client may have left while the modal was loading.
    if (!isHere()) return;
    const list = this._sheet.open(ContactListModalComponent, { height: 'full' });
    list?.submit.subscribe((number) => this._take(number));
  }

  private async _askBrowser(isHere: () => boolean): Promise<void> {
    // A failed pick is logged and then treated like a contact without numbers: nothing is emitted
    // or opened.
    const contact = await this._picker.pick().catch((error: unknown) => log(error));
    const numbers = removeDuplicates(contact?.tel ?? []);
    // One number needs no question, even if it was saved in two spellings; two or more go on to
    // the chooser.
    if (numbers.length === 1) this._take(numbers[0]);
    if (numbers.length < 2) return;
    const { ContactNumberChooserModalComponent } = await import('./contact-number-chooser-modal');
    if (!isHere()) return;
    const chooser = this._sheet.open(ContactNumberChooserModalComponent);
    chooser?.initialize(contact?.name?.[0] ?? '', numbers);
    chooser?.submit.subscribe((number) => this._take(number));
  }

  /**
   * Normalises once more because the chooser submits the grouped form: "+7 916 204-18-37" goes out
   * as "+79162041837". Once the button is destroyed nothing is emitted, but the sheet is still
   * closed.
   */
  private _take(number: string): void {
    if (!this._life.destroyed) this.selectedValueChanged.emit(normalizeNumber(number));
    this._sheet.close();
  }
}
