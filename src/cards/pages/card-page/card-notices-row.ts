import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { asapScheduler, observeOn } from 'rxjs';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { NotificationsManagerService } from '@bank/settings-profile/notifications-manager.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { CardModel } from '../../model/card-model';
import { AboutLink } from '../../model/card-page-rows';

/** The switch of a card's SMS notices. It only shows what the bank says; a tap starts the switching. */
@Component({
  selector: 'card-notices-row',
  imports: [LoaderComponent, SpinnerComponent, SvgComponent, SwitchToggleControl],
  template: `
    <button
      type="button"
      class="card-layout__additional-row card-layout__additional-row_twin"
      [attr.role]="notificationControlVM() ? 'switch' : null"
      [attr.aria-checked]="notificationControlVM()?.CurrentValue"
      [disabled]="card().Ordered"
      (click)="toggleNotification()"
    >
      <tv-svg class="card-layout__additional-icon" [iconPath]="'sprite.svg#' + link().iconName" />
      <span class="card-layout__additional-title-container">
        <span class="card-layout__twin-title">{{ link().text }}</span>
        @if (subtext(); as subtext) {
          <span class="card-layout__twin-subtitle">{{ subtext }}</span>
        }
      </span>
      @if (isNotificationsLoading()) {
        <tv-spinner class="card-page__spinner" />
      } @else if (notificationControlVM(); as control) {
        <switch-toggle-control class="card-page__switch" inert [model]="control" />
      }
    </button>
    <loader typeBg="transparent" [loading]="isOpening()" />
  `,
  providers: [NotificationsManagerService],
  encapsulation: ViewEncapsulation.None,
})
export class CardNoticesRowComponent {
  readonly card = input.required<CardModel>();
  readonly link = input.required<AboutLink>();

  private readonly _packets = inject(ProductNotificationService);
  private readonly _switching = inject(NotificationsManagerService);
  private readonly _destroyed = inject(DestroyRef);
  /** A moment later: the end of a session drops the list too, and must not make the row ask. */
  private readonly _lists$ = this._packets.smsPacketInfo$.pipe(
    observeOn(asapScheduler),
    untilSessionEnds()(),
  );
  private readonly _list = toSignal(this._lists$, { initialValue: null });
  private readonly _read = new Load(() => this._packets.getSmsPacketInfo());

  /** Absent while it is not known, and for a card that the bank sells no notices for. */
  private readonly _isOn = computed(() => {
    const { AccountRequisites, PAN, Ordered } = this.card();
    if (Ordered) return undefined;
    const account = this._list()?.find(
      ({ ACCOUNTNO }) => ACCOUNTNO === AccountRequisites?.AccountNo,
    );
    return account?.CARDS.find(({ HASHPAN }) => HASHPAN === PAN)?.SMS_ACTIVE;
  });

  protected readonly isOpening = signal(false);
  protected readonly isNotificationsLoading = computed(
    () => !this.card().Ordered && !this._list() && this._read.isAwaited,
  );
  protected readonly notificationControlVM = computed(() => {
    const isOn = this.card().Ordered ? false : this._isOn();
    if (isOn === undefined) return undefined;
    return untracked(() => new ToggleControlModel('notifications', isOn));
  });
  protected readonly subtext = computed(() => {
    const isOn = this._isOn();
    if (isOn !== undefined) return isOn ? 'Подключены' : 'Отключены';
    return this._hasFailed ? 'Не удалось загрузить. Повторить' : '';
  });

  constructor() {
    // Whoever drops the list, an order or pull-to-refresh, has it read anew that way.
    effect(() => {
      if (!this.card().Ordered && !this._list()) this._read.load();
    });
  }

  protected toggleNotification(): void {
    if (this._hasFailed) return this._read.load();
    const isOn = this._isOn();
    if (isOn === undefined) return;
    const { AccountRequisites, PAN } = this.card();
    this._switching
      .openModal('card', isOn, AccountRequisites?.AccountNo ?? '', PAN)
      .isLoading.pipe(takeUntilDestroyed(this._destroyed))
      .subscribe((isLoading) => this.isOpening.set(isLoading));
  }

  private get _hasFailed(): boolean {
    return !this._list() && this._read.hasFailed;
  }
}
