import { inject, Service } from '@angular/core';
import { defer, ignoreElements, merge, Observable, of, switchMap, take, tap } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { AppLife } from '@bank/device/app-life';
import { StoragePermission } from '@bank/device/storage-permission';
import { SystemSettings } from '@bank/device/system-settings';

/** Told when a save has to wait for a visit to the phone's settings, and when it goes on after it. */
export interface SettingsVisit {
  begins(): void;
  hasGranted(): void;
}

/** Gets the client's leave to write into the shared storage. */
@Service()
export class StorageAccessService {
  private readonly _permission = inject(StoragePermission);
  private readonly _settings = inject(SystemSettings);
  private readonly _life = inject(AppLife);
  private readonly _modals = inject(ModalService);

  /** Delivers whether it is granted; just ends when the client closes the offer of the settings. */
  obtain(visit: SettingsVisit): Observable<boolean> {
    return defer(() => this._permission.status()).pipe(
      switchMap((status) => {
        if (status === 'granted') return of(true);
        if (status === 'ask') return this._permission.request();
        visit.begins();
        return this._offerSettings().pipe(
          switchMap(() => this._visitSettings()),
          switchMap(async () => (await this._permission.status()) === 'granted'),
          tap((isGranted) => isGranted && visit.hasGranted()),
        );
      }),
    );
  }

  private _offerSettings(): Observable<void> {
    return new Observable((answer) => {
      const toSettings = new ButtonModel('Перейти к настройкам');
      toSettings.onClick = () => answer.next();
      const dialog = this._modals.showConfirm(
        'Разрешите доступ',
        toSettings,
        null,
        'Для сохранения документа разрешите доступ к хранилищу',
        false,
        'modal__permission-request',
      );
      if (dialog) dialog.onDestroy(() => answer.complete());
      else answer.complete();
    });
  }

  /** Delivers at the client's first return. */
  private _visitSettings(): Observable<void> {
    const opening$ = defer(() => this._settings.open('application_details'));
    return merge(this._life.resume$, opening$.pipe(ignoreElements())).pipe(take(1));
  }
}
