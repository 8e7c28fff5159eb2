import { defer, Observable } from 'rxjs';
import { toBase64 } from '@bank/device/to-base64';

/** The Base64 text of a file's bytes, once. */
export function fileToBase64(file: Blob): Observable<string> {
  return defer(() => toBase64(file));
}
