import {
  Component,
  computed,
  DOCUMENT,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { log } from '@bank/core/diagnostics/log';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { BrowserService } from '@bank/core/platform/browser.service';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { AppLife } from '@bank/device/app-life';
import { ContactPicker } from '@bank/device/contact-picker';
import { Contacts, CONTACTS_REFUSED } from '@bank/device/contacts';
import { SystemSettings } from '@bank/device/system-settings';
import { ContactNumberChooserModalComponent } from '@bank/forms/controls/phone-contacts/contact-number-chooser-modal';
import { removeDuplicates } from '@bank/forms/controls/phone-contacts/contact-numbers';
import { offersContacts } from '@bank/forms/controls/phone-contacts/offers-contacts';
import { PhoneContactModel } from '@bank/forms/controls/phone-contacts/phone-contact-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { ContactComponent } from '@bank/ui-kit/widgets/contact';
import {
  ContactEntry,
  filterContacts,
  filterContactsPhoneNumbers,
} from '../../model/contact-entries';
import { getMaskedPhone } from '../../model/recipient-phone';
import { LastTransfersComponent } from '../../widgets/last-transfers/last-transfers';
import { IosContactOpenManualComponent } from './ios-contact-open-manual';

/** The people to choose from: recent recipients, and the address book as far as the phone or the browser shows it. */
@Component({
  selector: 'target-contacts',
  imports: [ContactComponent, EmptyStateComponent, LastTransfersComponent, SvgComponent],
  templateUrl: './target-contacts.html',
  styles: 'target-contacts .last-transfers__item { padding-inline: var(--gutter); }',
  encapsulation: ViewEncapsulation.None,
})
export class TargetContactsComponent {
  readonly query = input('');
  readonly showLastTransfers = input(true);
  /** A number, as it was saved. */
  readonly choose = output<string>();

  private readonly _contacts = inject(Contacts);
  private readonly _picker = inject(ContactPicker);
  private readonly _settings = inject(SystemSettings);
  private readonly _modals = inject(ModalService);
  private readonly _browser = inject(BrowserService);
  private readonly _entries = signal<ContactEntry[]>([]);

  protected readonly isPhone = inject(PlatformMobileService).isMobile();
  protected readonly isIos = /iPad|iPhone/i.test(
    inject(DOCUMENT).defaultView?.navigator.userAgent ?? '',
  );
  protected readonly contactApiEnabled = offersContacts() && !this._browser.isFirefox();
  /** Safari has a picker that its settings switch on. */
  protected readonly canContactApiEnable =
    !this.contactApiEnabled && this.isIos && this._browser.isSafari();
  protected readonly isPermissionDeniedError = signal(false);
  protected readonly shown = computed(() => filterContacts(this._entries(), this.query()));
  /** By name: a number may well be nobody's. */
  protected readonly hasFoundNobody = computed(
    () => /^\p{L}/u.test(this.query()) && this._entries().length > 0 && !this.shown().length,
  );
  protected readonly getMaskedPhone = getMaskedPhone;

  constructor() {
    if (!this.isPhone) return;
    void this._read();
    // The client may come from the phone's settings; a return must not ask again.
    inject(AppLife)
      .resume$.pipe(takeUntilDestroyed())
      .subscribe(() => void this._readIfPermitted());
  }

  async requestContactPermission(): Promise<void> {
    try {
      const answer = await this._contacts.requestPermission();
      if (answer === 'granted') await this._read();
      if (answer === 'denied') await this._settings.open('application_details');
    } catch (error) {
      log(error);
    }
  }

  async contactApiSelectContact(): Promise<void> {
    const contact = await this._picker.pick().catch((error: unknown) => log(error));
    const numbers = removeDuplicates(contact?.tel ?? []);
    if (numbers.length === 1) this.choose.emit(numbers[0]);
    if (numbers.length < 2) return;
    askInModal(this._modals, ContactNumberChooserModalComponent, [
      contact?.name?.[0] ?? '',
      numbers,
    ]).subscribe((number) => this.choose.emit(String(number)));
  }

  showIosManual(): void {
    openModal(this._modals, IosContactOpenManualComponent, undefined, AsSheet);
  }

  private async _readIfPermitted(): Promise<void> {
    if (await this._contacts.isPermitted().catch(() => false)) await this._read();
  }

  private async _read(): Promise<void> {
    try {
      const contacts = PhoneContactModel.prepareData(await this._contacts.find());
      this._entries.set(filterContactsPhoneNumbers(contacts));
      this.isPermissionDeniedError.set(false);
    } catch (error) {
      this._entries.set([]);
      const code = (error as { code?: unknown } | null)?.code ?? error;
      this.isPermissionDeniedError.set(code === CONTACTS_REFUSED);
    }
  }
}
