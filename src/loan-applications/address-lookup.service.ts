import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  concat,
  defer,
  finalize,
  map,
  Observable,
  of,
  switchMap,
  tap,
  timeout,
} from 'rxjs';
import { DadataService } from '@bank/core/lookups/dadata.service';
import { CreditPrefill } from '@bank/loans/model/credit-anketa';
import { CreditAnketaFieldName as Name } from './model/credit-anketa-vocabulary';
import {
  AddressField,
  addressOf,
  AddressSuggestion,
  CreditCreateAddressesStepModel,
} from './model/credit-create-addresses-step-model';

/** After so many ms the client writes without suggestions. */
const PATIENCE = 10_000;

/** Finds the addresses of one application, those that the bank has and those that the client types. */
@Service({ autoProvided: false })
export class AddressLookupService {
  private readonly _dadata = inject(DadataService);
  private readonly _destroyed = inject(DestroyRef);
  private _step?: CreditCreateAddressesStepModel;

  /** Fills the step when it is first shown. */
  start(step: CreditCreateAddressesStepModel, known: CreditPrefill): void {
    if (this._step) return;
    this._step = step;
    this._followTyping(step, Name.REGADDRESS);
    this._followTyping(step, Name.LIVEADDRESS);
    const [registration, living] = [addressOf(known, 'REG'), addressOf(known, 'LIVE')];
    const isSame = !living || living === registration;
    step.loading = true;
    concat(
      this._find(registration).pipe(
        tap((found) => step.startWith(Name.REGADDRESS, registration, found)),
      ),
      isSame
        ? defer(() => of(step.matchAddresses()))
        : this._find(living).pipe(tap((found) => step.startWith(Name.LIVEADDRESS, living, found))),
    )
      .pipe(
        finalize(() => (step.loading = false)),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe();
  }

  private _followTyping(step: CreditCreateAddressesStepModel, field: AddressField): void {
    step
      .addressControl(field)
      ?.onChageQuery.pipe(
        switchMap((query) => this._find(query ?? '')),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe((found) => step.offer(field, found));
  }

  /** A lookup that fails has found nothing; the next one is made all the same. */
  private _find(text: string): Observable<readonly AddressSuggestion[]> {
    if (!text.trim()) return of([]);
    return this._dadata.getData(text).pipe(
      timeout(PATIENCE),
      map(({ suggestions }) => suggestions ?? []),
      catchError(() => of([])),
    );
  }
}
