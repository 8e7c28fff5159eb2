/*
 * Renders a switch for push messages and keeps it in step with the device permission and the
 * stored setting. Loading reads both and sets the form; a toggle by the client runs a request
 * through `_change`, which finally writes the real outcome back to the switch. The busy state is
 * shared with a service, so a load can wait for a change still running. When the app resumes, the
 * switch-on is tried again if the client was sent to the system settings, otherwise the state is
 * read anew.
 */
import { Component, DestroyRef, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, filter, finalize, forkJoin, map, Observable, of } from 'rxjs';
import { switchMap, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { HttpError } from '@bank/core/requests/http-error';
import { AppLife } from '@bank/device/app-life';
import { SystemSettings } from '@bank/device/system-settings';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { askForPermission, settingsButton } from '../../push/ask-for-permission';
import { PUSH_ENABLED } from '../../push/push-keys';
import { PushNotificationService } from '../../push/push-notification.service';
import { PushSwitchFormModel } from './push-switch-form-model';

/** The row that switches push messages on and off; for phones only. */
@Component({
  selector: 'push-notifications-item',
  imports: [IconComponent, LoadComponent, SpinnerComponent, SwitchToggleControl],
  template: `
    <tv-load failed="Не удалось загрузить настройку уведомлений" [of]="state" [count]="1">
      <div class="push-switch" [attr.aria-busy]="loading()">
        <span class="push-switch__icon">
          @if (loading()) {
            <tv-spinner />
          } @else {
            <tv-icon [name]="icon()" />
          }
        </span>
        <switch-toggle-control [model]="form.Status" [form]="form.Form" />
      </div>
    </tv-load>
  `,
  styleUrl: './push-notifications-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PushNotificationsItemComponent {
  readonly icon = input('notifications_32');

  private readonly _push = inject(PushNotificationService);
  private readonly _notices = inject(ProductNotificationService);
  private readonly _modals = inject(ModalService);
  private readonly _settings = inject(SystemSettings);
  private readonly _destroyed = inject(DestroyRef);
  /**
   * True from opening the system settings until the resume that follows, which uses it to choose
   * between a new attempt and a plain reload.
   */
  private _isInSettings = false;

  protected readonly form = new PushSwitchFormModel();
  protected readonly loading = signal(false);
  /**
   * Push counts as on only with both the permission and a stored value of exactly `true`: allowed
   * but with nothing stored shows off. `forkJoin` answers once both reads have completed.
   */
  protected readonly state = new Load(() =>
    // A change that an earlier visit has begun may still be under way. What a former client has left
    // to the provider is not waited for.
    this._notices.observeLoadPush$.pipe(
      filter((isBusy) => !isBusy),
      switchMap(() => forkJoin([this._push.checkPermission(), this._push.getValue(PUSH_ENABLED)])),
      map(([isAllowed, isEnabled]) => isAllowed && isEnabled === true),
      tap((isOn) => this.form.fromModel(isOn)),
    ),
  );

  constructor() {
    this.state.load();
    // The switch has already moved when this runs, so `!isOn` is the position to go back to if the
    // request fails.
    this.form.Status.ValueChanges.pipe(takeUntilDestroyed()).subscribe((isOn) =>
      this._change(isOn ? this._switchOn(true) : this._switchOff(), !isOn),
    );
    // A resume during a change is ignored, so neither a reload nor a second change runs across it.
    inject(AppLife)
      .resume$.pipe(
        filter(() => !this.loading()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        // Passing `false` keeps a client who comes back without granting the permission from being
        // sent to the settings again. The position before is off, since the settings are offered
        // only by a switch-on that ended so.
        if (this._isInSettings) this._change(this._switchOn(false), false);
        else this.state.load();
        this._isInSettings = false;
      });
  }

  /** A change is followed to its end, also when the page has gone. It answers whether push is on. */
  private _change(change$: Observable<boolean>, wasOn: boolean): void {
    // Stays at the old position unless the request emits an outcome. Switching on that fails thus
    // ends with `false`, and the switch returns to off.
    let isOn = wasOn;
    this._setLoading(true);
    change$
      .pipe(
        catchError((error: unknown) => {
          this._modals.showError(HttpError.safeCast(error));
          // Completes the stream after the error has been shown; `subscribe` below has no error
          // handler, so a passed-on error would surface as unhandled.
          return EMPTY;
        }),
        finalize(() => {
          // Runs after the last outcome has arrived, or after a failure, so `isOn` is final here.
          this.form.fromModel(isOn);
          this._setLoading(false);
        }),
      )
      .subscribe((outcome) => (isOn = outcome));
  }

  private _switchOn(offersSettings: boolean): Observable<boolean> {
    return this._push.checkPermission().pipe(
      switchMap((isAllowed) => {
        if (isAllowed) return this._push.enablePushMessages().pipe(map(() => this._save(true)));
        // The change outlives the page, but the dialog must not open once the component is
        // destroyed.
        if (offersSettings && !this._destroyed.destroyed) {
          askForPermission(
            this._modals,
            settingsButton(() => this._openSettings()),
          );
        }
        // The dialog is not waited for: the change ends at once as off, and a later resume makes
        // the new attempt.
        return of(false);
      }),
    );
  }

  private _switchOff(): Observable<boolean> {
    // The setting is saved only after the deletion has answered; a failure leaves the stored value
    // as it was.
    return this._push.sdpPushDelete().pipe(map(() => this._save(false)));
  }

  private _save(isOn: boolean): boolean {
    this._push.savePushParams(isOn);
    return isOn;
  }

  private _openSettings(): void {
    this._isInSettings = true;
    // The flag is set before the call, so it is in place by the time the app resumes. A failed
    // opening takes it back, or the next resume would try to switch push on.
    this._settings.open('notification_id').catch(() => (this._isInSettings = false));
  }

  private _setLoading(isBusy: boolean): void {
    this.loading.set(isBusy);
    this.form.Status.ActivateDisabledCss = isBusy;
    // The one part of the busy state kept outside the component, needed because a change may
    // outlast it.
    this._notices.loadPush = isBusy;
  }
}
