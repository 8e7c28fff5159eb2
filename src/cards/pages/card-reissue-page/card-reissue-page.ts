import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription, take, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, AsSheet, openModal } from '@bank/core/modal/open-modal';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { whileHere } from '@bank/core/navigation/while-here';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CardRequestsService, commentOf } from '../../card-requests.service';
import { CardModel } from '../../model/card-model';
import { CardReissueFormModel, ReissueChoice } from '../../model/card-reissue-form-model';
import { CardPageBase } from '../card-page-base';
import { CardReissueConfirmModalComponent } from './card-reissue-confirm-modal';
import { CardReissueResultModalComponent } from './card-reissue-result-modal';

/** The codes with which the bank has looked at the application and turned it down; after others it can be sent again. */
const TURNED_DOWN = ['-1', '1'];

/** Orders a new card in place of this one: the reason, the branch, then the fee to agree to. */
@Component({
  imports: [
    AlertComponent,
    EmptyStateComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    RadioButtonControl,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './card-reissue-page.html',
  styleUrl: '../card-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardReissuePageComponent extends CardPageBase {
  private readonly _requests = inject(CardRequestsService);
  private readonly _packets = inject(ProductNotificationService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _back = inject(GoBackEventService);
  private readonly _guards = inject(OrderGuards);
  private readonly _isAskingFee = busy();
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _isHere = whileHere();
  private readonly _pan = computed(() => this.product()?.Id);
  private _asking?: Subscription;

  protected readonly currentStep = signal<'Reason' | 'Branch'>('Reason');
  /** One for a card: its choices outlast a new reading of the card. */
  protected readonly formModel = computed(() => {
    this._pan();
    return untracked(() => new CardReissueFormModel(this.product()?.Model.ReasonReissue ?? []));
  });
  protected readonly branches = new Load(() =>
    this._requests
      .getBranches()
      .pipe(tap((branches) => this.formModel().initializeBranches(branches))),
  );
  protected readonly pageLoading = computed(
    () => this._isAskingFee() || this._guards.of('reissue', this._pan() ?? '').isBusy(),
  );

  protected isContinueButtonEnabled(): boolean {
    const { reason, branch } = this.formModel();
    return !!reason && (this.currentStep() === 'Reason' || (!!branch && !!this.branches.value()));
  }

  /** The arrow alone returns to the first step; the phone's button leaves. */
  protected goBack(): void {
    if (this.currentStep() === 'Reason') return this._back.goBack();
    this._asking?.unsubscribe();
    this.currentStep.set('Reason');
  }

  protected continue(card: CardModel): void {
    if (!this.isContinueButtonEnabled() || this.pageLoading()) return;
    const { reason, branch } = this.formModel();
    if (this.currentStep() === 'Reason') {
      this.currentStep.set('Branch');
      this.branches.loadAnew();
    } else if (reason && branch) {
      this._asking = this._requests
        .getRemakeFee(reason.id, card.PAN)
        .pipe(this._isAskingFee.during(), this._untilPageLeft(), takeUntilDestroyed(this.destroyed))
        .subscribe({
          next: (fee) => this._confirm(card, reason, branch, fee),
          error: (error: unknown) => this._modals.showError(error),
        });
    }
  }

  private _confirm(
    card: CardModel,
    reason: ReissueChoice,
    branch: ReissueChoice,
    fee: number,
  ): void {
    const sheet = openModal(
      this._modals,
      CardReissueConfirmModalComponent,
      [reason.value, fee, branch.value, card.ReissueTime],
      AsSheet,
    );
    sheet?.content.submit.pipe(take(1)).subscribe(() => {
      sheet.close();
      this._guards
        .of('reissue', card.PAN)
        .send(() => this._requests.getRemakeCard(reason.id, card.PAN, branch.id), {
          stale: () => this._packets.clearStoredData(),
          unknownAdvice:
            'Посмотрите на главной странице, появилась ли новая карта, прежде чем повторить.',
        })
        .subscribe({
          next: ({ TEXTCOMMENT }) => this._finish('success', 'Ваша заявка принята', TEXTCOMMENT),
          error: (error: HttpError) => {
            if (TURNED_DOWN.includes(String(error.ErrorCode))) {
              this._finish('attention', 'Ошибка', commentOf(error));
            } else {
              if (error.OutcomeUnknown) void this._leave();
              this._modals.showError(error);
            }
          },
        });
    });
  }

  private _finish(...result: Parameters<CardReissueResultModalComponent['initialize']>): void {
    void this._leave().finally(() => {
      const modal = openModal(this._modals, CardReissueResultModalComponent, result, AsResult);
      modal?.content.submit.subscribe(() => {
        modal.close();
        void this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
      });
    });
  }

  /** Whoever comes back to the page must not find the application ready to be sent again. */
  private _leave(): Promise<unknown> {
    if (this._isHere()) {
      return this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
    }
    this.currentStep.set('Reason');
    return Promise.resolve();
  }
}
