import { ValidatorFn, Validators } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';

const allowedName = /^[^-\s][а-яА-ЯёЁa-zA-Z\d\s!?_\-=+]+[^-\s]$/;

/** Without the blank that a phone puts behind a suggested word, which nobody sees. */
const nameIn = (text: string | null | undefined): string => text?.trimEnd() ?? '';

const nameValidator: ValidatorFn = ({ value }) =>
  !value || allowedName.test(nameIn(value)) ? null : { pattern: true };

/** The form in which a client gives a product a name of their own. */
export class ProductAliasFormModel extends FormModel<string> {
  /** The name is valid and differs from the one given to `fromModel`. */
  @tracked accessor CanSubmit = false;
  private _openedWith?: string;

  constructor(
    private readonly _groupName: string,
    private readonly _prefill = '',
  ) {
    super(() => '');
    this.initialize();
    this.Form.valueChanges.subscribe(() => {
      this.CanSubmit = this.Valid && this.toModel() !== this._openedWith;
      this._showLastingError();
    });
    this._showLastingError();
  }

  /** What a name may consist of, while it has a sign that typing on can't mend. */
  get advice(): string {
    const name = this.toModel();
    const canBeMended = [name, `${name}aaa`].some((text) => allowedName.test(text));
    return canBeMended
      ? ''
      : 'Начните с буквы или цифры. Можно использовать пробелы и знаки ! ? _ - = +';
  }

  override fromModel(name: string | undefined): void {
    this.CanSubmit = false;
    this._openedWith = name;
    if (name) this.setFormValue('Alias', name);
  }

  override toModel(): string {
    return nameIn(this.getFormValue<string>('Alias'));
  }

  override getControls(): ControlModel[] {
    return [
      new TextControlModel('Alias', this._prefill, {
        required: true,
        maxLength: 30,
        label: this._groupName === 'card' ? 'Название карты' : 'Название счета',
        showLabel: false,
        // The field stops typing at its length; a name that the bank gave may be longer.
        customValidators: [Validators.maxLength(30), nameValidator],
      }),
    ];
  }

  /** The only field is never left, so its error would never show; a name from the bank may be wrong from the start. */
  private _showLastingError(): void {
    if (this.advice || this.toModel().length > 30)
      this.getControl('Alias')?.Control.markAsTouched();
  }
}
