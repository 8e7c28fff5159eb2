/*
 * Holds the registration form: taxpayer number and phone are prefilled from the bank's client
 * data, region and kinds of activity are picked from lists. The constructor sorts the lists and
 * builds the fields from them. `showStatus` puts an existing registration into the same fields,
 * and `updateModel` reads the fields back into the body of the request, adding what the client
 * cannot edit here.
 */
import { ClientBaseInfoModel } from '@bank/auth/model/client-base-info-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { RequisiteRegExps } from '@bank/operations/requisite-reg-exps';
import { phoneField } from './phone-field';
import { SelfEmployedActivity, SelfEmployedRegion, SelfEmployedRegistrationDto } from './records';
import { SelfEmployedUserBankStatusModel } from './user-bank-status-model';

/** Who registers, and for what. Name and date of birth come from the bank's record alone. */
export class SelfEmployedRegisterFormModel extends FormModel<SelfEmployedRegistrationDto> {
  readonly regions: SelfEmployedRegion[];
  readonly activities: SelfEmployedActivity[];
  readonly activitiesItems: SelectItemModel<string>[];

  constructor(
    readonly clientInfo: ClientBaseInfoModel,
    regions: readonly SelfEmployedRegion[],
    activities: readonly SelfEmployedActivity[],
    readonly customerId: string,
    /** The form only shows what the client is registered with. */
    readonly readonly = false,
  ) {
    super(() => ({}) as SelfEmployedRegistrationDto);
    this.regions = sortedByName(regions);
    this.activities = sortedByName(activities);
    // One set of item objects serves the whole form: the field offers them, `showStatus` marks
    // them and `updateModel` looks them up by identity. Copies in any of these places would no
    // longer match.
    this.activitiesItems = this.activities.map(({ id, name }) => new SelectItemModel(id, name));
    // Comes last because `getControls` reads the regions and the activity items, which have to be
    // filled by then.
    this.initialize();
  }

  /**
   * Locks or frees the number and the phone as well, whereas the constructor's flag reaches the
   * region and the activities alone.
   */
  setReadOnly(readonly: boolean): void {
    for (const control of this.Controls) control.setReadonly(readonly);
  }

  /** Shows the region and the kinds of activity of a registration; what the lists don't hold is left out. */
  showStatus({ region, activities }: SelfEmployedUserBankStatusModel): void {
    // A region that is not in the list clears the field, so no code without a name is shown.
    const isKnown = this.regions.some(({ oktmo }) => oktmo === region);
    this.setFormValue('Region', isKnown ? region : null, false);
    // Writes the mark of every item, chosen or not, so nothing remains of an earlier call; a
    // registration without activities unmarks them all.
    for (const item of this.activitiesItems) item.Selected = !!activities?.includes(item.Value);
    const control = this.getControl<SelectControlModel>('Activities');
    control?.setItems(this.activitiesItems);
    // The field of several takes over the marked items.
    control?.setValue(null, false, false);
  }

  /**
   * Fills the object it is given. Fields without a value become empty strings, and missing
   * activities an empty list.
   */
  override updateModel(dto: SelfEmployedRegistrationDto): void {
    const { name, surname, birthday } = this.clientInfo;
    dto.inn = this.getFormValue('Inn') ?? '';
    dto.phone = this.getFormValue('Phone') ?? '';
    dto.oktmo = this.getFormValue('Region') ?? '';
    const chosen = this.getFormValue<SelectItemModel<string>[] | null>('Activities') ?? [];
    // Going through the full list gives the order of the list, not that of the choice: with items
    // A, B, C and a choice of C, then A, the identifiers of A and C are sent in this order.
    dto.activities = this.activitiesItems
      .filter((item) => chosen.includes(item))
      .map(({ Value }) => Value);
    dto.customerId = this.customerId;
    dto.firstName = name;
    dto.secondName = surname;
    dto.birthDate = birthday?.toISOString();
  }

  protected override getControls(): ControlModel[] {
    const { inn, phoneno } = this.clientInfo;
    // Shared by both lists: they stay required when read-only, but the star that asks for input is
    // hidden.
    const choice = { required: true, readonly: this.readonly, hideRequiredStar: this.readonly };
    return [
      new TextControlModel('Inn', inn, {
        required: true,
        label: 'ИНН плательщика (60)',
        placeholder: 'Введите значение ИНН',
        hint: 'Идентификационный номер налогоплательщика (ИНН) должен состоять из 12 цифр',
        // A number would lose the zero with which an INN may begin.
        inputMode: 'numeric',
        tvMask: InputMaskOptions.InnMaskOptions,
        regexp: RequisiteRegExps.innRegexpWithoutZero,
        customValidators: [FormValidators.innValidator],
      }),
      phoneField('Phone', phoneno, 'Номер телефона'),
      new SelectControlModel(
        'Region',
        null,
        this.regions.map(({ oktmo, name }) => new SelectItemModel(oktmo, name)),
        { ...choice, label: 'Регион деятельности' },
      ),
      new SelectControlModel('Activities', null, this.activitiesItems, {
        ...choice,
        label: 'Вид деятельности',
        multi: true,
      }),
    ];
  }
}

/** By character codes. */
function sortedByName<Named extends { name: string }>(list: readonly Named[]): Named[] {
  // Sorts a copy, since `sort` works in place and would reorder the caller's list. Capitals come
  // before small letters of the same alphabet.
  return [...list].sort((first, second) =>
    first.name === second.name ? 0 : first.name > second.name ? 1 : -1,
  );
}
