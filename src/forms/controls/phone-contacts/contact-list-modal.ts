/*
 * Reads the contacts once, when the modal is created, and flattens them into rows held in one
 * signal. The grouped list is computed from those rows and the search text, so typing doesn't read
 * the phone again. Two more signals say whether the read is still going on and whether it failed
 * for want of permission.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { Contacts } from '@bank/device/contacts';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { FormatPhoneNumberPipe } from '@bank/ui-kit/pipes/format-phone-number.pipe';
import { HighlightPipe } from '@bank/ui-kit/pipes/highlight.pipe';
import { HighlightPhonePipe } from '@bank/ui-kit/pipes/highlight-phone.pipe';
import { OrderByPipe } from '@bank/ui-kit/pipes/order-by.pipe';
import { TextControlModel } from '../../model/text-control-model';
import { OptionList } from '../choosing/option-list';
import { OptionRow } from '../choosing/option-row.directive';
import { SearchControl } from '../search-control/search-control';
import { checkNumber, removeDuplicates } from './contact-numbers';
import { ContactErrorCode, PhoneContactModel } from './phone-contact-model';

/** One row: a contact with one of its numbers. */
interface ContactEntry {
  DisplayName: string;
  Number: string;
}

interface ContactGroup {
  GroupTitle: string;
  Contacts: ContactEntry[];
}

/** The phone's address book with a search; `submit` carries the chosen number. */
@Component({
  selector: 'contact-list-modal',
  imports: [
    FormatPhoneNumberPipe,
    HighlightPhonePipe,
    HighlightPipe,
    LoaderComponent,
    OptionList,
    OptionRow,
    OrderByPipe,
    SearchControl,
    SvgComponent,
  ],
  templateUrl: './contact-list-modal.html',
  styleUrl: './contact-lists.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ContactListModalComponent extends ModalComponentBase<string> {
  protected readonly searchModel = new TextControlModel('Search', '', {
    placeholder: 'Поиск контакта',
    label: 'Номер или имя получателя',
  });
  protected readonly loading = signal(true);
  protected readonly isPermissionDeniedError = signal(false);
  private readonly _allContacts = signal<ContactEntry[]>([]);

  protected readonly searchString = computed(() => this.searchModel.CurrentValue?.trim() ?? '');
  /**
   * A row stays if its name or its number fits. An empty query keeps every row, because any name
   * includes the empty string; `checkNumber` alone would refuse it.
   */
  protected readonly filtredContacts = computed(() => {
    const query = normalizeForSearch(this.searchString());
    return groupingContacts(
      this._allContacts().filter(
        ({ DisplayName, Number }) =>
          normalizeForSearch(DisplayName).includes(query) || checkNumber(query, Number),
      ),
    );
  });

  constructor() {
    super();
    // `inject` has to run here, while the constructor still provides an injection context; after
    // the `await` in `_read` it would throw.
    void this._read(inject(Contacts));
  }

  /** The read itself asks for the permission. */
  private async _read(contacts: Contacts): Promise<void> {
    try {
      this._allContacts.set(
        PhoneContactModel.prepareData(await contacts.find()).flatMap(entriesOf),
      );
    } catch (error) {
      // The failure may be the bare code, such as 20, or an object that carries it, such as `{
      // code: 20 }`. Other failures leave the list empty and the flag false.
      const code = (error as { code?: unknown } | null)?.code ?? error;
      this.isPermissionDeniedError.set(code === ContactErrorCode.PERMISSION_DENIED_ERROR);
    }
    // Reached after success and failure alike, since the `catch` lets nothing through.
    this.loading.set(false);
  }
}

function entriesOf({ DisplayName, PhoneNumbers }: PhoneContactModel): ContactEntry[] {
  // Dropping nameless contacts also assures `groupingContacts` of a first character to group by.
  if (!DisplayName) return [];
  // A missing value becomes an empty string, which `removeDuplicates` leaves out because it has no
  // digits.
  const numbers = removeDuplicates((PhoneNumbers ?? []).map(({ value }) => value ?? ''));
  return numbers.map((Number) => ({ DisplayName, Number }));
}

/**
 * Groups stand in the order in which their first entries were met: setting a key again doesn't
 * move it in a Map. Upper case puts "анна" and "Анна" under one "А".
 */
function groupingContacts(entries: readonly ContactEntry[]): ContactGroup[] {
  const groups = new Map<string, ContactGroup>();
  for (const entry of entries) {
    // By whole characters: a name may begin with a picture.
    const [GroupTitle] = entry.DisplayName.toUpperCase();
    const group = groups.get(GroupTitle) ?? { GroupTitle, Contacts: [] };
    group.Contacts.push(entry);
    groups.set(GroupTitle, group);
  }
  return [...groups.values()];
}
