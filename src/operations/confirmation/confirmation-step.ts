import { tracked } from '@bank/core/reactive/tracked';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { CountdownTimer } from '@bank/ui-kit/timers/countdown-timer';
import { OperationFact } from '../check/operation-facts';
import { ConfirmDataItem, itemsOf, OperationAnswer, Refinement } from './protocol';
import { ConfirmationIcon, transferSummary } from './transfer-summary';

/** Seconds for which a code is taken to be good when the bank doesn't say. */
export const DEFAULT_LIFE_TIME = 180;

/** One question of the bank about a pending operation, as a form. Each further question gets a new one. */
export abstract class ConfirmationStep extends FormModel {
  Title = 'Подтверждение операции';
  Text: string | undefined;
  /** Of a summary. */
  TextList: OperationFact[] = [];
  Warning: string | undefined;
  alertWarningMode: 'error' | 'default' = 'error';
  Icon: ConfirmationIcon | undefined;
  ConfirmData: ConfirmDataItem[] = [];
  ThisTranId: string | undefined;

  /** Absent when the bank names no count. */
  @tracked accessor triesLeft: number | undefined;
  @tracked accessor triesOff = false;
  /** Seconds. */
  LifeTime = DEFAULT_LIFE_TIME;
  readonly timer = new CountdownTimer();
  @tracked accessor showTimer = false;
  @tracked accessor errorText: string | undefined;

  Success: boolean | undefined;
  /** The log-on is confirmed, but the client has to set a new password. */
  isUndefinedSecretCode = false;
  /** What the client has had to choose on the way, in place of a password that has run out. */
  newPassword: string | undefined;
  /** The answer was sent and its reply lost: the operation may have been carried out. */
  OutcomeUnknown = false;
  TransactionId: string | undefined;
  /** The bank's approval, whole. */
  response: OperationAnswer | undefined;

  protected fields: ControlModel[] = [];

  constructor(
    public TransferType: string | null | undefined,
    /** The account that pays, which the bank's question doesn't name. */
    readonly sourceAccount?: string,
  ) {
    super(() => ({}));
  }

  /** The answer that the form gives as it is filled now. */
  abstract toDto(): Refinement;

  override getControls(): ControlModel[] {
    return this.fields;
  }

  initializeTimer(seconds: number): void {
    this.showTimer = true;
    this.timer.setTimeOut(seconds);
  }

  protected item(id: string): ConfirmDataItem | undefined {
    return this.ConfirmData.find(({ Pid }) => Pid.Id === id);
  }

  protected itemValue(id: string): string | undefined {
    return this.item(id)?.Properties?.Value;
  }

  protected itemNumber(id: string): number | undefined {
    const number = Number.parseInt(this.itemValue(id) ?? '', 10);
    return Number.isNaN(number) ? undefined : number;
  }

  protected readRequest(request: ConfirmationRequest): void {
    this.ConfirmData = itemsOf(request);
    this.ThisTranId = request.ThisTranId;
    this.Text = this.itemValue('CustomerConfirmationText');
    this.fields = [];
  }

  /** Starts the code's count-down, unless no tries are left. */
  protected readCodeLimits(): void {
    this.triesLeft = this.itemNumber('TriesLeft');
    this.LifeTime = this.itemNumber('LifeTime') ?? DEFAULT_LIFE_TIME;
    this.triesOff = this.triesLeft === 0;
    if (!this.triesOff) this.initializeTimer(this.LifeTime);
  }

  protected readAddressChoice(): void {
    const list = this.item('OTPAddress')?.Properties?.Property?.OTPAddressList;
    const entries = [list ?? []].flat();
    this.Text = 'Выберите куда отправить код';
    this.fields.push(
      new SelectControlModel(
        'OTPAddress',
        entries.find(({ Properties }) => Properties.Default)?.Pid.Address,
        entries.map(({ Pid, Properties }) => new SelectItemModel(Pid.Address, Properties.Title)),
        { required: true, label: 'Динамическая аутентификация', showMessage: false },
      ),
    );
  }

  /** A payment system's operation is shown as a summary; any other may ask for further fields. */
  protected readSummaryOrFields(): void {
    const summary = transferSummary(this.ConfirmData, this.TransferType, this.sourceAccount);
    this.Icon = summary?.Icon;
    if (summary?.transfer) {
      this.Title = summary.transfer.Title;
      this.TextList = summary.transfer.rows;
      this.Warning = 'Проверьте правильность введенных значений';
      this.alertWarningMode = 'default';
    }
    if (summary) return;
    for (const { Pid, Properties } of this.ConfirmData) {
      if (Properties?.FieldType !== 'Input' || ['OTP', 'OTPAddress'].includes(Pid.Id)) continue;
      this.fields.push(
        new TextControlModel(Pid.Id, '', {
          required: true,
          label: Properties.FieldLabel,
          autocapitalize: 'off',
          ...(Pid.Id === 'NewPassword' && { inputType: 'password', autocomplete: 'new-password' }),
        }),
      );
    }
  }

  /** The answer to whatever is neither the bank's own code nor an address. */
  protected otherAnswer(externalCode: string): Refinement {
    if (this.item('CustomerConfirmationState')) {
      return { type: 'CustomerConfirmationState', CustomerConfirmationState: '1' };
    }
    if (this.item('ExternalOtp')) {
      return {
        type: 'NeedExternalOtp',
        Alias: this.itemValue('Alias'),
        ...(this.item('HostTranId') && { HostTranId: this.itemValue('HostTranId') }),
        ExternalOtp: externalCode,
      };
    }
    const isPassword = !!this.getFormValue('NewPassword');
    const values = this.fields.map(({ Name, CurrentValue }): [string, unknown] => [
      Name,
      typeof CurrentValue === 'string' && !isPassword ? CurrentValue.trim() : CurrentValue,
    ]);
    return { ...(isPassword && { type: 'ChangePassword' }), ...Object.fromEntries(values) };
  }
}
