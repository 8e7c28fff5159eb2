import {
  Component,
  computed,
  inject,
  input,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { asapScheduler, observeOn } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { NotificationsManagerService } from '@bank/settings-profile/notifications-manager.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';

/** The row that shows whether an account's SMS notices are on, and leads through their switching. */
@Component({
  selector: 'account-notifications',
  imports: [SpinnerComponent, SvgComponent, SwitchToggleControl],
  providers: [NotificationsManagerService],
  template: `
    <button
      type="button"
      class="product-layout__tmpdirect341__about__item-container"
      (click)="toggleNotifications()"
    >
      <tv-svg
        class="product-layout__tmpdirect341__about__item-icon"
        iconPath="sprite.svg#notifications_32"
      />
      <span class="product-layout__tmpdirect341__about__item-label">
        <span class="product-layout__tmpdirect341__about__item-text_primary">Уведомления</span>
        <span class="product-layout__tmpdirect341__about__item-text_secondary">{{
          subtext()
        }}</span>
      </span>
      @if (isLoading()) {
        <tv-spinner />
      } @else if (notificationControlVM(); as control) {
        <!-- A picture of the state: the row takes the tap, and only the bank's word moves the switch. -->
        <switch-toggle-control
          inert
          class="product-layout__tmpdirect341__about__item-toggle"
          [model]="control"
        />
      }
    </button>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountNotificationsComponent {
  readonly accountNumber = input.required<string>();

  private readonly _service = inject(ProductNotificationService);
  private readonly _manager = inject(NotificationsManagerService);
  private readonly _packets = toSignal(this._service.smsPacketInfo$);
  private readonly _reading = new Load(() => this._service.getSmsPacketInfo(true));
  private readonly _isOpening = signal(false);
  /** Absent while the account has no package. */
  private readonly _isOn = computed(
    () => this._packets()?.find(({ ACCOUNTNO }) => ACCOUNTNO === this.accountNumber())?.SMS_ACTIVE,
  );

  protected readonly isLoading = computed(() => this._reading.isAwaited || this._isOpening());
  protected readonly notificationControlVM = computed(() => {
    const isOn = this._isOn();
    return isOn === undefined
      ? null
      : untracked(() => new ToggleControlModel('notifications', isOn, {}));
  });
  protected readonly subtext = computed(() => {
    if (this._reading.hasFailed) return 'Не удалось загрузить. Повторить';
    const isOn = this._isOn();
    return isOn === undefined ? '' : isOn ? 'Подключены' : 'Отключены';
  });

  constructor() {
    inject(GlobalEventService)
      .listenEvent(GlobalEventType.RefreshAccount)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._reading.load());
    // The blocking of one of the account's cards drops the list, and no other page reads it anew.
    // A moment later: the end of a session drops it too, and must not make the page ask.
    this._service.smsPacketInfo$
      .pipe(observeOn(asapScheduler), untilSessionEnds()(), takeUntilDestroyed())
      .subscribe((list) => {
        if (!list) this._reading.load();
      });
    this._reading.load();
  }

  protected toggleNotifications(): void {
    if (this._reading.hasFailed) return this._reading.load();
    const isOn = this._isOn();
    if (this.isLoading() || isOn === undefined) return;
    this._manager
      .openModal('account', isOn, this.accountNumber())
      .isLoading.subscribe((isOpening) => this._isOpening.set(isOpening));
  }
}
