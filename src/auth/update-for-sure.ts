import { map, Observable, switchMap } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { UserCredentials } from './model/user-credentials-model';
import { UserStorage } from './user-storage';

/** The secure store reports a refused write as done: this one reads back, and fails when it differs. */
export function updateForSure(storage: UserStorage, fields: UserCredentials): Observable<void> {
  return storage.update(fields).pipe(
    switchMap(() => storage.get()),
    map((record) => {
      const names = Object.keys(fields) as (keyof UserCredentials)[];
      if (names.some((name) => record?.[name] !== fields[name])) {
        throw HttpError.create('Не удалось сохранить код доступа на телефоне');
      }
    }),
  );
}
