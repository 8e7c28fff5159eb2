/*
 * Shows the terms of the chosen card product and starts the order from there. An ordinary card
 * goes on to the next step. For a school card the client's residency is checked first, then the
 * pupils are requested, and the reply leads either to the choice of a pupil or to a notice that
 * sends the client to a branch.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Observable, of, switchMap } from 'rxjs';
import { openModal } from '@bank/core/modal/open-modal';
import { busy } from '@bank/core/reactive/busy';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CardOrderRequestsService } from '../../card-order-requests.service';
import { CardCreateInfoModel } from '../../model/card-create-info-model';
import { CardCreateStepUrl } from '../../model/card-create-step';
import { CardOrderProduct, isSchoolCard } from '../../model/card-order-product';
import { SchoolCardOrderService } from '../../school-card-order.service';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { SchoolCardResultModalComponent } from '../../widgets/school-card-result-modal';
import { CardCreateStepBase } from './card-create-step-base';

/** Opens every order with the card's picture and its terms. For a school card it leads to the choice of a pupil. */
@Component({
  imports: [CardCreateStepHostComponent, ImageChangerDirective, RouterLink, SvgComponent],
  template: `
    @let info = load.value();
    <card-create-step-host
      shape="facts"
      [header]="info?.name"
      [load]="load"
      [busy]="isReadingPupils()"
      (next)="submit()"
    >
      @if (info) {
        <img class="card-terms__picture" alt="" imageChanger [src]="info.cardLogoUrl" />
        <ul class="card-terms">
          @for (item of info.items; track item.name) {
            <li class="card-terms__item">
              <span class="card-terms__icon"
                ><tv-svg [iconPath]="'sprite.svg#' + item.icon"
              /></span>
              <div class="card-terms__text">
                <div class="card-terms__name">{{ item.name }}</div>
                <div class="card-terms__value">{{ item.value }}</div>
              </div>
            </li>
          }
        </ul>
        <a class="card-terms__more" [routerLink]="service.addressOf('more-about')">
          Подробнее о карте
          <tv-svg iconPath="sprite.svg#chevron_right" />
        </a>
      }
    </card-create-step-host>
  `,
  styleUrl: './card-terms.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateInfoStepComponent extends CardCreateStepBase<CardCreateInfoModel> {
  protected readonly url = CardCreateStepUrl.info;
  private readonly _requests = inject(CardOrderRequestsService);
  private readonly _schoolCard = inject(SchoolCardOrderService);
  /**
   * Marks the time from the residency check to the end of the pupils' request. The host shows it,
   * and submit() refuses a second start meanwhile.
   */
  protected readonly isReadingPupils = busy();

  /**
   * The product last read by this page. It outlives the order in the service, which lets submit()
   * open the same product again.
   */
  private _product?: CardOrderProduct;

  protected submit(): void {
    const product = this._product;
    // Until read() has run there is no product to order.
    if (this.isReadingPupils() || !product) return;
    // A step back that led nowhere has ended the order.
    if (this.service.currentCardProduct !== product) this.service.openProduct(product);
    if (isSchoolCard(product)) this._startSchoolCard(product);
    else this.toNextStep();
  }

  protected read(product: CardOrderProduct): Observable<CardCreateInfoModel> {
    this._product = product;
    return of(new CardCreateInfoModel(product));
  }

  private _startSchoolCard(product: CardOrderProduct): void {
    // A step back ends the order before the page has gone.
    const isAwaited = () => this.isOnDisplay() && this.service.currentCardProduct === product;
    // The two requests run one after the other: a client who is not a resident gets null without
    // the pupils being requested. Destroying the page cancels the chain.
    this.service
      .getIsResident()
      .pipe(
        switchMap((isResident) => (isResident ? this._requests.getSchoolCardInfo() : of(null))),
        this.isReadingPupils.during(),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe({
        next: (pupils) => {
          // A late reply is dropped if the client has left the page or the service now holds
          // another product; otherwise it would pull them into an order they no longer want.
          if (!isAwaited()) return;
          // Null comes from the residency check, and an empty reply about the pupils is treated
          // alike.
          if (!pupils) return this._sendToBranch();
          // The order has to begin before the navigation: the select-child page reads it on
          // entering and leaves at once if the school card information is missing.
          this._schoolCard.begin(product, pupils);
          void this.router.navigateByUrl('/cabinet/main/card/create/school-card/select-child');
        },
        // An error is held to the same condition as a reply, so it doesn't pop up over some other
        // page.
        error: (error: unknown) => {
          if (isAwaited()) this.modals.showError(error);
        },
      });
  }

  private _sendToBranch(): void {
    const title = 'Для заказа “Школьной карты”  Вам необходимо обратиться в любое отделение банка';
    const notice = openModal(this.modals, SchoolCardResultModalComponent, ['attention', title]);
    // Pressing the notice's button replaces this page with the main one and then closes the
    // notice. If no modal was opened, there is nothing to subscribe to.
    notice?.content.submit.subscribe(() => {
      void this.navigation.navigateForward('/cabinet/main', { replaceUrl: true });
      notice.close();
    });
  }
}
