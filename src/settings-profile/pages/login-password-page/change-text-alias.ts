/*
 * Shows the client's login in a form and changes it through a guarded order. Each reading goes
 * through _getUserInformation, which also fills the form, so the field and userModel speak of the
 * same answer. After a success the login is read again as a part of the order. If the outcome is
 * unknown, _findOut gives userModel another source, a reading that compares the bank's login with
 * the former one and calls followUserAlias when they differ.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { map, Observable, of, switchMap, tap } from 'rxjs';
import { UserAliasFormModel } from '@bank/auth/model/user-alias-form-model';
import { UserInfoModel } from '@bank/auth/model/user-info-model';
import { UserService } from '@bank/auth/user.service';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { orElse } from '@bank/core/reactive/or-else';
import { HttpError } from '@bank/core/requests/http-error';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';

/** Changes the login. The sign-in stored on a phone follows by itself. */
@Component({
  selector: 'change-text-alias',
  imports: [LoadComponent, TextControl, UiButtonComponent],
  template: `
    <tv-load
      class="settings-page__body"
      shape="fields"
      failed="Не удалось загрузить логин"
      [count]="1"
      [of]="userModel"
    >
      <text-control
        size="l"
        hideKeyBoardOnEnter
        [model]="model.getControl('TextAlias')"
        [form]="model.Form"
        [options]="options"
        [readonly]="guard.isBusy()"
      />
      <div class="settings-page__footer">
        <tv-ui-button [enabled]="canSave" (onClick)="setAlias()">Сохранить</tv-ui-button>
      </div>
    </tv-load>
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class ChangeTextAliasComponent {
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  protected readonly guard = inject(OrderGuards).of('login');
  protected readonly model = new UserAliasFormModel();
  protected readonly options = { autocapitalize: 'off', hintPosition: 'bottom' } as const;
  /** The login before the change whose outcome is unknown. */
  private _former?: string;
  /**
   * Tells from the login itself whether the change went through. With "alpha" as the former login,
   * an answer of "alpha" passes straight on, while "beta" is first given to followUserAlias and
   * delivered after it. An empty login is not followed.
   */
  private readonly _held = fetchOnce(() =>
    this._getUserInformation(true).pipe(
      switchMap((info) =>
        info.TextAlias && info.TextAlias !== this._former
          ? this._user.followUserAlias(info.TextAlias).pipe(map(() => info))
          : of(info),
      ),
    ),
  );
  /**
   * Not readonly, because _findOut puts the held reading in its place.
   */
  private _read$ = this.guard.idle$.pipe(switchMap(() => this._getUserInformation(false)));
  /**
   * The arrow function looks the field up at each load. A stream captured once would keep
   * userModel on its first source after _findOut has replaced it.
   */
  protected readonly userModel = new Load(() => this._read$);

  constructor() {
    this.userModel.load();
  }

  protected get canSave(): boolean {
    // The comparison uses the trimmed text: with "alpha" stored, " alpha " counts as unchanged and
    // cannot be saved. A field of blanks alone gives an empty string and is stopped by the first
    // condition of the result.
    const textAliasIsChanged = this._typed !== this.userModel.value()?.TextAlias;
    return !!this._typed && textAliasIsChanged && !this.guard.isBusy();
  }

  /** The sign-in drops blanks around a login: one saved with them could never be typed. */
  private get _typed(): string {
    return this.model.getFormValue<string>('TextAlias')?.trim() ?? '';
  }

  protected setAlias(): void {
    if (!this.canSave) return;
    // Taken before the order, because a later reading may replace the value in userModel, and
    // _findOut needs the login from before the change.
    const former = this.userModel.value()?.TextAlias;
    const unknownAdvice = 'Проверьте в настройках, какой логин действует.';
    // The new reading is chained into the order, so the success message waits until userModel has
    // the new login or that reading has failed.
    const order = () =>
      this._user.setUserAlias(this._typed).pipe(switchMap(() => this._readAnew()));
    this.guard.send(order, { movesMoney: false, unknownAdvice }).subscribe({
      next: () => this._modals.showSuccess('Новый логин (текстовый псевдоним) успешно сохранен'),
      error: (error: HttpError) => {
        this._modals.showError(error);
        if (error.OutcomeUnknown) this._findOut(former);
      },
    });
  }

  /** The field shows, and the stored sign-in takes, the login under which the bank now knows the client. */
  private _findOut(former: string | undefined): void {
    // The order of steps matters. The known user info is dropped before the bank is asked, _former
    // must be in place before the held reading compares against it, and forget() comes before
    // read() so that a result of an earlier doubtful change is not taken for this one.
    this._user.resetUserInfo();
    this._former = former;
    this._held.forget();
    // Until the bank has answered, "Повторить" asks it too; and it is heard though the page has gone.
    this._read$ = this._held.read();
    this._read$.subscribe({ error: () => log('The login could not be read') });
    this.userModel.loadAnew();
  }

  /** Delivers once, also when the bank does not answer. */
  private _readAnew(): Observable<unknown> {
    // By now the bank has accepted the new login, so a failed reading must not turn the order into
    // an error: orElse(null) gives a value instead, and userModel keeps what it had.
    this._user.resetUserInfo();
    return this._getUserInformation(true).pipe(
      tap((info) => this.userModel.set(info)),
      orElse(null),
    );
  }

  /**
   * Each delivery fills the form again and so replaces what stands in the field. The tap comes
   * after the mapping, so the form receives the same UserInfoModel that the caller gets.
   */
  private _getUserInformation(force: boolean): Observable<UserInfoModel> {
    return this._user.getUserInfo(force).pipe(
      map((info) => new UserInfoModel(info)),
      tap((info) => this.model.initModel(info)),
    );
  }
}
