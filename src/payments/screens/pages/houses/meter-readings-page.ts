import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { ValidationService } from '@bank/forms/validation/validation.service';
import { orderGuard } from '@bank/operations/order-guard';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';
import { HouseService, ReadingReply, ReadingResultItem } from '../../../engine/house.service';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { MeterReadingsFormModel } from '../../model/meter-readings-form-model';
import { CounterGroupInfo } from '../../model/meter-records';
import { HouseBannerComponent } from './house-banner';
import { MeterReadingsInfoModalComponent } from './house-notice-modals';
import { HousePageCss } from './house-page-css';
import { housePayment, payerOfHomes } from './house-payment';
import { MeterReadingsValidatorMessages } from './meter-readings-validator-messages';
import { MeterWidgetComponent } from './meter-widget';
import {
  leaveForMain,
  MyHouseNotSuccessModalComponent,
  MyHouseSuccessModalComponent,
  ToMain,
} from './readings-result-modals';

/** The meters of one service, and their readings for the bank. */
@Component({
  selector: 'meter-readings-page',
  imports: [
    AlertComponent,
    AmountControl,
    EmptyStateComponent,
    EventTrackerDirective,
    HouseBannerComponent,
    HousePageCss,
    IonContent,
    LoaderComponent,
    MeterWidgetComponent,
    NewHeaderComponent,
    StatementItemActionButtonsComponent,
    TextControl,
    UiButtonComponent,
  ],
  templateUrl: './meter-readings-page.html',
  styleUrl: './meter-readings-page.scss',
  providers: [{ provide: ValidationService, useClass: MeterReadingsValidatorMessages }],
  encapsulation: ViewEncapsulation.None,
})
export class MeterReadingsPageComponent {
  private readonly _houses = inject(HouseService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _modals = inject(ModalService);
  private readonly _history = inject(RoutingState);
  private readonly _back = inject(GoBackEventService);
  private readonly _pay = housePayment();
  private readonly _isHere = whileHere();
  private readonly _id: string = inject(ActivatedRoute).snapshot.params['id'];
  /** Whose meters these are: the pages of all homes have the same addresses. */
  private _house?: { els?: string; fio?: string };

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
  protected readonly Action = MyHousePageAction;
  protected readonly actions = ToMain;
  protected readonly toMain = leaveForMain();
  protected readonly guard = orderGuard();
  protected readonly group = signal<CounterGroupInfo | undefined>(undefined);
  protected readonly form = computed(() => {
    const counters = this.group()?.Counters;
    return counters && untracked(() => new MeterReadingsFormModel(rowsOf(counters)));
  });

  constructor() {
    this._takeGroup();
  }

  /** The page may have lived on beside the stack, and be opened for another home now. */
  ionViewWillEnter(): void {
    this._takeGroup();
    if (!this._house) this._back.leave();
  }

  protected toPayment(): void {
    this._pay(this._house ?? {});
  }

  protected send(form: MeterReadingsFormModel): void {
    if (!form.canBeSent || this.guard.isBusy()) return;
    const { Buttons, Message } = this.group() ?? {};
    if (form.sent().length === form.counters.length) {
      this._submit(form, Buttons?.Action);
      return;
    }
    askInModal(this._modals, MeterReadingsInfoModalComponent, [
      Message?.Text,
      Message?.TextButton,
    ]).subscribe(() => this._submit(form, Buttons?.Action));
  }

  private _submit(form: MeterReadingsFormModel, action?: string): void {
    const sent = form.sent(action);
    // When the bank answers, another home may be open.
    const [cards, house] = [sent.map(({ card }) => card), this._house];
    this.guard
      .send(() => this._houses.sendReading(sent.map(({ item }) => item)), {
        movesMoney: false,
        unknownAdvice: 'Откройте дом ещё раз: принятые показания станут предыдущими.',
      })
      .subscribe({
        next: (reply) => {
          form.reset();
          const opened = this._show(MyHouseSuccessModalComponent, itemsOf(reply), cards, house);
          void opened.then(() => this._leave(house));
        },
        error: (error: HttpError) => {
          const items = itemsOf(error.OriginError as ReadingReply | undefined);
          if (!items.length) {
            this._modals.showError(error);
            return;
          }
          const opened = this._show(MyHouseNotSuccessModalComponent, items);
          // The bank would refuse what it has taken, and doesn't say which readings these are.
          if (items.some(({ Type }) => Type === 'Success')) {
            form.reset();
            void opened.then(() => this._leave(house));
          }
        },
      });
  }

  /** Resolves once the modal is open: what moves beneath it leaves it alone then. */
  private async _show(type: new () => ModalComponentBase, ...result: unknown[]): Promise<void> {
    await openModal(this._modals, type, result, AsResult)?.opened;
  }

  /**
   * A client who has opened another home's meters here meanwhile stays with them. Those of the same
   * home, opened anew, don't know yet what the bank has just taken.
   */
  private _leave(house: typeof this._house): void {
    const isSame = this._house?.els === house?.els && this._house?.fio === house?.fio;
    if (!this._isHere() || !isSame) return;
    const queryParams = { srcId: payerOfHomes(this._history) };
    this._history.replaceBy(['/cabinet/payment'], { way: 'Root', queryParams });
  }

  private _takeGroup(): void {
    const groups = this._state.take<CounterGroupInfo[]>(PaymentStateKey.houseProfileInfo);
    if (!groups) return;
    this._house = {
      els: this._state.peek(PaymentStateKey.currentEls),
      fio: this._state.peek(PaymentStateKey.currentFio),
    };
    this.group.set(groups.find(({ ForInList }) => String(ForInList) === this._id));
  }
}

const itemsOf = (reply: ReadingReply | undefined): readonly ReadingResultItem[] =>
  rowsOf(reply?.data?.InterfaceSuccess);
