import { inject, Service } from '@angular/core';
import { EMPTY, finalize, map, Observable } from 'rxjs';
import { PinCodeEntryModel } from './model/pin-code-entry-model';
import { updateForSure } from './update-for-sure';
import { UserStorage } from './user-storage';

/** Sets the PIN. It stays on the phone: the bank never hears of it. */
@Service()
export class CreatePinManagerService {
  private readonly _storage = inject(UserStorage);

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
}
