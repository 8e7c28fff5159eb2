import { Component, computed, effect, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { goingOn } from '@bank/core/navigation/going-on';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { tariffAddress } from '@bank/products/model/product-resources';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CardLimitFormModel } from '../../model/card-limit-form-model';
import { CardLimitListBase } from '../card-limit-list-base';

@Component({
  selector: 'tv-card-change-limit',
  imports: [
    AlertComponent,
    AmountControl,
    InAppBrowserDirective,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    ProductSumComponent,
    UiButtonComponent,
  ],
  template: `
    <new-header [label]="model.value()?.data?.Title" />
    <ion-content>
      <div class="card-form">
        <tv-load
          page
          shape="fields"
          failed="Не удалось загрузить лимит"
          empty="Не получилось найти соответствующий лимит"
          [count]="1"
          [of]="model"
        >
          @if (model.value(); as form) {
            <tv-alert withIcon [disabledParts]="['Header', 'Aside']">
              Вам доступно максимальное значение лимита согласно
              <a class="card-text-link" regime="pureUrl" [href]="ratesUrl" [inAppBrowser]="ratesUrl"
                >тарифам банка.</a
              >
              Если вы хотите установить лимит выше, необходимо обратиться в поддержку банка.
            </tv-alert>
            <div>
              <amount-control
                disable-margin
                [model]="form.getControl('ChangeLimit')"
                [form]="form.Form"
              />
              @if (form.data.MaxLimitShow) {
                <p class="card-form__note">
                  До <product-sum currency="810" [amount]="form.data.MaxChangeLimit" />
                </p>
              }
            </div>
            @if (form.data.becomesDaily) {
              <tv-alert type="attention" withIcon [disabledParts]="['Header', 'Aside']">
                После сохранения лимит станет ежедневным
              </tv-alert>
            }
            <tv-ui-button
              class="card-form__footer"
              [enabled]="form.Valid"
              (onClick)="saveLimit(form)"
              >Сохранить</tv-ui-button
            >
          }
        </tv-load>
      </div>
    </ion-content>
    <loader typeBg="transparent" [loading]="guard().isBusy()" />
  `,
  styleUrl: '../card-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardChangeLimitPageComponent extends CardLimitListBase {
  private readonly _modals = inject(ModalService);
  private readonly _routingState = inject(RoutingState);
  private readonly _goOn = goingOn();

  private readonly _guards = inject(OrderGuards);
  protected readonly guard = computed(() =>
    this._guards.of('limit', this.card().tokenId, this.limitId()),
  );
  protected readonly ratesUrl = tariffAddress();
  protected readonly model = new Load(() =>
    this.getListLimit().pipe(
      map((limits) => limits.find(({ Id }) => String(Id) === this.limitId())),
      map((limit) => limit && new CardLimitFormModel(limit)),
    ),
  );

  constructor() {
    super();
    effect(() => {
      this.card();
      this.model.loadAnew();
    });
  }

  protected saveLimit(form: CardLimitFormModel): void {
    if (!form.Valid) return;
    const { tokenId, tokenType } = this.card();
    this.guard()
      .send(() => this.limits.saveLimit(form.data.toDto(tokenId, tokenType, form)), {
        movesMoney: false,
        unknownAdvice: 'Проверьте лимиты карты, прежде чем повторить.',
        stale: () => this.manager.reinitilizeCardLimits.next(true),
      })
      .subscribe({
        next: () => this._goOn(() => this._routingState.toBack(), 'Лимит карты изменен'),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
