/*
 * Holds a single upload control for passport scans and tells when there is something to send.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { UploadFilesControlModel } from '@bank/forms/model/upload-files-control-model';

/** The pictures of a passport's pages. */
export class PassportUploadFormModel extends FormModel {
  /**
   * Has to stand before `passport`, since fields are initialised in written order and that one
   * reads it.
   */
  private readonly _limit = this.defaultSizeInMB * 1024 * 1024;
  readonly passport = new UploadFilesControlModel('passport', {
    label: 'Все заполненные страницы паспорта',
    isMultiple: true,
    allowedExtensions: ['pdf', 'jpeg', 'png', 'jpg', 'heic'],
    maxSingleFileSize: this._limit,
    maxFilesSize: this._limit,
  });

  constructor() {
    super();
    this.initialize();
  }

  get canBeSent(): boolean {
    // An empty selection is refused here even if the form counts as valid.
    return this.Valid && !!this.passport.getValue()?.length;
  }

  protected override getControls(): ControlModel[] {
    return [this.passport];
  }
}
