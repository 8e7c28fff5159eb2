import { Component, computed, DestroyRef, inject, signal, untracked } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { onBack } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { openerState } from '@bank/core/navigation/opener-state';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { ElsRecipientList, FoundHouse } from '../../../engine/model/house-entry';
import { PaymentService } from '../../../engine/payment.service';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { HouseRecipientSelectFormModel } from '../../model/house-forms';
import { HousePageCss } from './house-page-css';

/**
 * An account that is being paid stands for several homes. The form that has asked waits beneath this
 * page, and hears of the choice, or that there was none.
 */
@Component({
  selector: 'select-one-recipient-page',
  imports: [HousePageCss, IonContent, NewHeaderComponent],
  template: `
    <new-header
      headerBGColor="lightgrey"
      [label]="recipients()?.header"
      [isNewLineLabel]="!!recipients()?.header"
    />
    <ion-content>
      @if (form(); as form) {
        <div class="house-page" house-page-css>
          @if (recipients()?.messageText; as text) {
            <p class="house-page__text">{{ text }}</p>
          }
          <div class="house-page__card">
            @for (house of form.houseList; track $index) {
              <button type="button" class="select-one-recipient__row" (click)="choose(house)">
                <span>{{ house.fio }}</span>
                <span class="select-one-recipient__name">{{ house.houseName }}</span>
              </button>
            }
          </div>
        </div>
      }
    </ion-content>
  `,
  styles: `
    .select-one-recipient__row {
      display: flex;
      flex-direction: column;
      justify-content: center;
      width: 100%;
      min-height: 64px;
      padding: var(--gap-3) var(--gap-4);
      border: 0;
      background: none;
      color: var(--title);
      font: var(--type-row);
      text-align: start;
      overflow-wrap: anywhere;
      cursor: pointer;

      + .select-one-recipient__row {
        border-top: 1px solid var(--line);
      }

      &:active {
        background: var(--pressed);
      }

      &:focus-visible {
        outline-offset: -4px;
      }
    }

    .select-one-recipient__name {
      margin-top: 2px;
      color: var(--text-soft);
      font: var(--type-body);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectOneRecipientPageComponent {
  private readonly _payments = inject(PaymentService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _back = inject(GoBackEventService);
  private readonly _history = inject(RoutingState);
  private readonly _opener = openerState<{ url: string }>();
  private _url?: string;
  private _isAnswered = false;

  protected readonly recipients = signal<ElsRecipientList | undefined>(undefined);
  protected readonly form = computed(() => {
    const houses = this.recipients()?.houseList;
    return houses && untracked(() => new HouseRecipientSelectFormModel(houses, true));
  });

  constructor() {
    onBack(() => {
      this._answer(null);
      return true;
    });
    // It may also end with the stack that it lies in.
    inject(DestroyRef).onDestroy(() => this._answer(null));
  }

  ionViewWillEnter(): void {
    this._url = this._opener().url ?? this._url;
    this.recipients.set(this._state.peek(PaymentStateKey.checkElsRecipient));
    if (!this._url || !this.recipients()) this._back.goBack();
  }

  protected choose(house: FoundHouse): void {
    this._answer(house);
    this._history.toBack();
  }

  /** Once: the next question may be another form's. */
  private _answer(house: FoundHouse | null): void {
    if (this._isAnswered) return;
    this._isAnswered = true;
    this._payments.recipient$.next(house);
  }
}
