import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, of, take } from 'rxjs';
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
  const errors = inject(HttpErrorHandlerService);
  const requests = inject(RequestService);
  // Those of a slow sign-in may still come.
  (texts.running ? texts.dictionaryInited$ : of(undefined))
    .pipe(
      take(1),
      filter(() => !errors.errorDictionary.size),
      takeUntilDestroyed(),
    )
    .subscribe(() => texts.initialize(requests.SessionId));
}
