import { Component, computed, effect, inject, signal, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { EMPTY } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { PinCodeKeyboardComponent } from '@bank/auth/widgets/pin-code-keyboard/pin-code-keyboard';
import { ModalService } from '@bank/core/modal/modal.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { whileShown } from '@bank/core/navigation/while-shown';
import { HttpError } from '@bank/core/requests/http-error';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { pinFailure, PinOrder } from '@bank/products/widgets/change-pin/pin-failure';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CardPinRulesModel } from '../../model/card-pin-rules-model';
import { CardPageBase } from '../card-page-base';

const ChangedText =
  'Совершите любую операцию в банкомате банка с вводом нового PIN-кода для его сохранения в системе';

/** By the first digit of a card's number. */
const paymentSystems: Record<string, string | undefined> = {
  2: 'mir',
  3: 'american-express',
  4: 'visa',
  5: 'mastercard',
  6: 'union-pay',
};

@Component({
  imports: [
    ImageChangerDirective,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    PinCodeKeyboardComponent,
    ReactiveFormsModule,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './card-change-pin-page.html',
  styleUrls: ['../card-pages.scss', './card-change-pin-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class CardChangePinPageComponent extends CardPageBase {
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _routing = inject(RoutingState);
  private readonly _isShown = whileShown();
  private readonly _isHere = whileHere();

  private readonly _guards = inject(OrderGuards);
  protected readonly guard = computed(() => this._guards.of('pin', this.product()?.Id ?? ''));
  protected readonly isLargeHeight = screen.availHeight > 752;
  protected readonly cardPinViewModel = signal(new CardPinRulesModel());
  protected readonly paymentSystemIcon = computed(
    () => paymentSystems[this.product()?.Number[0] ?? ''],
  );
  protected readonly mistake = computed(() => {
    const model = this.cardPinViewModel();
    if (model.IsConsecutiveNumbersError) return 'Не используйте последовательные цифры';
    if (model.IsEqualsNumbersError) return 'Не используйте повторяющиеся цифры';
    return model.IsError ? 'ПИН-коды не совпадают' : '';
  });

  constructor() {
    super();
    // No PIN waits behind another tab.
    effect(() => {
      if (!this._isShown()) this.cardPinViewModel.set(new CardPinRulesModel());
    });
  }

  protected submitNewPin(): void {
    const [pan, { Pin, submitReady }] = [this.product()?.Id, this.cardPinViewModel()];
    if (!pan || !submitReady) return;
    this.guard()
      .send(() => this._user.setUserPin(pan, Pin.getValue()) ?? EMPTY, PinOrder)
      .subscribe({
        next: () => {
          if (this._isHere()) this._routing.toBack();
          this._modals.showSuccess(ChangedText);
        },
        error: (error: HttpError) => this._modals.showError(pinFailure(error)),
      });
  }
}
