import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, of, take } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { HttpErrorHandlerService } from '@bank/core/requests/http-error-handler.service';
import { RequestService } from '@bank/core/requests/request.service';

/** Asks for what the sign-in usually brings, and a reload of the page has lost. */
export function start(): void {
  readErrorTexts();
  // The code dialog names the phone that its code went to.
  const user = inject(UserService);
  if (!user.getClientBaseInfoState()?.phoneno) user.fetchClientBaseInfoState();
}

/**
 * The bank's texts for error codes, which may also have failed to come beside the sign-in, and that
 * tells nobody. Without them, all refusals of the session would read as an outage.
 */
function readErrorTexts(): void {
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
