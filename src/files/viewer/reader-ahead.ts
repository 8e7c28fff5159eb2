import { inject } from '@angular/core';
import { isMissingCode, MissingCode } from '@bank/core/errors/missing-code.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { readerThread } from './reader-thread';

/**
 * Fetches the reader for a form that ends with a document to sign: without it, nothing but a new page
 * would help, and that would be empty. So the client is led back before she has filled anything in,
 * and the next try opens the form on such a page. Made in an injection context.
 */
export function readerAhead(): void {
  const missingCode = inject(MissingCode);
  const back = inject(GoBackEventService);
  const isOnDisplay = onDisplay();
  const fetch = async (): Promise<void> => {
    readerThread();
    await import('./pdf-reader');
  };
  fetch().catch((error: unknown) => {
    if (isMissingCode(error) && missingCode.tell() && isOnDisplay()) back.leave();
  });
}
