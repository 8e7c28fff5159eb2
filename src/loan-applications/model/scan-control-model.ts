/*
 * Makes the upload control for the copy of a document that goes with certain fields of the form,
 * from a table keyed by field name.
 */
import { ValidatorFn } from '@angular/forms';
import {
  UploadFilesControlModel,
  UploadFilesControlModelOptions,
} from '@bank/forms/model/upload-files-control-model';
import { CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';

export const TEN_MEGABYTES = 10 * 1024 * 1024;

/** Which document follows a field of this name. */
const scans: Partial<Record<string, readonly [name: Name, label: string, isMultiple?: true]>> = {
  [Name.FIO]: [Name.PASSPORT_UUID, 'Все заполненные страницы паспорта (копии или фото)', true],
  [Name.LIVEADDRESS]: [Name.REGISTRATION_UUID, 'Страница с пропиской (копия или фото)'],
  [Name.REGTEMPORARY]: [
    Name.REGTEMPORARY_UUID,
    'Свидетельство о временной регистрации (копия или фото)',
  ],
  [Name.EMAIL]: [Name.SNILS_UUID, 'СНИЛС (копия или фото)'],
};

/** The copy of a document. While it is `required`, one must be attached. */
export class ScanControlModel extends UploadFilesControlModel {
  /**
   * An empty list for a field with no scan, else a list of one new control, so the result can be
   * spread in without a check.
   */
  static after(field: string): ScanControlModel[] {
    const scan = scans[field];
    if (!scan) return [];
    const [name, label, isMultiple = false] = scan;
    // A scan of several pages gets the ten megabytes as maxFilesSize too; a single one goes
    // without that option.
    const options: UploadFilesControlModelOptions = {
      label,
      hint: '',
      isMultiple,
      allowedExtensions: ['png', 'jpg', 'jpeg'],
      maxSingleFileSize: TEN_MEGABYTES,
      ...(isMultiple && { maxFilesSize: TEN_MEGABYTES }),
      showMessage: true,
    };
    return [new ScanControlModel(name, options)];
  }

  protected override getValidators(): ValidatorFn[] {
    // IsRequired is read at each check, not when the validators are built, so a later change of it
    // counts at the next validation. Null and an empty list both fail.
    return [
      ...super.getValidators(),
      ({ value }) =>
        this.IsRequired && !(value as File[] | null)?.length ? { required: true } : null,
    ];
  }
}
