/*
 * Collects what a school card is ordered with and decides whether it is enough. The controls carry
 * their own errors; `isComplete` weighs them by the kind of pupil, which the caller passes in
 * because the form doesn't know it. `isGiven` and `filesOf` read the uploads for that decision.
 */
import { SchoolCardRequestModel } from '@bank/cards/model/card-order-models';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import {
  UploadFile,
  UploadFilesControlModel,
  UploadFilesControlModelOptions,
} from '@bank/forms/model/upload-files-control-model';

/** The pupil's school and class, the documents and the consent. */
export class SchoolCardFormModel extends FormModel<SchoolCardRequestModel> {
  readonly school = new SelectControlModel<string | number>('School', null, [], {
    required: true,
    label: 'Школа',
    placeholder: 'Выберите школу',
    hideRequiredStar: true,
  });
  readonly class = new TextControlModel('Class', '', {
    label: 'Класс (например, 6А)',
    required: true,
    hideRequiredStar: true,
    placeholder: 'Укажите класс',
    autocapitalize: 'off',
  });
  readonly birthCertificate = new UploadFilesControlModel('BirthCertificate', {
    ...this._documents(),
    isMultiple: false,
    label: 'Свидетельство о рождении',
  });
  readonly passport = new UploadFilesControlModel('Passport', {
    ...this._documents(),
    isMultiple: true,
    label: 'Все заполненные страницы паспорта учащегося',
    additionalHint: 'Не заполнять, если ребёнку меньше 14 лет',
    showMessage: true,
  });
  readonly agreement = new CheckboxControlModel('Agreement', false, {
    label: 'Я ознакомлен и согласен',
    showLabel: false,
    captionLinkText: 'с условиями обработки и передачи информации',
    isCaptionLink: true,
    captionLink: bankAddress('resources/Documents/Soglasie.pdf'),
    required: true,
    hideRequiredStar: true,
  });

  /**
   * Field initialisers run right after `super()` returns, so the controls exist once
   * `initialize()` is called, but not yet inside the base constructor.
   */
  constructor() {
    super(() => new SchoolCardRequestModel());
    this.initialize();
  }

  /**
   * Whether the order may go on. It is not the form's validity: a pupil whom the bank knows gives no
   * consent, and of a new pupil's documents one is enough.
   */
  isComplete({ isNew, needsPassport }: { isNew: boolean; needsPassport: boolean }): boolean {
    const documents = [this.birthCertificate, this.passport];
    if (this.school.errors || this.class.errors) return false;
    // For a known pupil neither the consent nor the birth certificate is looked at, and the
    // passport only if it is asked for.
    if (!isNew) return !needsPassport || isGiven(this.passport);
    // Both uploads must be free of errors, even the one that could be left out: a faulty
    // certificate beside a good passport still holds the order up.
    return (
      !!this.agreement.CurrentValue &&
      documents.every((control) => !control.errors) &&
      documents.some(isGiven)
    );
  }

  protected override getControls(): ControlModel[] {
    return [this.school, this.class, this.birthCertificate, this.passport, this.agreement];
  }

  private _documents(): UploadFilesControlModelOptions {
    // In bytes. The same figure limits one file and all files of a control together, so several
    // passport pages share what a single file may take.
    const size = this.defaultSizeInMB * 1024 * 1024;
    return {
      title: 'Загрузить ',
      allowedExtensions: ['pdf', 'jpeg', 'png', 'jpg', 'heic'],
      maxSingleFileSize: size,
      maxFilesSize: size,
    };
  }
}

/**
 * An upload left empty may have no errors, so the files are counted as well.
 */
function isGiven(control: UploadFilesControlModel): boolean {
  return !control.errors && filesOf(control).length > 0;
}

/**
 * A control without a value counts as one with no files, so callers can take the length at once.
 */
export const filesOf = (control: UploadFilesControlModel): UploadFile[] =>
  control.CurrentValue ?? [];
