import { inject, Service } from '@angular/core';
import { filter, map, Observable, of, Subject, switchMap, take, timeout } from 'rxjs';
import { log } from '../diagnostics/log';
import { ApiAction, ApiModule } from '../requests/api-names';
import { BankCalls } from '../requests/bank-calls';
import { HttpError } from '../requests/http-error';
import { ErrorDictionaryEntry } from '../requests/http-error-handler.service';
import { HttpErrorHandlerService } from '../requests/http-error-handler.service';

interface Dictionaries {
  globalDictionaries: [[{ responseCodesList: [{ ResponseCode: ErrorDictionaryEntry[] }] }]];
}

/** How long a refusal waits for its text. */
const PATIENCE = 5000;

/** Fetches the bank's texts for error codes, which replace those of failed requests. */
@Service()
export class ErrorDictionaryService {
  /** Whether a first attempt has ended, with or without texts. */
  initialized = false;
  /** How many attempts are under way. */
  running = 0;
  private readonly _attemptEnded = new Subject<void>();
  /** Announces the end of every attempt, so that no screen waits for ever. */
  readonly dictionaryInited$ = this._attemptEnded.asObservable();

  private readonly _bank = inject(BankCalls);
  private readonly _errorHandler = inject(HttpErrorHandlerService);

  /** Fetches the texts in the given session, or in one opened for this and kept by nobody. */
  initialize(sessionId?: string): void {
    this.running++;
    (sessionId ? of(sessionId) : this._openSession())
      .pipe(switchMap((session) => this._fetch(session)))
      .subscribe({
        next: (dictionary) => (this._errorHandler.errorDictionary = dictionary),
        error: () => {
          log('The texts for error codes could not be read');
          this._endAttempt();
        },
        complete: () => this._endAttempt(),
      });
  }

  /** Fails with this error. One that has overtaken the texts waits for them, so that it says why the bank refuses. */
  explained(error: HttpError): Observable<never> {
    const texts$ =
      error.ShowToast && this.running
        ? this.dictionaryInited$.pipe(
            filter(() => !this.running),
            take(1),
            timeout({ first: PATIENCE, with: () => of(undefined) }),
          )
        : of(undefined);
    return texts$.pipe(
      map(() => {
        if (error.ShowToast) this._errorHandler.explain(error);
        throw error;
      }),
    );
  }

  private _openSession(): Observable<string> {
    return this._bank
      .action<{ sessionId: string }>(ApiModule.User, ApiAction.CreateSession, undefined, {
        envelope: { sessionId: undefined },
        outlivesSession: true,
      })
      .pipe(map(({ sessionId }) => sessionId));
  }

  private _fetch(sessionId: string): Observable<Map<string, ErrorDictionaryEntry>> {
    return this._bank
      .resources<Dictionaries>(
        ApiModule.ResourceLoader,
        {
          sessionId,
          globalDictionaries: ['responseCodesList'],
        },
        // A late failure must not take the place of the sign-in's code dialog.
        { outlivesSession: true, isOptional: true },
      )
      .pipe(
        map(
          ({
            globalDictionaries: [
              [
                {
                  responseCodesList: [{ ResponseCode }],
                },
              ],
            ],
          }) => new Map(ResponseCode.map((entry) => [String(entry['@Code']), entry])),
        ),
      );
  }

  private _endAttempt(): void {
    this.initialized = true;
    this.running--;
    this._attemptEnded.next();
  }
}
