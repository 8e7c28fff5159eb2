import { inject, Service } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  from,
  lastValueFrom,
  map,
  Observable,
  of,
  Subject,
  switchMap,
  takeUntil,
  tap,
  throwError,
} from 'rxjs';
import { checkLink } from '@bank/core/links/check-link';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { DeviceFacts } from '@bank/device/device-facts';
import { Files, PhoneFile } from '@bank/device/files';
import { NativeHttp } from '@bank/device/native-http';
import { ShareSheet } from '@bank/device/share-sheet';
import { NO_APPLICATION, NOT_SAVED } from './file-messages';
import { downloadName } from './safe-names';
import { NoDownloadFolder, SharedStorage } from './saving/shared-storage';
import { StorageAccessService } from './saving/storage-access';

/**
 * Whether a phone would install the file in place of showing it: only updates are checked for whose
 * they are. What follows a "#" may not count as the name's end.
 */
const isPackage = ({ name }: PhoneFile): boolean => /\.apk\b/i.test(name);

/**
 * Moves files between the application's cache and the rest of the phone. A write or a save that
 * fails has told the client so by the time its stream fails.
 */
export abstract class PhoneFileService {
  /** The saved copy, when it was not to be opened. */
  readonly loadFile = new Subject<PhoneFile>();
  /** A save has stopped: it has failed, or waits for the phone's settings. */
  readonly saveFileError = new Subject<void>();
  /** The client is back from the settings with the permission, and the save goes on. */
  readonly saveFileResume = new Subject<void>();

  /** Whether a file that cannot be copied is written anew. */
  protected readonly savesAsNewFile: boolean = false;
  private readonly _files = inject(Files);
  private readonly _http = inject(NativeHttp);
  private readonly _sheet = inject(ShareSheet);
  private readonly _facts = inject(DeviceFacts);
  private readonly _modals = inject(ModalService);
  private readonly _storage = inject(SharedStorage);
  private readonly _access = inject(StorageAccessService);
  private readonly _inSession = untilSessionEnds();
  private readonly _unsubscriber = new Subject<void>();

  /** Fetches an address into the cache, at once, whether or not anybody listens. */
  download(address: string, name: string): Observable<PhoneFile> {
    const written = lastValueFrom(
      from(this._fetch(address)).pipe(
        this._inSession(),
        switchMap((content) => this._files.write(downloadName(name), content)),
      ),
      { defaultValue: null },
    );
    written.catch(() => undefined);
    return from(written).pipe(switchMap((file) => (file ? of(file) : EMPTY)));
  }

  /** Puts content into the cache under a name that is clean already. */
  write(name: string, content: Blob): Observable<PhoneFile> {
    return this._saving(defer(() => this._files.write(name, content)));
  }

  getCacheFile(name: string): Observable<PhoneFile> {
    return defer(() => this._files.find(name));
  }

  /** Makes a file last, with the permission where one is needed. Just ends when the client calls it off. */
  saveFile(file: PhoneFile): Observable<PhoneFile> {
    if (this._facts.platform !== 'android') return this.save(file);
    if (!this._storage.needsPermission) {
      return this._saving(defer(() => this._storage.copyToDownloads(file)));
    }
    const access$ = this._access.obtain({
      begins: () => this.saveFileError.next(),
      hasGranted: () => this.saveFileResume.next(),
    });
    return this._saving(
      access$.pipe(
        switchMap((isGranted) => (isGranted ? this._copy(file) : throwError(() => undefined))),
      ),
    );
  }

  /** The copy into the bank's own folder, without asking for the permission. */
  save(file: PhoneFile): Observable<PhoneFile> {
    return this._facts.platform === 'ios' ? of(file) : this._saving(defer(() => this._copy(file)));
  }

  /** Saves, then opens the copy or announces it on `loadFile`. Tells whether it was saved, and never fails. */
  saveAndOffer(file: PhoneFile, open = true): Promise<boolean> {
    return this._offer(this.saveFile(file), open);
  }

  /** The same for the file behind an address; the topmost modal closes before it is opened. */
  saveUrlFile(address: string, name: string, open = true): Promise<boolean> {
    const saved$ = this._saving(this.download(address, name)).pipe(
      switchMap((file) => this.saveFile(file)),
      tap(() => open && void this._modals.closeAll()),
    );
    return this._offer(saved$, open);
  }

  /** Fails with the phone's message when no application takes the file. */
  openFile(file: PhoneFile): Observable<void> {
    return defer(() => {
      if (isPackage(file)) throw new Error('Applications are no documents');
      return this._files.open(file);
    }).pipe(
      this._inSession(),
      catchError((error: Error) => throwError(() => error.message)),
    );
  }

  /** Opens a file, and tells the client when nothing can. */
  openOrTell(file: PhoneFile, unless$: Observable<unknown> = this._unsubscriber): void {
    this.openFile(file)
      .pipe(takeUntil(unless$))
      .subscribe({ error: () => this._modals.showError(NO_APPLICATION) });
  }

  /** Delivers when the sheet has closed: false when the client chose nothing. */
  shareFile(file: PhoneFile, subject = file.name): Observable<boolean> {
    return defer(() => this._sheet.share({ message: 'Поделиться файлом', subject, file }));
  }

  shareUrlFile(address: string, name: string): void {
    this.download(address, name)
      .pipe(switchMap((file) => this.shareFile(file)))
      .subscribe();
  }

  /** Files that are being opened say nothing any more. */
  unsubscribe(): void {
    this._unsubscriber.next();
  }

  /** Its errors name neither address nor file: they may reach the statistics. */
  private async _fetch(address: string): Promise<Blob> {
    const link = checkLink(address, document.baseURI);
    if (link?.kind !== 'web') throw new Error('No address of a file');
    const url = link.address;
    const { status, body } = await this._http.send(
      { url, method: 'GET', headers: {}, body: null, responseType: 'blob', withCredentials: true },
      new AbortController().signal,
    );
    if (status < 200 || status >= 300) throw new Error(`The download has failed: ${status}`);
    return body as Blob;
  }

  private _copy(file: PhoneFile): Promise<PhoneFile> {
    return this._storage.copyToOwnFolder(file, this.savesAsNewFile);
  }

  private _saving(step$: Observable<PhoneFile>): Observable<PhoneFile> {
    const tell = (error: unknown): void => {
      this.saveFileError.next();
      if (error instanceof NoDownloadFolder) void this._modals.closeAll();
      this._modals.showError(NOT_SAVED);
    };
    return step$.pipe(this._inSession(), tap({ error: tell }));
  }

  private _offer(saved$: Observable<PhoneFile>, open: boolean): Promise<boolean> {
    const offered$ = saved$.pipe(
      tap((saved) => (open ? this.openOrTell(saved) : this.loadFile.next(saved))),
      map(() => true),
      catchError(() => EMPTY),
    );
    return lastValueFrom(offered$, { defaultValue: false });
  }
}

/** For pictures. */
@Service()
export class DownloadFileService extends PhoneFileService {
  savePngFile(file: PhoneFile, open = true): Promise<boolean> {
    return this.saveAndOffer(file, open);
  }

  openUrlFile(address: string, name: string): void {
    this.download(address, name).subscribe((file) => this.openOrTell(file));
  }
}

/** For PDF files and the chat's attachments. */
@Service()
export class PdfDownloadFileService extends PhoneFileService {
  protected override readonly savesAsNewFile = true;

  savePdfFile(file: PhoneFile, open = true): Promise<boolean> {
    return this.saveAndOffer(file, open);
  }

  /** The download's stream: the file is opened for a listener only, and the opening outlasts the stream. */
  openUrlFile(address: string, name: string): Observable<PhoneFile> {
    return this.download(address, name).pipe(tap((file) => this.openOrTell(file, EMPTY)));
  }
}
