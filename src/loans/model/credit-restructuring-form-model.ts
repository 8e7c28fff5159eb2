import { defaultIfEmpty, forkJoin, map, Observable } from 'rxjs';
import { startOfDay } from '@bank/core/dates/calendar';
import { readAmount } from '@bank/core/money/kopecks';
import { Fields } from '@bank/core/requests/bank-calls';
import { fileToBase64 } from '@bank/core/utils/file-to-base64';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { UploadFilesControlModel } from '@bank/forms/model/upload-files-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { CreditAnketa, CreditAnketaField, CreditPrefill } from './credit-anketa';
import { DescribedFormModel } from './described-form-model';
import { restructuringControl } from './restructuring-controls';

/** The cause is mobilisation or service in the military operation. */
const PROGRAMCAUSE_WAR = '1';
const PROGRAMCAUSE_OTHER = '5';
const PROGRAMCAUSE_WAR_DESCRIPTION = 'Срок мобилизации / срок участия в СВО плюс 30 дней';
const PROGRAMTYPE_MILITARY = '2';
const PROGRAMTYPE_BANK = '1';
/** The programme for the mobilised may begin in the past, from this day on. */
const MOBILISATION_DAY = new Date(2022, 8, 21);

/** An application to change a loan's terms. A rule whose field the description lacks is skipped. */
export class CreditRestructuringFormModel extends DescribedFormModel {
  /** Never shown, and sent with the values that the bank gave for them. */
  creditProgramHiddenFields: readonly CreditAnketaField[] = [];
  readonly personalDataSubheaderIndex = 0;
  restructDataSubheaderIndex = 0;
  filesSubheaderIndex = 0;

  readonly files = new UploadFilesControlModel('Files', {
    title: 'Загрузите ',
    hint: `Допустимый формат - jpeg, png. Максимальный размер всех вложенных файлов не должен превышать ${this.defaultSizeInMB} Мб`,
    maxFilesSize: this.defaultSizeInMB * 1024 * 1024,
    isMultiple: true,
    allowedExtensions: ['png', 'jpeg', 'jpg'],
  });

  protected readonly targets = ['EDIT', 'MANDATORY', 'PREFILL', 'VISIBLE'];
  protected readonly isSumBound = false;
  /** What the client had written as `PROGRAMPAY` before a cause made that 0. */
  private _ownPay: unknown;

  override initialize(anketa: CreditAnketa, clientData?: CreditPrefill): void {
    this.prefillList = clientData;
    this.creditProgramHiddenFields = anketa.creditProgram;
    const borrower = this.mapFormControls(anketa.personalData);
    const parameters = this.mapFormControls(anketa.restructParam);
    this.restructDataSubheaderIndex = borrower.length;
    this.filesSubheaderIndex = borrower.length + parameters.length;
    this.controls = [...borrower, ...parameters, this.files];
    super.initialize();
    this.prefillForm();
    this.formChangeHandler(anketa.restructParam);
    this.setFieldsHandlers();
  }

  /** The heading that stands before the control at this place. */
  getBlockName(index: number): string | undefined {
    if (index === this.personalDataSubheaderIndex) return 'Данные заемщика';
    return index === this.restructDataSubheaderIndex
      ? 'Подбор программы реструктуризации'
      : undefined;
  }

  getBase64Files(): Observable<{ base64: string; name: string }[]> {
    const reads = this.files.CurrentValue.map((file) =>
      fileToBase64(file).pipe(map((base64) => ({ base64, name: file.name }))),
    );
    return forkJoin(reads).pipe(defaultIfEmpty([]));
  }

  /** Hidden and empty controls are sent, too. */
  toDto(): Fields {
    const entered = this.controls.filter((control) => control !== this.files);
    const known = this.creditProgramHiddenFields.filter(({ name }) => this.prefillList?.has(name));
    return Object.fromEntries([
      ...entered.map(({ Name }) => [Name, this.sentValue(Name)]),
      ...known.map(({ name }) => [name, this.prefillList?.get(name)]),
    ]);
  }

  protected controlOf(field: CreditAnketaField): ControlModel | undefined {
    return restructuringControl(field);
  }

  protected setFieldsHandlers(): void {
    this.valueChanges('PROGRAMCAUSE').subscribe((cause) => this._followCause(cause));
    this.valueChanges('PROGRAMTYPE').subscribe((type) =>
      this.setDateValidators(
        type === PROGRAMTYPE_MILITARY ? MOBILISATION_DAY : startOfDay(new Date()),
      ),
    );
    this.valueChanges('PROGRAMCOMMONSALARY').subscribe(() =>
      this._compareIncomes(this._income('PROGRAMCOMMONSALARY') ?? 0),
    );
    this.valueChanges('PROGRAMSALARY').subscribe(() =>
      this._compareIncomes(this._income('PROGRAMCOMMONSALARY')),
    );
  }

  protected setDateValidators(minDate: Date): void {
    this.getControl<DateControlModel>('PROGRAMDATE')?.replaceOptions({ minDate, required: true });
  }

  private _followCause(cause: unknown): void {
    const isWar = cause === PROGRAMCAUSE_WAR;
    this._fixPeriod(isWar);
    this.setFormValue('PROGRAMTYPE', isWar ? PROGRAMTYPE_MILITARY : PROGRAMTYPE_BANK);
    this._fixPay(isWar);
    if (cause !== PROGRAMCAUSE_OTHER) this.ControlsMap.get('PROGRAMCAUSEOTHER')?.resetValue();
  }

  /** The mobilised pay nothing. With another cause, what the client had written comes back. */
  private _fixPay(isFixed: boolean): void {
    this.ControlsMap.get('PROGRAMPAY')?.setReadonly(isFixed);
    if (isFixed) {
      this._ownPay ||= this.sentValue('PROGRAMPAY');
      this.setFormValue('PROGRAMPAY', 0);
    } else if (this._ownPay || !this.isFilled('PROGRAMPAY')) {
      this.setFormValue('PROGRAMPAY', this._ownPay || 0);
      this._ownPay = undefined;
    }
  }

  /** The law sets the period of the mobilised: it is an option that the list doesn't offer. */
  private _fixPeriod(isFixed: boolean): void {
    const period = this.ControlsMap.get('PROGRAMPERIOD');
    if (!(period instanceof SelectControlModel)) return;
    const offered = period.ListItems.filter(({ Value }) => Value !== PROGRAMCAUSE_WAR_DESCRIPTION);
    period.setReadonly(isFixed);
    if (isFixed) {
      const fixed = new SelectItemModel(PROGRAMCAUSE_WAR_DESCRIPTION, PROGRAMCAUSE_WAR_DESCRIPTION);
      fixed.Visible = false;
      period.setItems([...offered, fixed]);
      period.setValue(PROGRAMCAUSE_WAR_DESCRIPTION);
    } else if (period.CurrentValue === PROGRAMCAUSE_WAR_DESCRIPTION) {
      period.resetValue();
      period.setItems(offered);
    }
  }

  /** Writes by how many per cent `PROGRAMCOMMONSALARY` differs from `PROGRAMSALARY`. */
  private _compareIncomes(common: number | null): void {
    const base = this._income('PROGRAMSALARY');
    if (base ? common === null : !common) return;
    const change = base ? ((((common ?? 0) - base) / base) * 100).toFixed(1) : '100';
    // As it is: a field of digits would drop the sign and the point.
    this.ControlsMap.get('PROGRAMSALARYCHANGE')?.setValueWithoutFormatting(change);
  }

  private _income(name: string): number | null {
    return readAmount(String(this.sentValue(name) ?? ''));
  }
}
