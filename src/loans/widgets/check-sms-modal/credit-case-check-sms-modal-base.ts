import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { CreditCaseSmsCodeFormModel } from '../../model/credit-case-sms-code-form-model';

export type CheckSmsTexts = Partial<
  Pick<
    CreditCaseCheckSmsModalBase,
    | 'title'
    | 'description'
    | 'confirmationTitle'
    | 'confirmationText'
    | 'isConfirmExit'
    | 'showConfirm'
    | 'trying'
  >
>;

/** The texts, the count of codes and the answers of the modal. `submit` carries that count. */
export abstract class CreditCaseCheckSmsModalBase extends ModalComponentBase<number> {
  @tracked accessor title = 'Подтверждение подписания договора на кредит';
  @tracked accessor description = 'Введите код, полученный на мобильный телефон';
  @tracked accessor confirmationTitle = 'Заключение договора';
  @tracked accessor confirmationText = '';
  /** The question about leaving is shown. */
  @tracked accessor isConfirmExit = false;
  /** The result is shown. */
  @tracked accessor showConfirm = false;
  /** How many new codes the client has asked for. */
  @tracked accessor trying = 0;
  @tracked accessor formModel: CreditCaseSmsCodeFormModel | undefined;

  /** A new code is asked for: true while one is allowed. */
  readonly sendSms = new Subject<boolean>();
  /** The client wants to leave; tells whether the question is shown already. */
  readonly confirmExit = new Subject<boolean>();
  /** The result has been read. */
  readonly confirm = new Subject<void>();

  get currentTry(): number {
    return this.trying;
  }

  get triesLeft(): number {
    return Math.max(0, (this.formModel?.availableTries ?? 0) - this.trying);
  }

  /** An empty text keeps the usual one. */
  override initialize(formModel: CreditCaseSmsCodeFormModel, texts: CheckSmsTexts = {}): void {
    this.formModel = formModel;
    formModel.initializeTimer();
    Object.assign(this, Object.fromEntries(Object.entries(texts).filter(([, value]) => value)));
  }

  checkSmsCode(): void {
    if (!this.formModel?.loading) this.submit.next(this.trying);
  }

  sendSmsCode(): void {
    const isAllowed = this.triesLeft > 0;
    this.trying++;
    this.setLabel();
    this.sendSms.next(isAllowed);
  }

  setLabel(): void {
    this.formModel?.code.replaceOptions({ label: `Код №${this.trying + 1}` });
  }

  openConfirmationModel(): void {
    this.confirmExit.next(this.isConfirmExit);
  }

  close(): void {
    this.cancel.next(undefined);
    this.reset();
  }

  done(): void {
    this.confirm.next();
  }

  reset(): void {
    this.formModel?.resetTimer();
  }
}
