/*
 * Reads whether the client's phone is bound to an account, shows the layout that fits, and sends
 * the orders that bind, change or remove it. `getData` notes how to read and starts `layout`,
 * whose `_read` picks the invitation, the present binding or the form of a new one. The orders go
 * through `_send`, which joins the guard against repeated sending with the confirmation by code. A
 * finished order sets `successText`; one that was given up, or whose outcome is unknown, leads
 * back to `getData`, so that the page shows what the bank now holds.
 */
import {
  afterRenderEffect,
  Component,
  ElementRef,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ActionResult } from '@bank/auth/client-requests';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { Layers } from '@bank/core/navigation/layers';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { OrderConfirmationManagerService } from '@bank/operations/order-confirmation-manager.service';
import { orderGuard } from '@bank/operations/order-guard';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { isOwnBank } from '@bank/transfers/model/banks';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { FastPaymentSystemService } from '../../fast-payment-system.service';
import {
  FastPaymentSystemLayout,
  FastPaymentSystemLayoutState as State,
} from '../../model/fast-payment-system-layout-state';
import {
  FastPaymentSystemFormModel,
  FastPaymentSystemModel,
} from '../../model/fast-payment-system-model';
import { FpsHeaderComponent } from '../../widgets/fps-header/fps-header';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';
import { FpsOutcomeComponent } from '../../widgets/fps-outcome/fps-outcome';
import { FastPaymentSystemFormComponent } from './fast-payment-system-form';

const BoundText =
  'Банк “ЛЮВ” (АО) успешно подключен для получения переводов через Систему Быстрых Платежей';
const DefaultBankText =
  'Банк “ЛЮВ” (АО) установлен по умолчанию для получения переводов через Систему Быстрых Платежей';
const RemovalText =
  'После удаления будет невозможен перевод по данному номеру телефона в Банк “ЛЮВ” (АО). Продолжить?';

/** The operator's code, which a change of the default bank takes; the bank's own has four digits. */
const OPERATOR_CODE_LENGTH = 6;

/** Binds the client's phone to one of their accounts, so that money sent to it from other banks arrives there. */
@Component({
  selector: 'fast-payment-system-page',
  imports: [
    AlertComponent,
    FastPaymentSystemFormComponent,
    FpsHeaderComponent,
    FpsLogoComponent,
    FpsOutcomeComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    SettingsPageCss,
    UiButtonComponent,
  ],
  templateUrl: './fast-payment-system-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class FastPaymentSystemPageComponent {
  protected readonly service = inject(FastPaymentSystemService);
  private readonly _accounts = inject(AccountService);
  private readonly _confirmation = inject(OrderConfirmationManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _layers = inject(Layers);
  private readonly _guard = orderGuard();
  /** Without a binding, the form of a new one opens in place of the invitation. */
  private _skipsPreview = false;
  /** A new binding whose code was given up goes on as it was filled in. */
  private _unfinished?: FastPaymentSystemLayout;

  protected readonly State = State;
  protected readonly isBusy = this._guard.isBusy;
  protected readonly layout = new Load(() => this._read());
  /** Null until an order is done. */
  protected readonly successText = signal<string | null>(null);
  /**
   * Read as an element, since the effect below looks for the heading inside it; undefined while no
   * outcome is shown.
   */
  private readonly _outcome = viewChild(FpsOutcomeComponent, { read: ElementRef });

  constructor() {
    this.getData();
    // The form has gone with the button that had the focus: a screen reader goes on at the outcome.
    afterRenderEffect(() => {
      // While a layer lies over the page, the focus is left where it is.
      if (!this._layers.top()) this._outcome()?.nativeElement.querySelector('h2')?.focus();
    });
  }

  /**
   * The fields have to be set before `loadAnew`, because `_read` decides by them.
   */
  protected getData(skipsPreview = false): void {
    const layout = this.layout.value();
    // Only the form of a new binding is kept. A change of an existing one is dropped, and the
    // binding is read from the bank again.
    this._unfinished = layout?.state === State.NewBinding ? layout : undefined;
    this._skipsPreview = skipsPreview;
    this.successText.set(null);
    this.layout.loadAnew();
  }

  /**
   * No request is needed. As the state is no longer `NewBinding`, the next `getData` finds nothing
   * unfinished, and what was filled in is gone.
   */
  protected cancelNewBinding(): void {
    this.layout.set({ state: State.Preview });
  }

  protected sendNewBinding(form: FastPaymentSystemFormModel): void {
    // A phone that shops know already has an alias, which is changed.
    if (this.service.accHaveC2B) return this.sendEditBinding(form);
    const SetDefaultBank = form.isDefaultBank;
    const request = { ...binding(form), Accept: form.isAccepted, SetDefaultBank };
    // With the default bank ticked, the code has the operator's six digits; otherwise the length
    // is left undefined.
    this._send(
      () => this.service.addNewBinding(request),
      BoundText,
      SetDefaultBank ? OPERATOR_CODE_LENGTH : undefined,
    );
  }

  protected sendEditBinding(form: FastPaymentSystemFormModel): void {
    const request = { ...binding(form), SetDefaultBank: form.isDefaultBank };
    this._send(() => this.service.sendEditBinding(request), BoundText);
  }

  protected setDefaultBank({ data }: FastPaymentSystemFormModel): void {
    this._send(
      () => this.service.setDefaultBank({ Alias: data.Phone }),
      DefaultBankText,
      OPERATOR_CODE_LENGTH,
    );
  }

  protected deleteBinding({ data }: FastPaymentSystemFormModel): void {
    const answer$ = askQuestion(this._modals, RemovalText, {
      yes: 'Продолжить',
      no: 'Отменить',
      inSheet: true,
    });
    // Any answer but yes ends here, before the guard is involved.
    answer$.subscribe((isSure) => isSure && this._send(() => this._remove(data.Phone), ''));
  }

  /** Banks that may take money lose that leave first: a refusal of this keeps the binding. */
  private _remove(phone: string): Observable<ActionResult> {
    return this.service.getAliasInfo(phone).pipe(
      switchMap((alias) => {
        const { Me2Me, Permissions } = alias?.Properties ?? {};
        // A bank counts only if both the alias and its own permission have `Me2Me`. With three
        // permissions, two of them so marked, two banks are passed on; if the alias lacks the mark
        // or is missing, none is.
        const allowed = rowsOf(Permissions).filter(({ Properties }) => Me2Me && Properties?.Me2Me);
        const banks = allowed.flatMap(({ Pid }) => Pid || []);
        // `of(undefined)` still emits once, and the removal below hangs on that: an empty stream
        // would end without deleting anything.
        return banks.length ? this.service.setAliasPermission(phone, false, banks) : of(undefined);
      }),
      switchMap(() => this.service.deleteCurrentBinding({ Alias: phone })),
    );
  }

  /**
   * Takes the order as a function, so that the request is made only when the guard runs its
   * callback. There are three ways out: an answer shows the success text, an error is told, and an
   * end without an answer means that the confirmation was given up.
   */
  private _send(
    order: () => Observable<ActionResult>,
    successText: string,
    oneTimePasswordLength?: number,
  ): void {
    const unknownAdvice = 'Проверьте настройки СБП, прежде чем повторить.';
    const transferType = 'FastPaymentSystemSetting';
    const config = { transferType, oneTimePasswordLength, unknownAdvice };
    // Tells a finished order from one given up, since both end in `complete`.
    let isAnswered = false;
    this._guard
      .send(() => this._confirmation.follow(order(), config), { movesMoney: false, unknownAdvice })
      .subscribe({
        next: () => {
          isAnswered = true;
          this.successText.set(successText);
        },
        error: (error: HttpError) => {
          this._modals.showError(error);
          // The order may have been carried out, so the page is read again: a binding that came
          // about is shown, and otherwise a new one goes on as filled in. After a plain refusal
          // the form just stays.
          if (error.OutcomeUnknown) this.getData(true);
        },
        // After an answer there must be no reading, because `getData` would clear the success
        // text. An error never gets here, so nothing is read twice.
        complete: () => isAnswered || this.getData(true),
      });
  }

  private _read(): Observable<FastPaymentSystemLayout> {
    return this.service.checkCurrentBinding().pipe(
      switchMap(({ phone, accountNumber }): Observable<FastPaymentSystemLayout> => {
        // Both are needed: a phone without an account counts as not bound.
        if (phone && accountNumber) return this._readBinding(phone, accountNumber);
        if (!this._skipsPreview) return of({ state: State.Preview });
        // The kept layout holds the same form model, and with it the client's entries; a new form
        // is read only when there is none.
        return this._unfinished ? of(this._unfinished) : this._readNewBinding();
      }),
    );
  }

  /**
   * Both answers are needed before anything is shown, and a failure of either fails the whole
   * load.
   */
  private _readBinding(phone: string, accountNumber: string): Observable<FastPaymentSystemLayout> {
    return forkJoin([
      this._accounts.getAccountsWithoutCards(),
      this.service.getDefaultBank({ Alias: phone }),
    ]).pipe(
      map(([accounts, bank]) => {
        // The box begins with the truth at the bank: ticked if the default bank for this phone is
        // this one.
        const box = { checked: isOwnBank(bank), disabled: false };
        const data = FastPaymentSystemModel.prepareData(phone, accounts, accountNumber, box);
        return { state: State.BindingExists, model: new FastPaymentSystemFormModel(data) };
      }),
    );
  }

  private _readNewBinding(): Observable<FastPaymentSystemLayout> {
    return forkJoin([this._accounts.getAccountsWithoutCards(), this.service.getPhoneNumber()]).pipe(
      map(([accounts, phone]) => {
        // For a new binding the box starts out ticked, and no account number is passed on.
        const box = { checked: true, disabled: false };
        const data = FastPaymentSystemModel.prepareData(phone, accounts, undefined, box);
        return { state: State.NewBinding, model: new FastPaymentSystemFormModel(data) };
      }),
    );
  }
}

/**
 * The part that the requests for a new and for a changed binding share. Without a chosen account,
 * the number goes out as an empty string, not as undefined.
 */
function binding({ data, account }: FastPaymentSystemFormModel) {
  return { Alias: data.Phone, AccountNumber: account?.Id ?? '' };
}
