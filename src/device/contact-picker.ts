import { Service } from '@angular/core';

/** What the client handed over of one contact. */
export interface PickedContact {
  name?: string[];
  tel?: string[];
}

/** A browser's own window for choosing a contact; the page never sees the address book. */
@Service({ factory: () => new BrowserContactPicker() })
export abstract class ContactPicker {
  abstract readonly isOffered: boolean;
  /** The one contact chosen, or null when the client chose none. */
  abstract pick(): Promise<PickedContact | null>;
}

/** Offered by browsers on Android; its types are not part of the language's library yet. */
interface ContactsManager {
  select(properties: string[], options: { multiple: boolean }): Promise<PickedContact[]>;
}

class BrowserContactPicker extends ContactPicker {
  private readonly _contacts = (navigator as Navigator & { contacts?: ContactsManager }).contacts;
  readonly isOffered = !!this._contacts;

  async pick(): Promise<PickedContact | null> {
    const picked = await this._contacts?.select(['name', 'tel'], { multiple: false });
    return picked?.length === 1 ? picked[0] : null;
  }
}
