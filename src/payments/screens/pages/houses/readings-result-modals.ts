/*
 * Two result dialogs share one frame: an icon, a title taken from the bank's reply, and a button
 * that leaves for the main page. `initialize` receives the reply, picks entries out of it by their
 * `Type` and puts them into signals that the template reads; until it has run, the signals are
 * empty and just the frame shows. The success dialog also lists the readings that were sent, and
 * may carry a banner that leads on to paying for the same home.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';
import { ReadingResultItem } from '../../../engine/house.service';
import { SentReadingCard } from '../../model/meter-records';
import { HouseBannerComponent } from './house-banner';
import { housePayment } from './house-payment';
import { MeterWidgetComponent } from './meter-widget';

/**
 * Both dialogs use this one array. Their templates bind `executeAction` straight to `toMain()`
 * without looking at which action has come, so a second entry added here would leave for the main
 * page as well.
 */
export const ToMain = [{ action: OperationAction.toMain, title: 'На главную' }];

/** Gives, in an injection context, what leaves for the main page and closes whatever is open. */
export function leaveForMain(): () => void {
  // Both services are looked up now, not in the returned function: `inject` works only in an
  // injection context, such as a field initialiser, and that has long ended when the client taps.
  const router = inject(Router);
  const modals = inject(ModalService);
  return () => {
    void router.navigateByUrl('/cabinet/main');
    // Closing doesn't wait for the navigation to settle, so a slow one can't hold the dialog open.
    void modals.closeAll();
  };
}

/** The bank has taken the readings. */
@Component({
  selector: 'my-house-success-modal',
  imports: [
    HouseBannerComponent,
    MeterWidgetComponent,
    OperationSuccessCss,
    StatementItemActionButtonsComponent,
    SvgComponent,
  ],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content">
        <div class="operation-success__icon" style="background-color: var(--success)">
          <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#check-boxing" />
        </div>
        @if (result()?.TextHead; as title) {
          <h2 class="operation-success__title">{{ title }}</h2>
        }
        <div class="operation-success__list">
          @if (banner(); as banner) {
            <house-banner [banner]="banner" (open)="toPayment()" />
          }
          @for (card of cards(); track $index) {
            <div class="my-house-success__card">
              @if (card.widget; as widget) {
                <meter-widget [widget]="widget" [isShort]="true" />
              }
              <p class="my-house-success__label">{{ card.field.title }} &nbsp;({{ today }})</p>
              <p class="my-house-success__value">{{ card.field.val }}</p>
            </div>
          }
        </div>
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <statement-item-action-buttons [actions]="actions" (executeAction)="toMain()" />
      </div>
    </div>
  `,
  styles: `
    .my-house-success {
      &__card {
        margin-top: var(--gap-3);
        padding: var(--gap-4);
        border-radius: var(--radius-card);
        background: var(--surface-soft);
      }

      &__label {
        margin: var(--gap-3) 0 0;
        color: var(--text-soft);
        font: var(--type-body);
      }

      &__value {
        margin: 2px 0 0;
        color: var(--title);
        font: var(--type-amount);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MyHouseSuccessModalComponent extends ModalComponentBase {
  private readonly _modals = inject(ModalService);
  /**
   * Called while the component is being built and kept as a function, which `toPayment` later
   * calls with the home.
   */
  private readonly _pay = housePayment();
  /**
   * A plain field, not a signal, as the template doesn't read it; `toPayment` does, at the tap.
   */
  private _house: { els?: string; fio?: string } = {};

  protected readonly result = signal<ReadingResultItem | undefined>(undefined);
  /**
   * Undefined when the reply offers no payment, and then the template draws no banner.
   */
  protected readonly banner = signal<ReadingResultItem | undefined>(undefined);
  protected readonly cards = signal<readonly SentReadingCard[]>([]);
  /**
   * Taken once from the device's clock when the dialog is built, not from the reply, so the cards
   * all show the same day.
   */
  protected readonly today = formatDate(new Date());
  protected readonly actions = ToMain;
  protected readonly toMain = leaveForMain();

  /** With the readings that have been sent, and the home whose they are. */
  override initialize(
    resultItems: readonly ReadingResultItem[],
    counterListInfo: readonly SentReadingCard[],
    house: { els?: string; fio?: string } = {},
  ): void {
    // `find` stops at the first match, so a second entry of the same type is ignored. A reply with
    // the types 'BannerPay', 'Success', 'Success' gives the banner at index 0 and the result at
    // index 1.
    this.result.set(resultItems.find(({ Type }) => Type === 'Success'));
    this.banner.set(resultItems.find(({ Type }) => Type === 'BannerPay'));
    this.cards.set(counterListInfo);
    // A caller that names no home leaves an empty object here, so the banner still works but
    // passes on neither `els` nor `fio`.
    this._house = house;
  }

  protected toPayment(): void {
    this._pay(this._house);
    // Closes whatever dialogs are open, not just this one.
    void this._modals.closeAll();
  }
}

/** The bank has refused readings, and says which. */
@Component({
  selector: 'my-house-not-success-modal',
  imports: [OperationSuccessCss, StatementItemActionButtonsComponent, SvgComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        <div class="operation-success__icon operation-success__icon_error">
          <tv-svg class="operation-success__svg-icon" iconPath="sprite.svg#x_medium" />
        </div>
        @if (result()?.TextHead; as title) {
          <h2 class="operation-success__title">{{ title }}</h2>
        }
        @if (result()?.Text; as text) {
          <p class="operation-success__error-text">{{ text }}</p>
        }
      </div>
      <div class="operation-success__action-block">
        <div class="operation-success__line"></div>
        <statement-item-action-buttons [actions]="actions" (executeAction)="toMain()" />
      </div>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MyHouseNotSuccessModalComponent extends ModalComponentBase {
  protected readonly result = signal<ReadingResultItem | undefined>(undefined);
  protected readonly actions = ToMain;
  protected readonly toMain = leaveForMain();

  override initialize(resultItems: readonly ReadingResultItem[]): void {
    // Of several refusals the first one is shown. Without any, the dialog has neither title nor
    // text, just the error icon and the button.
    this.result.set(resultItems.find(({ Type }) => Type === 'NotSuccess'));
  }
}
