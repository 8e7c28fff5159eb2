/*
 * Shows the finished order for a last look and hands it to the card manager. The release time is
 * requested first; the summary and a new agreement checkbox are made when the reply comes. The
 * button is closed at entering and opens a moment after the page has settled, and while the
 * manager is busy the way back is shut too. Submitting passes on the state of the checkbox.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { CardEnableNotificationModalComponent } from '@bank/cards/widgets/notification-modals/card-enable-notification-modal';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { AnalyticsEventCategory, CardCreateAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { CreditCreateOptionCheckboxModel } from '@bank/forms/model/credit-create-option-checkbox-model';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CardCreateManagerService } from '../../card-create-manager.service';
import { CardCreateConfirmModel } from '../../model/card-create-confirm-model';
import { CardCreateStepUrl } from '../../model/card-create-step';
import { CardOrderProduct } from '../../model/card-order-product';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardFactsComponent } from '../../widgets/card-facts';
import { CardCreateStepBase } from './card-create-step-base';

/** For so long a second tap on the button of the step before must not order the card. */
const DOUBLE_TAP = 400;

/** Sums the order up and sends it. */
@Component({
  selector: 'create-card-confirm-modal',
  imports: [
    AlertComponent,
    CardCreateStepHostComponent,
    CardFactsComponent,
    CheckboxControl,
    SvgComponent,
  ],
  template: `
    <card-create-step-host
      header="Подтверждение"
      shape="facts"
      button="Подтвердить"
      [load]="load"
      [enabled]="isEnabled()"
      [busy]="isBusy()"
      (next)="submit()"
    >
      @if (load.value(); as order) {
        @if (order.releaseTime) {
          <tv-alert withIcon class="card-release" [disabledParts]="['Header', 'Aside']">{{
            order.releaseTime
          }}</tv-alert>
        }
        <card-facts [items]="order.items" />
      }
      @if (agreementControl(); as agreement) {
        <checkbox-control above-button disable-margin class="card-notices" [model]="agreement">
          {{ agreementTitle().start }}
          <span class="card-notices__end"
            >{{ agreementTitle().lastWord
            }}<button
              type="button"
              class="card-notices__help"
              aria-label="Что дают оповещения"
              (click)="showNotification($event)"
            >
              <tv-svg class="svg_m" iconPath="sprite.svg#help" /></button
          ></span>
        </checkbox-control>
      }
    </card-create-step-host>
  `,
  styleUrl: './card-notices.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateConfirmModalComponent extends CardCreateStepBase<CardCreateConfirmModel> {
  protected readonly url = CardCreateStepUrl.confirmation;
  private readonly _manager = inject(CardCreateManagerService);
  private readonly _tracker = inject(EventTrackerService);

  /** A new, unticked one at every entering. */
  protected readonly agreementControl = signal<CreditCreateOptionCheckboxModel | undefined>(
    undefined,
  );
  protected readonly isEnabled = signal(false);
  protected readonly agreementTitle = computed(() => {
    // The last word is split off so that the template can hold it together with the help button.
    // "Подключить оповещения об операциях" gives the start "Подключить оповещения об", joined by
    // non-breaking spaces, and the last word "операциях". With no control yet, both parts are
    // empty strings.
    const words = (this.agreementControl()?.title ?? '').split(' ');
    return { start: words.slice(0, -1).join('\u00a0'), lastWord: words.at(-1) };
  });

  override ionViewWillEnter(): void {
    // A page entered again still has true here from the time before, so the button is closed
    // before the load starts.
    this.isEnabled.set(false);
    super.ionViewWillEnter();
  }

  ionViewDidEnter(): void {
    // The 400 ms are counted from the end of the page's transition, not from its start.
    setTimeout(() => this.isEnabled.set(true), DOUBLE_TAP);
  }

  protected override isBusy(): boolean {
    // The base class asks this in its back hook, so the client can't step back and reset the step
    // while the card is being created.
    return this._manager.isBusy();
  }

  protected submit(): void {
    // A checkbox that has not been made yet counts as no agreement.
    this._manager.createCard(!!this.agreementControl()?.CurrentValue);
  }

  protected read(product: CardOrderProduct): Observable<CardCreateConfirmModel> {
    // The step's stored model is not used here: the summary is built anew, so it reflects what has
    // been chosen by now. If there are no times, or none for the product's CARD_TYPE, the text is
    // undefined and the template leaves the alert out.
    return this.service.getCardReleaseTime().pipe(
      map((times) => times?.find(({ type }) => type === product.CARD_TYPE)?.text),
      map((releaseTime) => new CardCreateConfirmModel(product, this.service, releaseTime)),
      tap(() => this.initializeAgreementControl()),
    );
  }

  protected initializeAgreementControl(): void {
    const control = new CreditCreateOptionCheckboxModel({
      NAME: 'agreement',
      TITLE: 'Подключить оповещения об операциях',
    });
    // Subscribed before the control is shown, so the first tick is reported as well. A new control
    // brings its own subscription.
    control.ValueChanges.subscribe((isTicked) =>
      this._tracker.trackEvent(
        AnalyticsEventCategory.cardCreateActions,
        CardCreateAction.agreementCheckboxClick,
        undefined,
        isTicked,
      ),
    );
    this.agreementControl.set(control);
  }

  protected showNotification(event: Event): void {
    // The help button lies inside the checkbox's content, so its tap is stopped here lest it also
    // change the agreement.
    event.preventDefault();
    event.stopPropagation();
    openModal(
      this.modals,
      CardEnableNotificationModalComponent,
      ['Оповещения об операциях'],
      AsSheet,
    );
  }
}
