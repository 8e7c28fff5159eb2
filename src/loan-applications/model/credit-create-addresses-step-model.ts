import { tracked } from '@bank/core/reactive/tracked';
import { Fields } from '@bank/core/requests/bank-calls';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { CreditAnketaField, CreditPrefill } from '@bank/loans/model/credit-anketa';
import { CreditAnketaBlock, CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';
import { CreditCreateStepModel } from './credit-create-step-model';

/** An address as the service of suggestions knows it. */
export interface AddressSuggestion {
  value: string;
  data?: unknown;
}

export type AddressField = Name.REGADDRESS | Name.LIVEADDRESS;

/** Where the client is registered, and where they live. */
export class CreditCreateAddressesStepModel extends CreditCreateStepModel {
  /** The client lives where they are registered: that field follows the other one, unseen. */
  @tracked accessor isAddressMatch = false;
  /** The last suggestions of each field. */
  private readonly _suggestions = new Map<AddressField, readonly AddressSuggestion[]>();
  /** The bank has seen the page of the passport with this address. */
  private _provenAddress: string | undefined;

  constructor(fields: readonly CreditAnketaField[], groupId: number) {
    super(fields, groupId, CreditAnketaBlock.addresses);
    this.initialize();
    this.getControl(Name.REGADDRESS)?.replaceOptions({ required: true });
    this._askForScan(Name.REGTEMPORARY_UUID, false);
    this._followChanges();
  }

  /** What the bank has been told of each address: nothing for one that the client has written freely. */
  get regAddressSelected(): AddressSuggestion | undefined {
    return this._selected(Name.REGADDRESS);
  }
  get liveAddressSelected(): AddressSuggestion | undefined {
    return this._selected(this.isAddressMatch ? Name.REGADDRESS : Name.LIVEADDRESS);
  }

  override toDto(): Fields {
    const data = super.toDto();
    if (this.isAddressMatch) data[Name.LIVEADDRESS] = data[Name.REGADDRESS];
    return data;
  }

  /** The suggestions for what the client types. */
  offer(field: AddressField, suggestions: readonly AddressSuggestion[]): void {
    const control = this.addressControl(field);
    const chosen = this._selected(field);
    this._suggestions.set(field, [...suggestions, ...(chosen ? [chosen] : [])]);
    control?.setItems(suggestions.map(({ value }) => new SelectItemModel(value, value)));
  }

  /** The address that the bank has, as the first suggestion writes it; without any, in the bank's words. */
  startWith(field: AddressField, known: string, suggestions: readonly AddressSuggestion[]): void {
    this.offer(field, suggestions);
    const found = suggestions.at(0)?.value;
    this.getControl(field)?.setValue(found ?? known, true, false);
    if (field === Name.REGADDRESS) {
      this._provenAddress = found;
      this._askForScan(Name.REGISTRATION_UUID, !found);
    }
  }

  /** The client lives at the registration address, as far as the bank knows. */
  matchAddresses(): void {
    const match = this.getControl(Name.ADDRESSESMATCH);
    if (match) match.setValue(true, true, false);
    else this.copyFromRegAddressToLiveAddress();
  }

  addressControl(field: AddressField): StringAutocompleteInputControlModel | null {
    const control = this.getControl(field);
    return control instanceof StringAutocompleteInputControlModel ? control : null;
  }

  copyFromRegAddressToLiveAddress(): void {
    const address: unknown = this.getControl(Name.REGADDRESS)?.CurrentValue;
    const suggested = this._selected(Name.REGADDRESS);
    if (suggested) {
      const others = this._suggestions.get(Name.LIVEADDRESS) ?? [];
      this._suggestions.set(Name.LIVEADDRESS, [suggested, ...others]);
    }
    this.getControl(Name.LIVEADDRESS)?.setValue(address || null, true, false);
  }

  private _selected(field: AddressField): AddressSuggestion | undefined {
    const address: unknown = this.getControl(field)?.CurrentValue;
    return this._suggestions.get(field)?.find(({ value }) => value === address);
  }

  private _followChanges(): void {
    this.valueChanges<string | null>(Name.REGADDRESS).subscribe((address) => {
      if (this._provenAddress !== undefined && address !== this._provenAddress) {
        this._provenAddress = undefined;
        this._askForScan(Name.REGISTRATION_UUID, true);
      }
      if (this.isAddressMatch) this.copyFromRegAddressToLiveAddress();
    });
    this.valueChanges<boolean | null>(Name.ADDRESSESMATCH).subscribe((isOn) =>
      this._follow(!!isOn),
    );
    this.valueChanges<boolean | null>(Name.REGTEMPORARY).subscribe((isOn) => {
      if (!isOn) this.getControl(Name.REGTEMPORARY_UUID)?.setValue([], true, false);
      this._askForScan(Name.REGTEMPORARY_UUID, !!isOn);
    });
  }

  private _follow(isMatch: boolean): void {
    const living = this.getControl(Name.LIVEADDRESS);
    if (isMatch === this.isAddressMatch) return;
    this.isAddressMatch = isMatch;
    if (isMatch) this.copyFromRegAddressToLiveAddress();
    else living?.setValue('', true, false);
    if (!living) return;
    living.Visible = !isMatch;
    living.Control.markAsUntouched();
  }

  private _askForScan(name: Name, isNeeded: boolean): void {
    const scan = this.getControl(name);
    scan?.replaceOptions({ required: isNeeded });
    if (!scan) return;
    scan.Visible = isNeeded;
    scan.Control.markAsUntouched();
  }
}

/** The address that the bank has in the client's data, in one line. */
export function addressOf(known: CreditPrefill, prefix: 'REG' | 'LIVE'): string {
  return ['REGION', 'CITY', 'STREET', 'HOUSE', 'BODY', 'FLAT']
    .map((part) => known.get(prefix + part))
    .filter(Boolean)
    .join(', ');
}
