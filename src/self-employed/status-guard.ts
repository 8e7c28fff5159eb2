import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, defaultIfEmpty, defer, map, Observable, of, Subject, switchMap } from 'rxjs';
import { take, takeUntil } from 'rxjs';
import { SignedInService } from '@bank/auth/signed-in.service';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { SelfEmployedBankStatus, SelfEmployedFnsStatus } from './model/records';
import { SelfEmployedUserBankStatusModel } from './model/user-bank-status-model';
import { Section } from './section-navigation';
import { SelfEmployedService } from './self-employed.service';

const OTHER = '/cabinet/other';

/** Lets registered clients into the section's cabinet, and leads everybody else to the page that fits them. */
@Service()
export class SelfEmployedStatusGuard {
  private readonly _service = inject(SelfEmployedService);
  private readonly _user = inject(UserService);
  private readonly _signedIn = inject(SignedInService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _newer = new Subject<void>();

  /** Gives one answer. A check that a newer one has overtaken refuses, and leads nowhere. */
  canActivate(): Observable<boolean> {
    return defer(() => {
      this._newer.next();
      return this._service.getuserbankStatus().pipe(
        switchMap((status) => this._keepInn(status)),
        map(pageFor),
        catchError((error: unknown) => {
          this._modals.showError(error);
          return of(OTHER);
        }),
        take(1),
        defaultIfEmpty(undefined),
        map((found) => {
          // No answer: a dialog of the system has taken it over, or the session has ended.
          const page = found ?? (this._signedIn.isSignedIn ? OTHER : undefined);
          if (page) void this._router.navigateByUrl(page);
          return page === '';
        }),
        takeUntil(this._newer),
        defaultIfEmpty(false),
      );
    });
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
