/*
 * Reads the bank's details as soon as the modal is created and offers the contact centre's number
 * as a link that dials. `bankInfo` carries the state of that request to `tv-load`, which has a
 * text of its own for a failure. The link is drawn when the reply has a `tel`: that field goes
 * into the address, while `formatTel` is what the client reads.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';

/** A modal that says how personal data are changed: by a call to the contact centre. */
@Component({
  selector: 'change-client-info-page',
  imports: [LoadComponent, SvgComponent],
  template: `
    <h2 class="modal__title">Изменение данных</h2>
    <p class="modal__text">Изменить данные можно, позвонив в контакт–центр</p>
    <tv-load failed="Не удалось загрузить номер телефона" [count]="1" [of]="bankInfo">
      @if (bankInfo.value()?.tel; as tel) {
        <a class="actions-button-modal change-client-info__call" [href]="'tel:' + tel">
          <span class="actions-button-modal__icon">
            <tv-svg
              class="actions-button-modal__icon-svg"
              without-hover
              iconPath="sprite.svg#phone"
            />
          </span>
          <span class="actions-button-modal__title-box">
            <span class="actions-button-modal__title">{{ bankInfo.value()?.formatTel }}</span>
            <span class="actions-button-modal__additional">Телефон контакт-центра</span>
          </span>
          <tv-svg without-hover iconPath="sprite.svg#arrow_right" />
        </a>
      }
    </tv-load>
  `,
  styles: `
    .change-client-info__call {
      text-decoration: none;

      > tv-svg {
        margin-left: auto;
        color: var(--text-faint);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ChangeClientInfoPageComponent extends ModalComponentBase {
  private readonly _bank = inject(BankInfoService);
  /**
   * The request is wrapped in a function, so declaring the field sends nothing; it goes out with
   * `load()` in the constructor.
   */
  protected readonly bankInfo = new Load(() => this._bank.getBankInfo(true));

  constructor() {
    super();
    this.bankInfo.load();
  }

  /**
   * Empty because the opener has nothing to hand over: the modal takes no arguments, and the
   * reading has already begun in the constructor.
   */
  override initialize(): void {}
}
