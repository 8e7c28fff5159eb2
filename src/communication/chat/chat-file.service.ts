/*
 * Uploads the client's file as a form with the visitor's token, and opens a file of the chat by
 * its address. Opening checks the address first and then splits by platform: a phone hands the
 * address to a download service, while a browser fetches the content and shares or saves it.
 * Nothing is sent until the caller subscribes.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { catchError, defer, map, Observable, switchMap, throwError } from 'rxjs';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { HttpError } from '@bank/core/requests/http-error';
import { DeviceFacts } from '@bank/device/device-facts';
import { downloadInBrowser } from '@bank/files/browser-documents';
import { protectedAddress } from './chat-api.service';

export interface UploadedFile {
  name: string;
  url: string;
}

const fileFailure = () => HttpError.create('Ошибка при загрузке файла');

/** Takes the client's files to the chat service, and opens those of the chat. */
@Service()
export class ChatFileService {
  /** Past the request layer: an upload has no session and no retry dialog. On a phone it is the native client. */
  private readonly _http = inject(HttpClient);
  private readonly _requests = inject(AnonymousRequestService);
  private readonly _injector = inject(Injector);
  private readonly _isPhone = inject(DeviceFacts).isPhone;

  uploadFile(file: File, uploadEndpoint: string, visitorToken: string): Observable<UploadedFile> {
    const form = new FormData();
    form.append('fileUpload', file, file.name);
    const headers = { Authorization: `Bearer ${visitorToken}` };
    return this._http
      .post<UploadedFile>(uploadEndpoint, form, { headers, observe: 'response' })
      .pipe(
        map(({ status, body }) => {
          // A reply without an address is a failure whatever its status. On a phone the status
          // must also be exactly 200, so a 201 fails there.
          if (!body?.url || (this._isPhone && status !== 200)) throw fileFailure();
          return body;
        }),
      );
  }

  openFile(name: string, url: string): Observable<unknown> {
    // Inside `defer` a refused address becomes an error of the observable and is not thrown at the
    // caller.
    return defer(() => {
      protectedAddress(url);
      return this._isPhone ? this._openOnPhone(name, url) : this._openInBrowser(name, url);
    });
  }

  private _openOnPhone(name: string, url: string): Observable<unknown> {
    // The download code is loaded only when a phone opens a file, so its service cannot be a field
    // like the others and is taken from the injector afterwards.
    return defer(() => import('@bank/files/download-file.service')).pipe(
      switchMap((file) =>
        this._injector
          .get(file.PdfDownloadFileService)
          .openUrlFile(url, name)
          // The phone's own failure would be told to nobody.
          .pipe(catchError(() => throwError(fileFailure))),
      ),
    );
  }

  private _openInBrowser(name: string, url: string): Observable<unknown> {
    return this._requests
      .get<Blob | null>(url, { responseType: 'blob', outlivesSession: false })
      .pipe(
        map(({ Data }) => {
          // No content and a blob of zero bytes both count as a failure.
          if (!Data?.size) throw fileFailure();
          shareOrSave(Data, name);
        }),
      );
  }
}

function shareOrSave(content: Blob, name: string): void {
  const shared = {
    files: [new File([content], name, { type: content.type })],
    title: '',
    text: '',
  };
  // Where the browser has no `canShare`, or cannot share this file, the file is saved instead.
  if (!navigator.canShare?.(shared)) return downloadInBrowser(content, name);
  navigator.share(shared).catch((error: Error) => {
    // Sharing needs a recent tap, which may have lapsed during the download; the file is then
    // saved. Other rejections, such as the AbortError of a client who closes the share sheet, save
    // nothing.
    if (error.name === 'NotAllowedError') downloadInBrowser(content, name);
  });
}
