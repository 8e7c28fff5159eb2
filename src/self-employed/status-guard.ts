import { inject, Service } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { catchError, defaultIfEmpty, defer, filter, map, Observable, of, shareReplay } from 'rxjs';
import { Subject, switchMap, take, takeUntil } from 'rxjs';
import { SignedInService } from '@bank/auth/signed-in.service';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { admitSoon } from '@bank/core/navigation/admit-soon';
import { SelfEmployedBankStatus, SelfEmployedFnsStatus } from './model/records';
import { SelfEmployedUserBankStatusModel } from './model/user-bank-status-model';
import { Section, SectionMain } from './section-navigation';
import { SelfEmployedService } from './self-employed.service';

const OTHER = '/cabinet/other';

/** Lets registered clients into the section's cabinet, and leads everybody else to the page that fits them. */
@Service()
export class SelfEmployedStatusGuard {
  /** Emits once the client counts as registered: a page may be open before. */
  admitted$: Observable<unknown> = of(true);

  private readonly _service = inject(SelfEmployedService);
  private readonly _user = inject(UserService);
  private readonly _signedIn = inject(SignedInService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _admitSoon = admitSoon(SectionMain);
  private readonly _newer = new Subject<void>();

  /** Gives one answer. A check that a newer one has overtaken refuses, and leads nowhere. */
  canActivate(): Observable<GuardResult> {
    return defer(() => {
      this._newer.next();
      const verdict$ = this._judge().pipe(
        takeUntil(this._newer),
        defaultIfEmpty(false),
        shareReplay(1),
      );
      this.admitted$ = verdict$.pipe(filter((verdict) => verdict === true));
      return this._admitSoon(verdict$);
    });
  }

  private _judge(): Observable<GuardResult> {
    return this._service.getuserbankStatus().pipe(
      switchMap((status) => this._keepInn(status)),
      map(pageFor),
      catchError((error: unknown) => {
        if (this._isAwaited()) this._modals.showError(error);
        return of(OTHER);
      }),
      take(1),
      defaultIfEmpty(undefined),
      map((found) => {
        // No answer: a dialog of the system has taken it over, or the session has ended.
        const page = found ?? (this._signedIn.isSignedIn ? OTHER : undefined);
        return page ? this._router.parseUrl(page) : page === '';
      }),
    );
  }

  /** Whether the client is in the section's cabinet, or on the way there. */
  private _isAwaited(): boolean {
    const next = this._router.currentNavigation()?.extractedUrl ?? this._router.url;
    return String(next).startsWith(SectionMain);
  }

  /** The pages of the cabinet read it as soon as they open. */
  private _keepInn(
    status: SelfEmployedUserBankStatusModel | null,
  ): Observable<SelfEmployedUserBankStatusModel | null> {
    if (!status) return of(null);
    return this._user.setUserCredentials({ SelfEmployedInn: status.inn }).pipe(map(() => status));
  }
}

/** An empty address lets the client in. */
function pageFor(status: SelfEmployedUserBankStatusModel | null): string {
  const { statusBank, statusFns } = status ?? {};
  if (
    statusBank === SelfEmployedBankStatus.success &&
    statusFns === SelfEmployedFnsStatus.success
  ) {
    return '';
  }
  const isWaiting =
    statusBank === SelfEmployedBankStatus.new && statusFns === SelfEmployedFnsStatus.progress;
  return `${Section}/${isWaiting ? 'info' : 'enter'}`;
}
