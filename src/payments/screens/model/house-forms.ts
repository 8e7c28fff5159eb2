import { escapeMarkup } from '@bank/core/markup/escape';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { FoundHouse } from '../../engine/model/house-entry';

const ELS_LENGTH = 10;
const LONGEST_HOUSE_NAME = 90;

/** The united personal account of a home: 12АБ345678, with Russian letters. */
export class ElsFormModel extends FormModel {
  constructor() {
    super();
    this.initialize();
    // The only field is never left: Latin letters, which look the same, must show once it is full.
    const account = this.getControl<TextControlModel>('els');
    account?.ValueChanges.subscribe((text) => {
      if (text?.length === ELS_LENGTH) account.Control.markAsTouched();
    });
  }

  protected override getControls(): ControlModel[] {
    return [
      new TextControlModel('els', '', {
        label: 'Единый лицевой счет (ЕЛС)',
        placeholder: 'Введите единый лицевой счет',
        hint: 'В ЕЛС используются русские буквы',
        required: true,
        hideRequiredStar: true,
        maxLength: ELS_LENGTH,
        regexpReplaceMask: /\s/,
        regexp: '\\d{2}[А-Яа-яЁё]{2}\\d{6}',
        autocomplete: 'off',
      }),
    ];
  }
}

export class HouseNameFormModel extends FormModel {
  constructor(private readonly _name = '') {
    super();
    this.initialize();
  }

  /** Whether there is a name to save. */
  get hasName(): boolean {
    return this.Valid && !!this.getFormValue<string>('houseName')?.trim();
  }

  protected override getControls(): ControlModel[] {
    return [
      new TextAreaControlModel('houseName', this._name, {
        label: 'Название дома',
        placeholder: 'Введите название дома',
        required: true,
        hideRequiredStar: true,
        maxLength: LONGEST_HOUSE_NAME,
      }),
    ];
  }
}

/** The account of a single service, of which only so much is known that it has digits. */
export class ServiceAccountFormModel extends FormModel {
  constructor() {
    super();
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [
      new TextControlModel('ls', '', {
        label: 'Лицевой счет услуги',
        placeholder: 'Введите лицевой счет услуги',
        required: true,
        hideRequiredStar: true,
        regexpReplaceMask: /\s/,
        regexp: /[0-9]/,
        autocomplete: 'off',
      }),
    ];
  }
}

/** The homes of one account, each with a box to tick; at most one stays ticked when there is `oneChoice`. */
export class HouseRecipientSelectFormModel extends FormModel {
  constructor(
    readonly houseList: readonly FoundHouse[] = [],
    oneChoice = false,
  ) {
    super();
    this.initialize();
    if (oneChoice) this._keepOne();
  }

  get isSelected(): boolean {
    return this.selected.length > 0;
  }

  /** The homes that are ticked, in their order. */
  get selected(): FoundHouse[] {
    return this.houseList.filter((_, index) => this.Controls[index].CurrentValue);
  }

  protected override getControls(): ControlModel[] {
    return this.houseList.map(
      ({ fio, houseName }, index) =>
        new CheckboxControlModel(`houseName${index}`, false, {
          // The text beside a box may hold markup, its description may not.
          label: escapeMarkup(fio),
          description: houseName,
          notShowLabel: true,
        }),
    );
  }

  private _keepOne(): void {
    for (const box of this.Controls) {
      box.ValueChanges.subscribe((isTicked) => {
        if (!isTicked) return;
        for (const other of this.Controls) if (other !== box) other.setValue(false);
      });
    }
  }
}
