import { tracked } from '@bank/core/reactive/tracked';
import { HttpError } from '@bank/core/requests/http-error';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { CircleTimer } from '@bank/ui-kit/timers/circle-timer';

/** Where a code goes, and the application or the loan that it signs. */
export interface CreditCodeTarget {
  phone?: string;
  caseId: string;
  /** Why the bank gives no `caseId`. The client has been told. */
  refusal?: HttpError;
}

/** A code of four digits, and the time that is left to type it. */
export class CreditCaseSmsCodeFormModel extends FormModel implements CreditCodeTarget {
  readonly availableTries = 3;
  /** In seconds. */
  readonly lifeTime = 180;
  readonly timer = new CircleTimer();
  /** The phone with all but its last four characters hidden. */
  readonly phoneNumber?: string;
  @tracked accessor isSmsError = false;
  @tracked accessor smsErrorText = '';
  /** The bank is checking the code. */
  @tracked accessor loading = false;
  @tracked accessor showTimer = false;

  readonly code = new TextControlModel('SmsCode', null, {
    required: true,
    label: 'Код №1',
    placeholder: 'Введите код',
    autofocus: true,
    maxLength: 4,
    inputMode: 'numeric',
    autocomplete: 'one-time-code',
  });

  constructor(
    readonly phone?: string,
    public caseId = '',
  ) {
    super();
    this.phoneNumber = phone?.replace(/.(?=.{4})/g, '*');
    this.initialize();
    this.timer.OnEnd.subscribe(() => this.setReadonlyCode(true));
  }

  initializeTimer(): void {
    this.showTimer = true;
    this.timer.setTimeOut(this.lifeTime);
  }

  setReadonlyCode(readonly: boolean): void {
    this.code.replaceOptions({ readonly });
  }

  /** For a new code: the whole time again, and an empty field. */
  resetTimer(): void {
    this.timer.setTimeOut(this.lifeTime);
    this.setReadonlyCode(false);
    this.code.resetValue();
  }

  protected override getControls(): ControlModel[] {
    return [this.code];
  }
}
