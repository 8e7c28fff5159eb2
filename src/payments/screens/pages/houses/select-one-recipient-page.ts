import { Component, computed, DestroyRef, inject, signal, untracked } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { onBack } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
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
    <new-header [label]="recipients()?.header" [isNewLineLabel]="!!recipients()?.header" />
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
  private readonly _route = inject(ActivatedRoute);
  private _isAnswered = false;

  protected readonly recipients = signal<ElsRecipientList | undefined>(undefined);
  protected readonly form = computed(() => {
    const houses = this.recipients()?.houseList;
    return houses && untracked(() => new HouseRecipientSelectFormModel(houses, true));
  });

  constructor() {
    onBack(() => {
      if (!this._isAnswered && !this._payments.recipient$.observed) return true;
      this._leave(null);
      return false;
    });
    // It may also end with the stack that it lies in.
    inject(DestroyRef).onDestroy(() => this._answer(null));
  }

  /** Opened by its address alone, or found again after its form has gone, it has nobody to answer. */
  ionViewWillEnter(): void {
    if (this._payments.recipient$.observed) {
      this.recipients.set(this._state.peek(PaymentStateKey.checkElsRecipient));
    } else if (!this._isAnswered) {
      this._back.leave();
    }
  }

  protected choose(house: FoundHouse): void {
    this._leave(house);
  }

  /** Once: a second tap would step back from the form too. The form's address keeps its query. */
  private _leave(house: FoundHouse | null): void {
    if (this._isAnswered) return;
    this._answer(house);
    this._history.toBack(false, null, this._route.snapshot.queryParams);
  }

  /** Once: the next question may be another form's. */
  private _answer(house: FoundHouse | null): void {
    if (this._isAnswered) return;
    this._isAnswered = true;
    this._payments.recipient$.next(house);
  }
}
