import { inject, Service } from '@angular/core';
import { catchError, EMPTY, exhaustMap, filter, finalize, map, merge } from 'rxjs';
import { Observable, switchMap, take } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { PinCodeEntryModel } from './model/pin-code-entry-model';
import { updateForSure } from './update-for-sure';
import { UserService } from './user.service';
import { UserStorage } from './user-storage';
import { CodewordModalComponent } from './widgets/codeword-modal/codeword-modal';

/** Sets the PIN. It stays on the phone: the bank never hears of it. */
@Service()
export class CreatePinManagerService {
  private readonly _storage = inject(UserStorage);
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);

  initialize(): Observable<PinCodeEntryModel> {
    return this._storage.get().pipe(map((record) => new PinCodeEntryModel(record?.Pin ?? '')));
  }

  /** Ends without a value while the model is being saved already. */
  submit(model: PinCodeEntryModel): Observable<void> {
    if (model.Loading) return EMPTY;
    model.Loading = true;
    const Pin = model.Pin.getValue();
    return updateForSure(this._storage, { Pin, PinLength: Pin.length }).pipe(
      finalize(() => (model.Loading = false)),
    );
  }

  /**
   * Where the bank asks for a letter of the code word at each sign-in: has the client give the whole
   * word once, so that the phone answers from now on. Ends when that is settled, either way.
   */
  keepCodeWord(): Observable<unknown> {
    return this._storage.get().pipe(
      filter((record) => !!record?.IsCodeWordAuth && !record.CodeWord),
      switchMap(() => this._askCodeWord()),
      // Without it a letter is asked for, as before.
      catchError(() => EMPTY),
    );
  }

  private _askCodeWord(): Observable<unknown> {
    const modal = openModal(this._modals, CodewordModalComponent, undefined, AsSheet);
    if (!modal) return EMPTY;
    const { submit, cancel, codewordForm } = modal.content;
    const kept$ = submit.pipe(
      filter(() => codewordForm.Valid),
      exhaustMap(() =>
        this._user.getClientCodeWord(codewordForm.toModel()).pipe(
          catchError((error: unknown) => {
            this._modals.showError(error);
            return EMPTY;
          }),
        ),
      ),
    );
    return merge(kept$, cancel, modal.end$).pipe(take(1), finalize(modal.close));
  }
}
