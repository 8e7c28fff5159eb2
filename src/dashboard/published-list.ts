import { inject, signal } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  defer,
  filter,
  map,
  Observable,
  of,
  retry,
  Subject,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { Environment } from '@bank/core/settings/environment';
import { PublishedLinkRecord, shownEntries } from './model/published-link';

/** A list that cannot be read is asked for again after 1, 2, 4 seconds and so on, this many times. */
const RETRIES = 6;

/** A list that the bank edits on its server, as far as this version shows it. Made in an injection context. */
export class PublishedList<Model> {
  private readonly _requests = inject(AnonymousRequestService);
  private readonly _untilSessionEnds = untilSessionEnds();
  private readonly _held = new BehaviorSubject<Model[] | null>(null);
  private readonly _asked = new Subject<void>();

  /** A place is kept for it, until it has come or failed. */
  readonly isAwaited = signal(true);
  /** The list that is held, or else the next one that is loaded; then it ends. */
  readonly first$: Observable<Model[]> = this._held.pipe(
    filter((list) => list !== null),
    take(1),
  );

  constructor(
    private readonly _resource: string,
    private readonly _key: string,
    private readonly _model: new (record: PublishedLinkRecord) => Model,
  ) {}

  /** Never fails: a list that cannot be read leaves what was held. */
  load(): Observable<void> {
    const url = `${EndpointConfig.BasePathWithoutJson}resources/${this._resource}`;
    return defer(() => {
      this._asked.next();
      return this._requests.getLocked<Record<string, PublishedLinkRecord[]>>(url, {
        isOptional: true,
      });
    }).pipe(
      map(({ Data }) => {
        const entries = shownEntries(Data[this._key], Environment.appVersion);
        this._held.next(entries.map((entry) => new this._model(entry)));
        this.isAwaited.set(false);
      }),
      retry({
        count: RETRIES,
        delay: (_, attempt) => {
          this.isAwaited.set(false);
          // Every showing asks anew, and only the latest one goes on.
          return timer(500 * 2 ** attempt).pipe(takeUntil(this._asked));
        },
      }),
      catchError(() => of(undefined)),
      this._untilSessionEnds(),
    );
  }

  erase(): void {
    this._held.next(null);
    this.isAwaited.set(true);
  }
}
