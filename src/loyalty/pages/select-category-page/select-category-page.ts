/*
 * Offers the categories open to one account and sends the chosen one. The account's key arrives in
 * the navigation state, first serves to load the form and later goes into the order, so nothing
 * works without it, and the page then gives way to its parent. The guard wraps the order and holds
 * the button and the loader while it runs. Whatever the outcome, an event tells the showcase to
 * renew its options; an answer ends in a result, an error leaves the form open.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { onEntry } from '@bank/core/navigation/on-entry';
import { AnalyticsEventCategory, CashbackPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { orderGuard } from '@bank/operations/order-guard';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CashbackAccountKey, CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { CashbackResultStatus } from '../../loyalty-calls';
import { SelectCategoryFormModel } from '../../model/select-category-form-model';
import {
  CashbackResult,
  endWithResult,
  refusedResult,
} from '../../widgets/result-modal/result-modal';

/**
 * What the calling page has to pass in the navigation state.
 */
interface Choice {
  /** The month has no category yet. */
  forFirstTime: boolean;
  /**
   * The key used both for the list of categories and for the order itself.
   */
  data: CashbackAccountKey;
}

const texts = {
  set: {
    page: 'Выбор категории',
    title: 'Категория применится с 1 числа следующего месяца',
    button: 'Выбрать',
  },
  change: {
    page: 'Изменение категории',
    title: 'Категория изменится с 1 числа следующего месяца',
    button: 'Изменить',
  },
};

/** The choice of the category in which an account earns more next month. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    LoadFailureComponent,
    LoaderComponent,
    NewHeaderComponent,
    RadioButtonControl,
    UiButtonComponent,
  ],
  template: `
    <new-header [label]="texts().page" [isNewLineLabel]="true" />
    <ion-content mode="md" [forceOverscroll]="false">
      <tv-load page class="loyalty-form" failed="Сервис временно недоступен" [of]="model">
        <tv-load-failure
          load-empty
          page
          text="Сервис временно недоступен"
          (retry)="model.loadAnew()"
        />
        @if (model.value(); as form) {
          <p class="loyalty-form__note">{{ texts().title }}</p>
          <radio-button-control [model]="form.getControl('Category')" [form]="form.Form" />
          <div class="loyalty-form__footer">
            <tv-ui-button [enabled]="form.Valid && !guard.isBusy()" (onClick)="setCategory(form)">{{
              texts().button
            }}</tv-ui-button>
          </div>
        }
      </tv-load>
    </ion-content>
    <loader typeBg="transparent" [loading]="guard.isBusy()" />
  `,
  styleUrl: '../../loyalty.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelectCategoryPageComponent {
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _events = inject(GlobalEventService);
  private readonly _modals = inject(ModalService);
  private readonly _tracker = inject(EventTrackerService);
  /**
   * The arrow puts off reading the model, which is declared further down and does not exist yet
   * when this field is set.
   */
  private readonly _end = endWithResult(() => this.model.loadAnew());
  /** The page of the account's cashback. */
  private readonly _parent: string;
  /**
   * Set by the entry callback in the constructor and read later by the model and by setCategory.
   * It stays undefined if the page was opened without a choice.
   */
  private _accountData?: CashbackAccountKey;

  protected readonly guard = orderGuard();
  protected readonly texts = signal(texts.change);
  /**
   * The cast holds because the entry callback stores the key before it starts the load. An answer
   * without categories passes through as it is, so no form is built from it and the template has
   * nothing to draw.
   */
  protected readonly model = new Load(() =>
    this._loyalty
      .getAviableToSetCategory(this._accountData as CashbackAccountKey)
      .pipe(map((categories) => categories && new SelectCategoryFormModel(categories))),
  );

  constructor() {
    const router = inject(Router);
    // A snapshot is enough, as the parent's address is worked out once in the constructor.
    const { account, segment, hashPan } = inject(ActivatedRoute).snapshot.params;
    // The last segment is spread in only when there is one, because the router throws on an
    // undefined segment. An account without hashPan gives three parts, one with it gives four.
    const place = ['account', account, segment, ...(hashPan ? [hashPan] : [])];
    // Building a tree first escapes the parameters as address segments. The string form then suits
    // both the redirect below and the end of the order.
    this._parent = router.createUrlTree(['/cabinet/main/loyalty/cashback', ...place]).toString();
    // The check after this call needs the callback to have run by then; a choice that came later
    // would find the page already redirected.
    onEntry<Choice>(({ forFirstTime, data }) => {
      if (!data) return;
      // The key comes before loadAnew, whose request reads it.
      this._accountData = data;
      this.texts.set(texts[forFirstTime ? 'set' : 'change']);
      this.model.loadAnew();
    });
    // Nobody has said what the choice is for.
    if (!this._accountData) void router.navigateByUrl(this._parent, { replaceUrl: true });
  }

  protected setCategory(form: SelectCategoryFormModel): void {
    // Key and category are taken once at the start, so the order, and the title of the result,
    // speak of the same category even if the control changes meanwhile.
    const { _accountData: key } = this;
    const { category } = form;
    if (!key || !category) return;
    // Counted before the order is sent, so the figure stands for taps with a valid choice, not for
    // successful changes.
    this._tracker.trackEvent(
      AnalyticsEventCategory.cashbackPageActions,
      CashbackPageAction.detailCardOptionSetCategoryButtonClick,
    );
    this.guard
      .send(() => this._loyalty.setCategory(key, category.CategoryId), {
        movesMoney: false,
        form,
        unknownAdvice: 'Проверьте категорию счета, прежде чем повторить.',
      })
      .subscribe({
        // An answer is not yet a success: resultOf decides by the status. The options are renewed
        // before the result is shown, so the showcase can ask for them meanwhile.
        next: (status) => {
          this._refreshOptions();
          this._end(resultOf(status, category.Label), this._parent);
        },
        // After a failure the bank may still have taken the order, hence the renewal here too. The
        // form is kept, and the client can send it again.
        error: (error: unknown) => {
          this._refreshOptions();
          this._modals.showError(error);
        },
      });
  }

  /**
   * The showcase listens for this event and loads its options block anew, leaving the other blocks
   * alone.
   */
  private _refreshOptions(): void {
    this._events.triggerEvent({ type: GlobalEventType.RefreshCashbackOptions });
  }
}

/**
 * Any status but SUCCESS ends as the same refusal, including one added to the enumeration later.
 * For the label "Аптеки" a success reads: Категория "Аптеки" успешно установлена.
 */
function resultOf(status: CashbackResultStatus, label: string): CashbackResult {
  if (status !== CashbackResultStatus.SUCCESS) return refusedResult;
  return { STATUS: status, TITLE: `Категория "${label}" успешно установлена` };
}
