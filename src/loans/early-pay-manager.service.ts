import { inject, Service } from '@angular/core';
import {
  catchError,
  combineLatest,
  finalize,
  first,
  forkJoin,
  map,
  merge,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, AsSheet, openModal } from '@bank/core/modal/open-modal';
import { ProductModel } from '@bank/core/products/product-model';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { HttpError } from '@bank/core/requests/http-error';
import { orderGuard } from '@bank/operations/order-guard';
import { PageLeaving } from '@bank/operations/page-leaving';
import { remindOfResult } from '@bank/operations/reminders';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { ProductCache } from '@bank/products/product-cache';
import { EarlyPayService } from './early-pay.service';
import { CreditCaseSmsCodeFormModel } from './model/credit-case-sms-code-form-model';
import { CreditViewModel } from './model/credit-view-model';
import { EarlyPayDto, EarlyPayFormModel, isFullRepayment } from './model/early-pay-form-model';
import { CreditCaseCheckSmsModalComponent } from './widgets/check-sms-modal/credit-case-check-sms-modal';

const ERRORCODE_REJECTED_EARLYPAY_TIMEINTERVAL = -20697;
const ERRORCODE_REJECTED_EARLYPAY_ENDOFMONTH = -20698;
const ERRORCODE_REJECTED_EARLYPAY_OVERDUE = -20751;
/** The refusals whose own words the client is shown. */
const explained = [
  ERRORCODE_REJECTED_EARLYPAY_TIMEINTERVAL,
  ERRORCODE_REJECTED_EARLYPAY_ENDOFMONTH,
  ERRORCODE_REJECTED_EARLYPAY_OVERDUE,
];
const WRONG_CODE = '-20704';
/** The core system may show a debit only after so many ms. */
const BALANCE_DELAY = 1500;

/** The screen from which a repayment is started. */
export interface EarlyPayScreen {
  /** It has gone: no code is sent any more. */
  stop$: Observable<unknown>;
  /** The loan is repaid, and the client has closed the result. */
  done(): void;
  /** The repayment may have been made: the form's figures can't be trusted. */
  unknown(): void;
}

/** Leads an early repayment from the bank's notices to its result. */
@Service()
export class EarlyPayManagerService {
  private readonly _calls = inject(EarlyPayService);
  private readonly _accounts = inject(AccountService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _signing = inject(CodeSigning);
  private readonly _cache = inject(ProductCache);
  private readonly _modals = inject(ModalService);
  private readonly _untilSessionEnds = untilSessionEnds();
  private readonly _guard = orderGuard();
  private readonly _repaid = new Subject<void>();

  /** Loans and balances have been dropped by then. */
  readonly successRepayAheadOfSchedule = this._repaid.asObservable();
  readonly isBusy = this._guard.isBusy;

  /** A new model: with the notices and the form, with notices that forbid it, or with the failure. */
  updateEarlyPayInfo({
    Model,
    CreditDetailedInfo,
  }: CreditViewModel): Observable<EarlyPayFormModel> {
    const model = new EarlyPayFormModel();
    const notices$ = this._calls.getEarlyPayMessages(Model.Id);
    // The notices speak first: their no holds over whatever becomes of the form.
    const form$ = forkJoin([
      this._calls.getEarlyPayAnketa(CreditDetailedInfo?.CreditProgram),
      this._calls.getEarlyPayInfo(Model.Id),
    ]).pipe(
      catchError(() => of('failed' as const)),
      startWith('awaited' as const),
    );
    return combineLatest([notices$, form$]).pipe(
      first(([{ canEarlyPay }, form]) => !canEarlyPay || form !== 'awaited'),
      map(([{ messages, canEarlyPay }, form]) => {
        model.messages = messages;
        if (!canEarlyPay) model.messagesType = 'error';
        else if (Array.isArray(form)) {
          model.initialize(...form);
          // Late names join the form, and without any the bank's own do.
          this._accounts.getAccountsWithoutCards().subscribe({
            next: (accounts) => model.nameAccounts(accounts),
            error: () => undefined,
          });
        }
        model.setCurrency(Model.Currency);
        model.showLoadInfoError = canEarlyPay && !model.controls.length;
        return model;
      }),
      catchError((failure: unknown) => {
        const { ErrorCode, ErrorText } = HttpError.safeCast(failure);
        model.showLoadInfoError = true;
        if (ErrorText && explained.includes(Number(ErrorCode))) model.errorTextMessage = ErrorText;
        return of(model);
      }),
    );
  }

  repayAheadOfSchedule(
    model: EarlyPayFormModel,
    credit: CreditViewModel,
    screen: EarlyPayScreen,
  ): void {
    if (this.isBusy()) return;
    // What is paid is what the bank has checked, whatever happens to the form meanwhile.
    const payment = model.toDto();
    const account = model.getFormValue<ProductModel>('ACCOUNT');
    model.loading = true;
    this._guard
      .send(
        () =>
          this._leaving.unlessLeft(this._calls.checkAvailableEarlyPaySign(credit, payment)).pipe(
            // Looked at only now: a step back ends the screen, and its client is to be told before.
            switchMap((answer) => of(answer).pipe(takeUntil(screen.stop$))),
            switchMap(({ PHONE }) => this._payByCode(model, credit, payment, PHONE)),
          ),
        { stale: () => this._readBalanceLater(account) },
      )
      .pipe(finalize(() => (model.loading = false)))
      .subscribe({
        next: () => {
          this._repaid.next();
          this.showSuccessEarlyPayModal(credit, payment).subscribe(() => screen.done());
        },
        error: (error: HttpError) => {
          this._modals.showError(error);
          if (error.OutcomeUnknown) screen.unknown();
          else if (isFullRepayment(payment.PAYTYPE)) this.renewFigures(model, credit);
        },
      });
  }

  /** The debt grows at midnight, and the client can't write the sum that settles it by then. */
  renewFigures(model: EarlyPayFormModel, { Model }: CreditViewModel): void {
    this._calls.getEarlyPayInfo(Model.Id).subscribe({
      // What is being paid is what stood there at the tap.
      next: (info) => this.isBusy() || model.renewFigures(info),
      // The former figures do: a refusal tells, and asks again.
      error: () => undefined,
    });
  }

  /** Tells once that the result is being closed, in whichever way. */
  showSuccessEarlyPayModal({ Model }: CreditViewModel, { PAYTYPE }: EarlyPayDto): Observable<void> {
    const texts = resultTexts(PAYTYPE, Model.Id);
    const options = { title: 'Досрочное гашение', showConfirm: true, ...texts };
    const result = openModal(
      this._modals,
      CreditCaseCheckSmsModalComponent,
      [new CreditCaseSmsCodeFormModel(), options],
      { ...AsSheet, ...AsResult },
    );
    if (!result) return of(undefined);
    const { content, end$ } = result;
    remindOfResult(result, texts.confirmationTitle);
    content.confirm.subscribe(result.close);
    return merge(content.confirm, end$).pipe(take(1), this._untilSessionEnds());
  }

  private _payByCode(
    model: EarlyPayFormModel,
    credit: CreditViewModel,
    payment: EarlyPayDto,
    phone?: string,
  ): Observable<unknown> {
    const target = { phone, caseId: credit.Model.Id };
    return this._signing.sign({
      send: ({ trying }) => this._calls.sendEarlyPaySMS(target, trying),
      check: (code, { trying }) => this._calls.checkEarlyPaySMS(target, code, trying),
      order: () => {
        // The dialog may be closed before the answer: the form stays covered.
        model.loading = true;
        return this._calls.earlyPay(credit, payment);
      },
      wrongCodes: [WRONG_CODE],
      phone,
      onSent: () => (model.loading = false),
    });
  }

  private _readBalanceLater(account: ProductModel | undefined): void {
    const number = account?.Id;
    if (!number) return;
    timer(BALANCE_DELAY)
      .pipe(
        switchMap(() => {
          this._cache.removeBalance(number);
          return this._cache.getBalanceInfo(number, account.Currency);
        }),
        this._untilSessionEnds(),
      )
      // By now the client may be looking at the first answer.
      .subscribe(() => this._cache.reloadStorage());
  }
}

function resultTexts(kind: unknown, id: string) {
  return isFullRepayment(kind)
    ? {
        confirmationTitle: 'Полное досрочное погашение выполнено',
        confirmationText:
          'Полное досрочное погашение выполнено.\nКредитный договор в процессе закрытия. По окончанию данной процедуры, кредит перестанет отображаться у Вас в разделе «Кредиты».',
      }
    : {
        confirmationTitle: 'Досрочное гашение произведено',
        confirmationText: `Досрочное погашение произведено. График платежей по состоянию на ${formatDateDots(new Date())} обновлен в разделах «График платежей» и «Документы» (в формате pdf) в кредитном договоре №${id}`,
      };
}
