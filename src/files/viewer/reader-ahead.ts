import { inject } from '@angular/core';
import { isMissingCode, MissingCode } from '@bank/core/errors/missing-code.service';
import { readerThread } from './reader-thread';

/**
 * Fetches the reader for a form that ends with a document to sign: without it, nothing but a new page
 * would help, and that would be empty. Made in an injection context.
 */
export function readerAhead(): void {
  const missingCode = inject(MissingCode);
  const fetch = async (): Promise<void> => {
    readerThread();
    await import('./pdf-reader');
  };
  fetch().catch((error: unknown) => isMissingCode(error) && missingCode.tell());
}
