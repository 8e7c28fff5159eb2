import { Observable } from 'rxjs';

/** The Base64 text of a file's bytes, once. */
export function fileToBase64(file: Blob): Observable<string> {
  return new Observable((subscriber) => {
    const reader = new FileReader();
    reader.onload = () => {
      subscriber.next(String(reader.result).replace(/^[^,]*,?/, ''));
      subscriber.complete();
    };
    reader.onerror = () => subscriber.error(reader.error);
    reader.readAsDataURL(file);
    return () => reader.abort();
  });
}
