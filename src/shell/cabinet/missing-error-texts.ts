import { inject } from '@angular/core';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { HttpErrorHandlerService } from '@bank/core/requests/http-error-handler.service';
import { RequestService } from '@bank/core/requests/request.service';

/**
 * Asks for the bank's texts for error codes where the cabinet has none: they failed to come beside
 * the sign-in, which tells nobody of that, or a reload of the page has lost them. Without them, all
 * refusals of the session would read as an outage.
 */
export function start(): void {
  const texts = inject(ErrorDictionaryService);
  const { SessionId } = inject(RequestService);
  if (!inject(HttpErrorHandlerService).errorDictionary.size) texts.initialize(SessionId);
}
