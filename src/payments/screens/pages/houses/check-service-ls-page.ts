import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { busy } from '@bank/core/reactive/busy';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { HouseReply, HouseService } from '../../../engine/house.service';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { ServiceAccountFormModel } from '../../model/house-forms';
import { HouseProfile } from '../../model/meter-records';
import { HouseStepComponent } from './house-step';
import { takePlace } from './take-place';

/** Finds the meters of an account with a single service. */
@Component({
  selector: 'check-service-ls-page',
  imports: [HouseStepComponent, TextControl],
  template: `
    <house-step
      label="Передача показаний по лицевому счету"
      [isNewLineLabel]="true"
      [action]="action"
      [enabled]="form.Valid"
      [busy]="isChecking()"
      (goOn)="checkLs()"
    >
      <text-control
        [model]="form.getControl('ls')"
        [form]="form.Form"
        (keydown.enter)="checkLs()"
      />
    </house-step>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CheckServiceLsPageComponent {
  private readonly _houses = inject(HouseService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();

  protected readonly action = MyHousePageAction.checkServiceLsButtonClick;
  protected readonly form = new ServiceAccountFormModel();
  protected readonly isChecking = busy();

  protected checkLs(): void {
    if (!this.form.Valid || this.isChecking()) return;
    const account = this.form.getFormValue<string>('ls') ?? '';
    this._houses
      .checkLS<HouseProfile>(account)
      .pipe(this.isChecking.during(), takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: (reply) => this._isOnDisplay() && this._follow(account, reply),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  private _follow(account: string, { code, info, data }: HouseReply<HouseProfile>): void {
    const counters = rowsOf(data?.InterfaceCounters);
    if (code !== '0' || !data || !counters.length) {
      this._modals.showError(info);
      // The account is a good one when only its meters are missing.
      if (code !== '0' || !data) this.form.reset();
      return;
    }
    this._state.put(PaymentStateKey.houseProfileInfo, counters);
    this._state.put(PaymentStateKey.currentEls, account);
    // Whose account it is, nobody has said: the holder of a house shown before must not stay.
    this._state.put(PaymentStateKey.currentFio, '');
    this.form.reset();
    this._open(`/cabinet/template/meter-readings/${counters[0].ForInList}`);
  }
}
