import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { shrinkPhoto } from '@bank/core/utils/pictures';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { observed } from '../../model/observed-control';
import { UploadFile, UploadFilesControlModel } from '../../model/upload-files-control-model';
import { hasAcceptedFormat } from '../../validation/check-files';
import { ControlField } from '../control-frame/control-field.directive';

const NAME_LENGTH = 25;

/** Collects files, and makes large photos smaller. The list it shows is the model's value, which the model checks. */
@Component({
  selector: 'file-uploader',
  imports: [ControlField, LoaderComponent, SvgComponent],
  templateUrl: './file-uploader.html',
  styleUrl: './file-uploader.scss',
  host: { '(document:dragover)': 'keepPage($event)' },
  encapsulation: ViewEncapsulation.None,
})
export class FileUploader {
  readonly model = input.required<UploadFilesControlModel>();
  /** The client has changed the list. */
  readonly FilesChange = output();

  protected readonly IsOpened = signal(true);
  protected readonly isDraggedOver = signal(false);
  /** A new list after each check, which marks the same files anew. */
  protected readonly files = computed<UploadFile[]>(() => [
    ...(observed(this.model().Control).value ?? []),
  ]);
  protected readonly isShrinking = computed(() => observed(this.model().Control).pending);
  protected readonly validFilesLength = computed(
    () => this.files().filter((file) => !file.Error).length,
  );
  protected readonly isMissing = computed(() => {
    const { isTouched, ShowMessage, IsRequired } = this.model();
    return isTouched && ShowMessage && IsRequired && !this.files().length;
  });
  /** How many picks have photos that are still being made smaller. */
  private _picksUnderWay = 0;
  private readonly _view = inject(DestroyRef);
  private readonly _fileApiElement =
    viewChild.required<ElementRef<HTMLInputElement>>('fileApiElement');

  openFileDialog(): void {
    this._fileApiElement().nativeElement.click();
  }

  cancelUpload(): void {
    this._update([]);
  }

  protected async handleFiles(event: Event): Promise<void> {
    event.preventDefault();
    this.isDraggedOver.set(false);
    const input = this._fileApiElement().nativeElement;
    const picked = [...(((event as DragEvent).dataTransfer ?? input).files ?? [])];
    // Else the dialog would not report the same file a second time.
    input.value = '';
    const model = this.model();
    if (model.isLocked || !picked.length) return;
    if (!model.IsMultiple) picked.length = 1;
    // Until they have joined, the form can't be sent, neither by a key.
    model.Control.markAsPending();
    this._picksUnderWay++;
    const files: File[] = [];
    // One after the other: an old phone has room for one large photo.
    for (const file of picked) {
      files.push(hasAcceptedFormat(file, model) ? await shrinkPhoto(file) : file);
    }
    this._picksUnderWay--;
    const listed = this.files();
    const added = files.filter((file) => !listed.some((other) => isSameFile(file, other)));
    this._update(model.IsMultiple ? [...added, ...listed] : files);
  }

  protected dragOver(event: Event): void {
    event.preventDefault();
    this.isDraggedOver.set(!this.model().isLocked);
  }

  /** A file that is let go beside the field would open in place of the page, and of the whole form. */
  protected keepPage(event: Event): void {
    const { dataTransfer } = event as DragEvent;
    if (event.defaultPrevented || !dataTransfer?.types.includes('Files')) return;
    event.preventDefault();
    dataTransfer.dropEffect = 'none';
  }

  protected deleteFile(file: UploadFile): void {
    this._update(this.files().filter((other) => other !== file));
  }

  protected toggleExpanded(): void {
    this.IsOpened.update((isOpened) => !isOpened);
  }

  protected cutFileName(name: string): string {
    const point = name.lastIndexOf('.');
    return point > NAME_LENGTH ? `${name.slice(0, NAME_LENGTH)}...${name.slice(point + 1)}` : name;
  }

  private _update(files: UploadFile[]): void {
    this.model().Control.markAsDirty();
    this.model().setValue(files);
    if (this._picksUnderWay) this.model().Control.markAsPending();
    // Who has gone back meanwhile finds her photos when she returns.
    if (!this._view.destroyed) this.FilesChange.emit();
  }
}

/** The name alone doesn't tell: a phone's camera calls every photo alike. */
function isSameFile(one: File, other: File): boolean {
  return (
    one.name === other.name && one.size === other.size && one.lastModified === other.lastModified
  );
}
