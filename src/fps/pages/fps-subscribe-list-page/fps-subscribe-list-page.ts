/*
 * Lists the shops that have a binding, narrowed by the search text, and leads to the page of the
 * one that is tapped. Entering the page loads the list, and a signal from the shared payment
 * service makes it load anew, which is how an order sent from a shop's own page shows up here. The
 * visible names are computed from the loaded list and the search text, so neither has to update
 * the other.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { FastPaymentSystemService } from '../../fast-payment-system.service';
import { FpsSubscriptionService, ShopSubscription } from '../../fps-subscription.service';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';

/** The shops that may debit an account by themselves. */
@Component({
  selector: 'fps-subscribe-list-page',
  imports: [
    EmptyStateComponent,
    FpsLogoComponent,
    IonContent,
    LoadComponent,
    NavItemComponent,
    NewHeaderComponent,
    SearchControl,
    SettingsPageCss,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Настройки привязки счета" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <tv-load
          page
          class="settings-page__body"
          failed="Не удалось загрузить привязки счета"
          [of]="subscriptions"
        >
          <ng-container load-empty>
            <search-control [model]="search" />
            <tv-empty-state
              text="Привязок счета нет"
              note="Здесь появятся магазины, которым вы разрешите списывать деньги"
            />
          </ng-container>
          <search-control [model]="search" />
          @if (shown().length) {
            <div class="settings-page__card">
              @for (item of shown(); track item.SubscriptionToken) {
                <nav-item
                  arrowIcon="arrow_right"
                  [label]="item.RetailerName"
                  (click)="open(item)"
                />
              }
            </div>
          } @else {
            <tv-empty-state role="status" text="Ничего не найдено" />
          }
        </tv-load>
        <div class="settings-page__footer">
          <tv-ui-button type="secondary" (onClick)="toMain()">На главную</tv-ui-button>
          <fps-logo />
        </div>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FpsSubscribeListPageComponent {
  private readonly _service = inject(FpsSubscriptionService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _isOnDisplay = onDisplay();

  protected readonly search = new TextControlModel('Search', '', { placeholder: 'Поиск' });
  /** Null for a client whose phone is not connected, who is told so here, and not over another page. */
  protected readonly subscriptions = new Load(() =>
    this._service.getSubscriptions().pipe(
      tap((list) => {
        // A missing list and an empty one are different cases: [] is truthy, so a client who
        // simply has no bindings gets no error. The display is checked when the answer arrives,
        // since the client may have moved on while it was awaited.
        if (!list && this._isOnDisplay()) this._modals.showError('Привязка счета не найдена');
      }),
    ),
  );
  /**
   * The text and the names go through the same normalizing, or they could not be compared. Spaces
   * around the text are cut off, so typing only spaces hides nothing: each name includes an empty
   * text, and the whole list is shown. Before the first answer, or with a null list, the result is
   * an empty array.
   */
  protected readonly shown = computed(() => {
    const text = normalizeForSearch(this.search.CurrentValue).trim();
    return (this.subscriptions.value() ?? []).filter(({ RetailerName }) =>
      normalizeForSearch(RetailerName).includes(text),
    );
  });

  constructor() {
    // Without an argument takeUntilDestroyed works only in an injection context, so this has to
    // stay in the constructor. It ends the subscription with the page; otherwise a destroyed page
    // would go on loading at each signal.
    inject(FastPaymentSystemService)
      .refreshSubscriptions.pipe(takeUntilDestroyed())
      .subscribe(() => this.subscriptions.loadAnew());
  }

  /** Also on return from the page that connects the phone. */
  ionViewWillEnter(): void {
    this.subscriptions.load();
  }

  /**
   * Only the token goes into the address. The next page finds the entry in a list that it reads
   * itself, so it does not depend on what is held here.
   */
  protected open({ SubscriptionToken: token }: ShopSubscription): void {
    void this._router.navigate(['/cabinet/main/settings/fps-subscribe-list-item'], {
      queryParams: { token },
    });
  }

  protected toMain(): void {
    void this._router.navigateByUrl('/cabinet/main');
  }
}
