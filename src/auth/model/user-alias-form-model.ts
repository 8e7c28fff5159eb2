import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { UserInfoModel } from './user-info-model';

const placeholder = 'Не указан';

/** The names under which the client signs in. Its screen reads the controls: it yields no record. */
export class UserAliasFormModel extends FormModel<undefined> {
  constructor() {
    super(() => undefined);
    this.initialize();
  }

  initModel(userInfo?: UserInfoModel | null): void {
    if (userInfo?.NumericAlias) this.setFormValue('NumericAlias', userInfo.NumericAlias);
    if (!userInfo?.TextAlias) return;
    this.setFormValue('TextAlias', userInfo.TextAlias);
    this.setFormValue('TextAliasWeb', userInfo.TextAlias);
  }

  protected override getControls(): ControlModel[] {
    return [
      new TextControlModel('NumericAlias', null, {
        label: 'Числовой псевдоним:',
        placeholder,
        inputType: 'number',
        maxLength: 20,
      }),
      // One alias with two editors: the phone's, which calls it the login, and the browser's.
      new TextControlModel('TextAlias', null, {
        label: 'Логин',
        placeholder,
        hint: 'Любое слово или набор символов',
      }),
      new TextControlModel('TextAliasWeb', null, { label: 'Текстовый псевдоним', placeholder }),
    ];
  }
}
