import { catchError, defer, Observable } from 'rxjs';
import { toBase64 } from '@bank/device/to-base64';
import { HttpError } from '../requests/http-error';

/** The Base64 text of a file's bytes, once. It fails for a file that was changed or deleted since it was chosen. */
export function fileToBase64(file: File): Observable<string> {
  return defer(() => toBase64(file)).pipe(
    catchError(() => {
      throw HttpError.create(
        `Не удалось прочитать файл «${file.name}». Удалите его и приложите еще раз`,
      );
    }),
  );
}
