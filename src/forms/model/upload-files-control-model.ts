import { ValidatorFn } from '@angular/forms';
import { Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { checkFiles, UploadFile } from '../validation/check-files';
import { ControlModel } from './control-model';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';

export type { UploadFile };

export interface UploadFilesControlModelOptions extends ControlModelOptions {
  title?: string;
  additionalHint?: string;
  hideList?: boolean;
  hideUpload?: boolean;
  hideDragAndDrop?: boolean;
  isMultiple?: boolean;
  /** In bytes, of all files together. */
  maxFilesSize?: number;
  /** In bytes. */
  maxSingleFileSize?: number;
  allowedExtensions?: string[];
  forbiddenExtensions?: string[];
}

/** Chosen files. One that breaks a limit stays in the value, marked, and makes the control invalid. */
export class UploadFilesControlModel extends ControlModel<UploadFile[]> {
  declare ControlOptions: UploadFilesControlModelOptions;
  @tracked accessor ShowList = true;
  @tracked accessor ShowUpload = true;
  @tracked accessor ShowDragAndDrop = true;
  @tracked accessor IsMultiple = true;
  @tracked accessor MaxFilesSize: number | undefined;
  @tracked accessor MaxSingleFileSize: number | undefined;
  @tracked accessor AllowedExtensions: string[] | undefined = [];
  @tracked accessor ForbiddenExtensions: string[] | undefined = [];
  /** The uploader opens the platform's file dialog. */
  readonly OpenFileDialogRequested = new Subject<void>();
  readonly OnSetFiles = new Subject<UploadFile[]>();
  /** Owners empty the list through it. */
  readonly OnCancelUpload = new Subject<void>();

  constructor(name: string, options?: UploadFilesControlModelOptions) {
    super(name, ControlType.UploadFiles, [], options);
    this.setOptions(options);
    // Each file tells its own fault.
    this.ShowMessage = !!options?.showMessage;
    this.setValidators(this.getValidators());
  }

  override updateOptions(options = this.ControlOptions, change?: ChangeOptions): void {
    // The new limits first: the files are checked against them.
    this.setOptions(options);
    super.updateOptions(options, change);
  }

  override setOptions(options?: UploadFilesControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    if (!options) return;
    this.ShowList &&= !options.hideList;
    this.ShowUpload &&= !options.hideUpload;
    this.ShowDragAndDrop &&= !options.hideDragAndDrop;
    this.IsMultiple = options.isMultiple ?? this.IsMultiple;
    this.MaxFilesSize = options.maxFilesSize ?? this.MaxFilesSize;
    this.MaxSingleFileSize = options.maxSingleFileSize ?? this.MaxSingleFileSize;
    this.AllowedExtensions = options.allowedExtensions;
    this.ForbiddenExtensions = options.forbiddenExtensions;
  }

  openFileDialog(): void {
    this.OpenFileDialogRequested.next();
  }

  setFiles(files: UploadFile[], emit = true, touch = true): void {
    this.setValue(files, emit, touch);
    this.OnSetFiles.next(files);
  }

  /** `required` only draws the star: whether files are needed is for the form to say. */
  protected override getValidators(): ValidatorFn[] {
    return [({ value }) => checkFiles(value ?? [], this)];
  }

  protected override modelFormat(view: unknown): UploadFile[] {
    return (view as UploadFile[] | null) ?? [];
  }
}
