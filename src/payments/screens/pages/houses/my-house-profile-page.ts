import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { bankAddress } from '@bank/core/requests/bank-address';
import { EmptyErrorText } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { orderGuard } from '@bank/operations/order-guard';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { HouseService } from '../../../engine/house.service';
import { HouseListService, HouseOrder } from '../../../engine/house-list.service';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { HouseProfile, HouseProfileItem } from '../../model/meter-records';
import { DeleteHouseModalComponent } from './house-notice-modals';
import { HousePageCss } from './house-page-css';
import { housePayment } from './house-payment';
import { colourOf } from './server-colour';
import { takePlace } from './take-place';

const HOUSES = '/cabinet/template/my-house';

/** One house, with what the bank offers for it. */
@Component({
  selector: 'my-house-profile-page',
  imports: [
    HousePageCss,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SvgComponent,
  ],
  templateUrl: './my-house-profile-page.html',
  styleUrl: './my-house-profile-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class MyHouseProfilePageComponent {
  private readonly _list = inject(HouseListService);
  private readonly _houses = inject(HouseService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _history = inject(RoutingState);
  private readonly _pay = housePayment();
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();
  private readonly _id: string = inject(ActivatedRoute).snapshot.params['id'];

  protected readonly guard = orderGuard();
  protected readonly houses = new Load(() => this._list.read());
  protected readonly profile = new Load(() => {
    // The page's retry brings the house's name, too.
    if (this.houses.hasFailed) this.houses.load();
    return this._houses.checkCounter<HouseProfile>(this._id).pipe(
      map((reply) => {
        if (reply.error || !reply.data) throw refusal(reply, reply.info || EmptyErrorText);
        return reply.data;
      }),
    );
  });
  private readonly _house = computed(() => this.houses.items().find(({ id }) => id === this._id));
  protected readonly title = computed(() => {
    const house = this._house();
    return house?.fio ? `${house.houseName} (${house.fio})` : house?.houseName;
  });
  protected readonly picture = computed(() => bankAddress(this.profile.value()?.PictureFon));
  protected readonly rows = computed(() =>
    rowsOf(this.profile.value()?.InterfaceProfile)
      .filter(({ Visible }) => Visible)
      .sort((one, other) => (one.InList ?? 0) - (other.InList ?? 0)),
  );
  protected readonly addressOf = bankAddress;
  protected readonly colourOf = colourOf;

  /** It has been renamed, paid for or read on the pages above. */
  ionViewWillEnter(): void {
    this.houses.load();
    this.profile.load();
  }

  protected act({ Action = '', ActiveButton, InList }: HouseProfileItem): void {
    if (!ActiveButton) return;
    // Whose bills and meters these are is not known.
    if (this.houses.hasFailed) {
      this._modals.showError(this.houses.error());
      this.houses.load();
      return;
    }
    const { els, fio } = this._house() ?? { els: '', fio: '' };
    if (Action === 'pay') {
      this._pay({ els, fio });
    } else if (Action.includes('counter') && InList) {
      this._state.put(
        PaymentStateKey.houseProfileInfo,
        rowsOf(this.profile.value()?.InterfaceCounters),
      );
      this._state.put(PaymentStateKey.currentEls, els);
      this._state.put(PaymentStateKey.currentFio, fio);
      void this._router.navigateByUrl(`/cabinet/template/meter-readings/${InList}`);
    }
  }

  protected rename(): void {
    void this._router.navigateByUrl(`/cabinet/template/my-house/${this._id}/edit`);
  }

  protected askToDelete(): void {
    if (this.guard.isBusy()) return;
    askInModal(this._modals, DeleteHouseModalComponent, []).subscribe(() => this._delete());
  }

  private _delete(): void {
    const isLast = this.houses.items().length <= 1;
    this.guard
      .send(() => this._list.delete(this._id), HouseOrder)
      .subscribe({
        next: ({ info }) => {
          this._modals.showSuccess(info ?? '');
          if (!this._isOnDisplay()) return;
          // No step back may lead to the empty list, which only leads on.
          if (isLast) this._history.trimHistory(HOUSES);
          this._open(isLast ? '/cabinet/payment' : HOUSES);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
