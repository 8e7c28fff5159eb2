import { Component, computed, effect, inject, input, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { HttpError } from '@bank/core/requests/http-error';
import { copyToClipboard } from '@bank/core/utils/clipboard';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { SecondsToTimePipe } from '@bank/ui-kit/pipes/seconds-to-time.pipe';
import { CardRequestsService } from '../../card-requests.service';
import { CardSecretInfoModel, maskedPhoneOf, SecretRow } from '../../model/card-secret-info-model';

/** Seconds between two codes. */
const RESEND_AFTER = 60;

/** A card's whole number, holder and term to copy, and its CVC by SMS. Nothing of it is stored. */
@Component({
  selector: 'card-secret-info',
  imports: [
    AlertComponent,
    LoadFailureComponent,
    ProductInfoCss,
    SecondsToTimePipe,
    SpinnerComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './card-secret-info.html',
  styles: `
    card-secret-info {
      display: grid;
      flex: 1;

      .product-info__secret-timer {
        justify-content: center;
        color: var(--text-soft);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardSecretInfoComponent {
  readonly viewModel = input.required<CardSecretInfoModel>();

  private readonly _requests = inject(CardRequestsService);
  private readonly _modals = inject(ModalService);
  private readonly _guard = orderGuard();

  protected readonly number = new Load(() =>
    this._requests.getCardPan(this.viewModel().PAN).pipe(
      map((value) => {
        if (!value?.CARDPAN) throw HttpError.create('Не удалось загрузить номер карты');
        return value.CARDPAN;
      }),
    ),
  );
  protected readonly canSend = computed(() => !this.viewModel().showTimer && !this._guard.isBusy());

  constructor() {
    effect((onCleanup) => {
      const model = this.viewModel();
      this.number.loadAnew();
      onCleanup(() => model.stop());
    });
  }

  protected clickCopy({ title, value }: SecretRow): void {
    const isNumber = title === 'CardNumber';
    const text = isNumber ? this.number.value() : value;
    if (!text) return;
    // Also when the clipboard refuses: the client can read it off then.
    if (isNumber) this.viewModel().revealNumber(text);
    this.viewModel().setAlertText(copyToClipboard(text) ? title : 'notCopied');
  }

  protected getCardSecretInfo(): void {
    if (!this.canSend()) return;
    const model = this.viewModel();
    const fail = (error: unknown): void => {
      model.timer.dropTimer();
      this._modals.showError(error);
    };
    model.timer.setTimeOut(RESEND_AFTER);
    this._guard
      .send(() => this._requests.getCVV(this.viewModel().PAN), {
        movesMoney: false,
        unknownAdvice: 'Если СМС не придет, запросите код еще раз.',
      })
      .subscribe({
        next: (value) =>
          value
            ? model.setAlertText('CVV', maskedPhoneOf(value.RESULTTEXT))
            : fail('Банк не подтвердил отправку кода'),
        error: fail,
      });
  }
}
