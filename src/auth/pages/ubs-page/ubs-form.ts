/*
 * Shows the questionnaire and gathers up to three addresses that the client picks from
 * suggestions. Every change of an address box or its search text goes through `_keep`, which is
 * the one place that stores the picked address, updates the set of missing ones and rewrites the
 * address fields of the form. The form can be submitted only when the model is valid, no address
 * is missing and neither question is answered with yes. Submitting emits an event without data, as
 * the parent reads the same model.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, DestroyRef, inject, input, OnInit, output } from '@angular/core';
import { signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { DadataAddressFormControl } from '@bank/forms/controls/address-control/address-control';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { ControlModel } from '@bank/forms/model/control-model';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { UbsQuestionnaireFormModel } from '../../model/ubs-questionnaire-form-model';
import { UbsAddress, UbsAddressName } from '../../model/ubs-questionnaire-model';
import { showNotice } from '../../widgets/register-notice/register-notice';
import { SelfCertificationNotice } from './self-certification-notice';

/** What the suggestion service knows of an address. */
export interface AddressSuggestion {
  unrestricted_value?: string;
  data: Partial<
    Record<
      'postal_code' | 'region' | 'city' | 'street' | 'house' | 'block' | 'flat' | 'region_iso_code',
      string | null
    >
  >;
}

/**
 * Ties together what differs between the kinds of address, so that one set of methods serves them
 * all. `name` is the key in the search models, in `dadataValue` and in the missing set.
 */
interface AddressBlock {
  name: UbsAddressName;
  /** The bank's code of the kind. */
  type: '1' | '2' | '3';
  /**
   * The name of the form field with this block's checkbox.
   */
  box: string;
  /** Whether the ticked box asks for an address of its own, or spares it. */
  asksWhen: boolean;
  caption: string;
}

/**
 * The opposite of the other two: ticking the box asks for an address, and an unticked box asks for
 * none.
 */
const TEMPORARY: AddressBlock = {
  name: 'TemporaryRegistrationAddress',
  type: '3',
  box: 'CheckboxTemporaryRegistrationAddress',
  asksWhen: true,
  caption: '* Адрес временной регистрации',
};
/**
 * Ticking the box spares the client this address; unticking it asks for one.
 */
const RESIDENCE: AddressBlock = {
  name: 'ResidenceAddress',
  type: '1',
  box: 'CheckboxResidenceAddress',
  asksWhen: false,
  caption: '* Адрес места жительства',
};
const POSTAL: AddressBlock = {
  name: 'PostalAddress',
  type: '2',
  box: 'CheckboxPostalAddress',
  asksWhen: false,
  caption: '* Адрес почтовых отправлений',
};

/** The person checks what the biometric system knows, and adds what it does not. */
@Component({
  selector: 'unified-biometric-system-form',
  imports: [
    AlertComponent,
    CheckboxControl,
    DadataAddressFormControl,
    HintComponent,
    NgTemplateOutlet,
    RadioButtonControl,
    TextControl,
    UiButtonComponent,
  ],
  templateUrl: './ubs-form.html',
  styleUrl: './ubs-form.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class UnifiedBiometricSystemFormComponent implements OnInit {
  readonly model = input.required<UbsQuestionnaireFormModel>();
  readonly submitForm = output();

  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _destroyed = inject(DestroyRef);

  protected readonly known = [
    'Surname',
    'Name',
    'MiddleName',
    'Birthday',
    'PlaceBirth',
    'Passport',
    'DateIssue',
    'PlaceIssue',
    'DepartmentCode',
    'RegistrationAddress',
  ];
  protected readonly temporary = TEMPORARY;
  /**
   * Kept apart from `temporary` for the template; `ngOnInit` wires all three blocks alike.
   */
  protected readonly ownAddresses = [RESIDENCE, POSTAL];
  protected readonly questions = ['Radio0', 'Radio1'];
  protected readonly taxHint = `Дополнительная информация по заполнению формы самосертификации размещена на сайте Банка ${SettingsLoader.Instance.bankSite ?? ''}. Банк оставляет за собой право запрашивать дополнительные документы, необходимые для идентификации Клиента.`;

  /** Which addresses are still to be picked. */
  private readonly _missing = signal<ReadonlySet<UbsAddressName>>(new Set());
  /**
   * True as soon as one of the questions is answered with yes, which blocks `accept` however
   * complete the rest is.
   */
  protected readonly isOfficial = computed(() =>
    this.questions.some((name) => this.model().getFormValue<boolean>(name)),
  );

  ngOnInit(): void {
    const model = this.model();
    for (const block of [TEMPORARY, RESIDENCE, POSTAL]) {
      const search = model.addressSearch[block.name];
      model
        .valueChanges<boolean>(block.box)
        .pipe(takeUntilDestroyed(this._destroyed))
        .subscribe(() => {
          // Either turn of the box drops the earlier choice, so an address picked before the box
          // was changed cannot be sent later. `_forget` then works out anew whether the block is
          // missing, by the new state of the box.
          search.resetValue();
          this._forget(block);
        });
      search.ValueChanges.pipe(takeUntilDestroyed(this._destroyed)).subscribe((value: unknown) => {
        // A text that is edited names another address than the one picked.
        if (value && typeof value === 'object') {
          // The search gives an object when a suggestion is picked and a string while the client
          // types. Typing one more letter after a pick therefore makes the address missing again
          // until another is picked.
          this.selectDaDataAddress(value as AddressSuggestion, block);
        } else this._forget(block);
      });
    }
  }

  protected selectDaDataAddress(suggestion: AddressSuggestion, block: AddressBlock): void {
    this._keep(block, addressOf(suggestion, block.type));
  }

  protected asks({ box, asksWhen }: AddressBlock): boolean {
    // For the residence `asksWhen` is false, so an unticked box gives true and a ticked one false.
    // A value that is neither true nor false asks for nothing in any block.
    return this.model().getFormValue<boolean>(box) === asksWhen;
  }

  /** The template's variable has no type of its own. */
  protected searchOf({ name }: AddressBlock): ControlModel {
    return this.model().addressSearch[name];
  }

  protected isMissing({ name }: AddressBlock): boolean {
    return this._missing().has(name);
  }

  protected checkValidForm(): boolean {
    return this.model().Valid && !this._missing().size;
  }

  protected accept(): void {
    // Checks again for itself, so calling it does not depend on the template having disabled the
    // button.
    if (this.checkValidForm() && !this.isOfficial()) this.submitForm.emit();
  }

  protected cancel(): void {
    void this._navigation.navigateBack('/account/login');
  }

  protected learnMoreAgree1(): void {
    showNotice(this._modals, SelfCertificationNotice, 'full');
  }

  private _forget(block: AddressBlock): void {
    this._keep(block, undefined);
  }

  private _keep(block: AddressBlock, address: UbsAddress | undefined): void {
    const model = this.model();
    // A new object replaces the old one, and the other two addresses are carried over. Forgetting
    // leaves the key with the value undefined.
    model.dadataValue = { ...model.dadataValue, [block.name]: address };
    // A copy is changed and set, because a signal given the same set again would see no change and
    // the template would not be told.
    const missing = new Set(this._missing());
    // Missing means asked for and not picked. A block that is no longer asked for leaves the set
    // even without an address, or it would block the form for good.
    if (this.asks(block) && !address) missing.add(block.name);
    else missing.delete(block.name);
    this._missing.set(missing);
    // Post goes to the residence unless the client names another address.
    const picked = model.dadataValue.ResidenceAddress;
    // A picked residence fills both fields with its text. Without one, each field falls back to
    // its own address in `model.data`, so forgetting the residence brings the initial texts back.
    model.setFormValue('ResidenceAddress', (picked ?? model.data.ResidenceAddress)?.address);
    model.setFormValue('PostalAddress', (picked ?? model.data.PostalAddress)?.address);
  }
}

/**
 * Turns a suggestion into the bank's shape. House 12 with block 3 gives `12/3`, and house 12 alone
 * gives `12`.
 */
function addressOf({ data, unrestricted_value }: AddressSuggestion, type: string): UbsAddress {
  const address = {
    type,
    postalCode: data.postal_code,
    region: data.region,
    city: data.city,
    street: data.street,
    house: [data.house, data.block].filter(Boolean).join('/'),
    flat: data.flat,
    address: unrestricted_value,
    regionCode: data.region_iso_code,
  };
  // Drops what is null, undefined or empty, so a private house has no `flat` key at all. With
  // neither house nor block the joined string is empty, and `house` goes too.
  return Object.fromEntries(Object.entries(address).filter(([, value]) => value));
}
