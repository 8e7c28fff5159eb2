/*
 * Shows and changes the connection between the client's accounts and SBPay, depending on whether
 * the address carries a request from it. `_begin` takes the request from the address on every
 * entry and on a new link, then loads `layout` through `_read`. With a request, the page offers a
 * form, or says that the phone has to be connected first; without one, it searches the accounts
 * for an existing connection. `_intent` and `_answered` together keep a request that has its
 * answer from being offered again while the address still names it.
 */
import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { concatMap, defaultIfEmpty, filter, forkJoin, from } from 'rxjs';
import { map, Observable, of, skip, switchMap, take } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { orElse } from '@bank/core/reactive/or-else';
import { HttpError } from '@bank/core/requests/http-error';
import { DeviceFacts } from '@bank/device/device-facts';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { FastPaymentSystemService } from '../../fast-payment-system.service';
import { FastPaymentSystemConnectionService } from '../../fast-payment-system-connection.service';
import { FpsConnectionFormModel, FpsConnectionModel } from '../../model/fps-connection-model';
import { refusalText } from '../../model/refusal-text';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';
import { FpsSubscribeErrorComponent } from '../../widgets/fps-subscribe-error/fps-subscribe-error';
import { ConnectionHintComponent } from './connection-hint';

/** The `Status` of a token whose account may be debited. */
const CONNECTED = 2;

export enum FpsConnectionLayoutState {
  /**
   * SBPay has asked, and the phone is bound to an account.
   */
  NewBinding = 'NewBinding',
  /**
   * No request is open, and one of the accounts has a connected token.
   */
  BindingExists = 'BindingExists',
  /** Nothing is connected, and SBPay has not asked. */
  HintError = 'HintError',
  /** The phone has to be connected first. */
  AliasError = 'AliasError',
}

/**
 * A model exists only in the two states with a form, so the state has to be checked before the
 * model is used.
 */
type Layout =
  | { state: FpsConnectionLayoutState.HintError | FpsConnectionLayoutState.AliasError }
  | {
      state: FpsConnectionLayoutState.NewBinding | FpsConnectionLayoutState.BindingExists;
      model: FpsConnectionFormModel;
    };

/** Lets the outside payment application SBPay debit an account, when it has asked, and takes that leave back. */
@Component({
  selector: 'fps-connection-page',
  imports: [
    CheckboxControl,
    ConnectionHintComponent,
    FpsLogoComponent,
    FpsSubscribeErrorComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SelectProductControl,
    SettingsPageCss,
    TextControl,
    UiButtonComponent,
  ],
  templateUrl: './fps-connection-page.html',
  styles: `
    .fps-connection__notice {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FpsConnectionPageComponent {
  private readonly _connections = inject(FastPaymentSystemConnectionService);
  private readonly _aliases = inject(FastPaymentSystemService);
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);
  private readonly _browser = inject(InAppBrowser);
  private readonly _history = inject(RoutingState);
  private readonly _route = inject(ActivatedRoute);
  private readonly _guard = orderGuard();
  private readonly _isOnDisplay = onDisplay();
  /** What SBPay has asked for. */
  private _intent?: string;
  /** What it has got its answer to; the address may still name it. */
  private _answered?: string;

  protected readonly State = FpsConnectionLayoutState;
  protected readonly isBusy = this._guard.isBusy;
  protected readonly layout = new Load(() => this._read());
  /** A phone's browser, from which SBPay can't open the application. */
  protected readonly isAdaptive =
    !inject(DeviceFacts).isPhone && /android|iphone|ipad/i.test(navigator.userAgent);

  /**
   * The route gives its present parameters at once on subscribing; `skip(1)` leaves those to
   * `ionViewWillEnter`, or the page would load twice. A change while the page is out of sight is
   * passed over too, as entering it again reads the address anew.
   */
  constructor() {
    // Another link from SBPay, while the page is open.
    this._route.queryParams
      .pipe(
        skip(1),
        filter(() => this._isOnDisplay()),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe(() => this._begin());
  }

  /** Also on return from the page that connects the phone. */
  ionViewWillEnter(): void {
    this._begin();
  }

  protected sendNewBinding(form: FpsConnectionFormModel): void {
    // Kept apart from the field, which a newer link may change while the order is under way: the
    // answer belongs to the request that was sent.
    const intent = this._intent;
    if (!intent) return;
    this._guard
      .send(() => this._connections.sendNewBinding(form.toModel().toDtoNewBinding(intent)), {
        movesMoney: false,
        unknownAdvice: 'Проверьте подключение в приложении СБПэй, прежде чем повторить.',
      })
      .subscribe({
        next: () => {
          // Noted first, so that a later `_begin` with the same address no longer takes it for an
          // open request.
          this._answered = intent;
          this._browser.open(
            `sbpay://tokenIntent/${encodeURIComponent(intent)}/success`,
            '_system',
          );
          this._leave(intent);
        },
        // An error that the client has already been told of is not shown a second time.
        error: (error: HttpError) => error.IsTold || this._modals.showError(refusalText(error)),
      });
  }

  protected deleteBinding(form: FpsConnectionFormModel): void {
    this._guard
      .send(() => this._connections.deleteBinding(form.toModel().toDtoDeleteBinding()), {
        movesMoney: false,
        // Nothing is done here on success: the guard is given the reload, and the page shows what
        // a new reading finds.
        stale: () => this.layout.loadAnew(),
        unknownAdvice: 'Проверьте, осталась ли связка, прежде чем повторить.',
      })
      .subscribe({
        error: (error: HttpError) =>
          error.IsTold || this._modals.showError(refusalText(error, 'Связка не удалена')),
      });
  }

  private _begin(): void {
    const asked: string | undefined = this._route.snapshot.queryParams['tokenIntentId'];
    // If the address still names "7f3a-1" after that was answered, the intent becomes undefined
    // and the page looks for the connection instead; any other id counts as a new request.
    this._intent = asked === this._answered ? undefined : asked;
    this.layout.loadAnew();
  }

  /** SBPay's request is answered: nothing leads back to it. A newer one waits for its answer here. */
  private _leave(intent: string): void {
    // If "7f3a-2" has arrived while "7f3a-1" was being sent, the two differ and the page stays.
    if (!this._isOnDisplay() || this._intent !== intent) return;
    this._history.replaceBy('/cabinet/main', { way: 'Root' });
  }

  /**
   * The account of the phone has two uses: without a request it is only the first to be searched,
   * but with one the form can't do without it.
   */
  private _read(): Observable<Layout> {
    return forkJoin([
      this._aliases.checkCurrentBindingWithC2B(),
      this._accounts.getAccountsWithoutCards(),
    ]).pipe(
      switchMap(([{ accountNumber }, accounts]) => {
        if (!this._intent) {
          return this._findConnection(
            accounts.map(({ Id }) => Id),
            accountNumber,
          ).pipe(
            map((found): Layout => {
              // Null means that the accounts were asked and none is connected. When that can't be
              // told, `_findConnection` emits nothing, and this hint is not given.
              if (!found) return { state: FpsConnectionLayoutState.HintError };
              // Only the account that the token was found for goes into the form.
              const own = accounts.filter(({ Id }) => Id === found.account);
              const model = new FpsConnectionFormModel(new FpsConnectionModel(own, found.token));
              return { state: FpsConnectionLayoutState.BindingExists, model };
            }),
          );
        }
        // Entering the page again reads this anew, so a phone connected meanwhile leads on to the
        // form.
        if (!accountNumber) return of({ state: FpsConnectionLayoutState.AliasError } as const);
        const connection = new FpsConnectionModel(accounts, undefined, accountNumber);
        const model = new FpsConnectionFormModel(connection);
        return of({ state: FpsConnectionLayoutState.NewBinding, model } as const);
      }),
    );
  }

  /**
   * Asks account by account, that of the phone first, until one is connected. A no is passed over,
   * and so is a missing answer. Without a connection, nobody knows after nothing but noes, or after
   * a missing answer, and the stream just ends.
   */
  private _findConnection(accounts: readonly string[], first: string | undefined) {
    // Sorts a copy, as `sort` changes its array. Only the phone's account moves: A, B, C with C
    // first become C, A, B, and the others keep their order because sorting is stable. Without a
    // first one, nothing moves.
    const order = [...accounts].sort(
      (one, other) => Number(other === first) - Number(one === first),
    );
    // With no accounts there is nobody to ask, so "not connected" is certain from the start.
    let isAnswered = !order.length;
    let isMissing = false;
    // One account is asked at a time, and `take(1)` stops the rest once a token is found. Without
    // a token, the replies null, empty list, null give null, since one real answer came; null
    // three times, or one undefined among empty lists, give nothing at all.
    return from(order).pipe(
      concatMap((account) =>
        this._connections.getAcctTokensInfo(account).pipe(
          orElse(undefined),
          map((tokens) => {
            // An empty list counts as an answer too, whereas null is a no.
            isAnswered ||= !!tokens;
            // Undefined is what `orElse` puts in place of an answer that failed to come.
            isMissing ||= tokens === undefined;
            // The status may come as text or as a number: "2" and 2 both fit.
            const token = tokens?.find(({ Status }) => Number(Status) === CONNECTED);
            return { account, token };
          }),
        ),
      ),
      filter(({ token }) => !!token),
      take(1),
      defaultIfEmpty(null),
      filter((found) => !!found || (isAnswered && !isMissing)),
    );
  }
}
