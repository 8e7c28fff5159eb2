import { Component, inject, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { CopyButtonComponent } from '@bank/accounts-deposits/widgets/copy-button/copy-button';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardRequestsService } from '../../card-requests.service';
import { CardModel } from '../../model/card-model';

/** A virtual card's whole number and CVV2: asked for at each opening, and gone with it. */
@Component({
  selector: 'secret-details-modal',
  imports: [CopyButtonComponent, LoadComponent, ProductInfoCss, UiButtonComponent],
  template: `
    <h2 class="modal__title">Секретные реквизиты</h2>
    <tv-load
      class="modal__content"
      shape="facts"
      failed="Не удалось загрузить реквизиты"
      [count]="2"
      [of]="itemList"
    >
      <div class="product-info" product-info-shared-css>
        @for (row of itemList.items(); track row.text) {
          <div class="product-info__item product-info__wrapper">
            <div>
              <p class="product-info__secret-title">{{ row.text }}</p>
              <p class="product-info__secret-data">{{ row.value }}</p>
            </div>
            <button [attr.aria-label]="'Скопировать: ' + row.text" [copyText]="row.value"></button>
          </div>
        }
      </div>
    </tv-load>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="submitEvent()">Продолжить</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SecretDetailsModalComponent extends ModalComponentBase<void> {
  private readonly _requests = inject(CardRequestsService);
  private _pan = '';

  protected readonly itemList = new Load(() =>
    this._requests.getCardSecretDetails(this._pan).pipe(
      map((details) => {
        const rows = [
          { text: 'CVV2', value: details?.CVV2 ?? '' },
          { text: 'Номер карты (PAN)', value: details?.PAN ?? '' },
        ].filter(({ value }) => value);
        // Every virtual card has them: none is a failure, and they can be asked for again.
        if (!rows.length) throw HttpError.create(EmptyErrorText);
        return rows;
      }),
    ),
  );

  override initialize({ PAN }: Pick<CardModel, 'PAN'>): void {
    this._pan = PAN;
    this.itemList.loadAnew();
  }

  submitEvent(): void {
    this.submit.next();
  }
}
