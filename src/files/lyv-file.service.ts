import { inject, Service } from '@angular/core';
import { map, Observable, Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { RequestService } from '@bank/core/requests/request.service';
import { showInWindow } from './browser-documents';
import { base64toBlob } from './file-content';
import { NOT_OPENED } from './file-messages';

export interface AbsFile {
  /** The file's kind, as the core system names it. */
  fileType: string;
  fileName: string;
  base64: string;
}

/** Where an uploaded file belongs: a service of the bank, its action and the kind of document. */
export interface UploadTarget {
  module?: string;
  action?: string;
  fileType?: string;
}

export interface PassportPage {
  filename: string;
  base64: string;
  /** From `createScanId`. */
  scanId: string;
  /** The page's index, from "0". */
  scanCount: string;
}

interface FileReply {
  success?: boolean | string;
  /** The reason of a refusal. */
  responseText?: string;
  fileType?: string;
  filename?: string;
  base64?: string;
  fileUuid?: string;
  scanId?: string;
}

/**
 * Files kept by the bank's core system. Its refusals fail a stream with their plain text, failures
 * of the request with an `HttpError`.
 */
@Service()
export class LyvFileService {
  /** True when a print starts, false when the browser has the document. */
  readonly onPrint = new Subject<boolean>();

  private readonly _bank = inject(BankCalls);
  private readonly _requests = inject(RequestService);
  private readonly _modals = inject(ModalService);

  getFileFromAbs(fileUuid: string): Observable<AbsFile> {
    const clientId = this._bank.CustomerId;
    return this._read(ApiAction.DownloadFile, { fileUuid, clientId }).pipe(
      map((reply) => {
        if (reply?.success !== 'true' || !reply.base64) throw refusal(reply);
        const { fileType = '', filename = '', base64 } = reply;
        return { fileType, fileName: filename, base64 };
      }),
    );
  }

  /** Delivers the new file's identifier. Without a target the file is attached to a loan application. */
  uploadFileToAbs(
    filename: string,
    base64: string,
    isSessionAccess = false,
    target?: UploadTarget | null,
  ): Observable<string> {
    return this._order(ApiAction.UploadFile, {
      source: 'twib6',
      module: target?.module ?? 'CB_GETCREDITCASELIST',
      action: target?.action ?? 'GET_CREDITCASE_ANKETA',
      fileType: target?.fileType ?? 'CREDITCASE_ANKETA',
      clientId: this._bank.CustomerId,
      filename,
      base64,
      isSessionAccess,
    }).pipe(map((reply) => granted(reply, 'fileUuid')));
  }

  /** Opens a session for the pages of one passport. */
  createScanId(): Observable<string> {
    return this._read(ApiAction.CreateScanId, { clientId: this._bank.CustomerId }).pipe(
      map((reply) => granted(reply, 'scanId')),
    );
  }

  uploadPassport(files: readonly PassportPage[]): Observable<boolean | string> {
    return this._order(ApiAction.UploadAllPassport, {
      clientId: this._bank.CustomerId,
      sessionId: this._requests.SessionId,
      files,
    }).pipe(map((reply) => granted(reply, 'success')));
  }

  /** In a browser only. */
  openBase64InNewTab(name: string, base64: string): void {
    void this._show(name, base64, false);
  }

  printBase64InNewTab(name: string, base64: string): void {
    this.onPrint.next(true);
    void this._show(name, base64, true).then(() => this.onPrint.next(false));
  }

  private async _show(name: string, base64: string, print: boolean): Promise<void> {
    try {
      await showInWindow(base64toBlob(base64), name, { print });
    } catch {
      this._modals.showError(NOT_OPENED);
    }
  }

  private _read(action: ApiAction, data: Fields): Observable<FileReply | undefined> {
    return this._bank.action(ApiModule.FileService, action, data, { isDocument: true });
  }

  /** Whatever the reply says, yes or no, is left to `granted`; one that says nothing names no outcome. */
  private _order(action: ApiAction, data: Fields): Observable<FileReply> {
    return this._bank.orderAction<FileReply>(ApiModule.FileService, action, data, {
      test: ({ success, responseText }) =>
        success === undefined && !responseText ? 'unknown' : 'done',
    });
  }
}

/** What was asked for, of a reply that says yes and has it. */
function granted<Name extends keyof FileReply>(
  reply: FileReply | undefined,
  name: Name,
): NonNullable<FileReply[Name]> {
  const value = reply?.[name];
  if (!value || !reply.success || /^\s*false\s*$/i.test(String(reply.success)))
    throw refusal(reply);
  return value;
}

function refusal(reply: FileReply | undefined): string {
  return reply?.responseText || NoAnswerText;
}
