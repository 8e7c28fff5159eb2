import { Component, viewChild, ViewEncapsulation } from '@angular/core';
import { UploadFilesControlModel } from '../../model/upload-files-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlFrame } from '../control-frame/control-frame';
import { FileUploader } from './file-uploader';

/** The files of a form, under the field's label. */
@Component({
  selector: 'file-uploader-control',
  imports: [ControlFrame, FileUploader],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <file-uploader form-control [model]="model" />
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FileUploaderControl extends FormControlComponentBase<UploadFilesControlModel> {
  private readonly _uploader = viewChild(FileUploader);

  protected override onSetModel(model: UploadFilesControlModel): void {
    this.listen(model.OpenFileDialogRequested, () => this._uploader()?.openFileDialog());
    // Also while the control is hidden: its files are still in the form.
    this.listen(model.OnCancelUpload, () => model.setValue([]));
  }
}
