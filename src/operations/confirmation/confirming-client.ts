import { InjectionToken } from '@angular/core';
import { Observable, of } from 'rxjs';

/** What confirmations need to know of the client. */
export interface ConfirmingClient {
  /** The phone that codes go to, once the client's data have been read. */
  phoneNo(): string | null | undefined;
  /** The code word kept on this phone. */
  codeWord(): Observable<string | null | undefined>;
  /** The bank has called its letter wrong: the word was changed elsewhere. */
  forgetCodeWord(): void;
}

/** Provided by the area that signs clients in. */
export const CONFIRMING_CLIENT = new InjectionToken<ConfirmingClient>('CONFIRMING_CLIENT', {
  factory: () => ({
    phoneNo: () => undefined,
    codeWord: () => of(undefined),
    forgetCodeWord: () => undefined,
  }),
});
