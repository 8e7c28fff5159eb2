import { inject, Service } from '@angular/core';
import { EMPTY, map, Observable, of, switchMap, tap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { afterOrder } from '@bank/core/requests/after-order';
import { HttpError } from '@bank/core/requests/http-error';
import { PageLeaving } from '@bank/operations/page-leaving';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { PaymentFormModel } from './model/payment-form-model';
import { AutoTemplateReply, Verdict } from './model/payment-replies';
import { VendorPaymentModel, VendorPaymentRequest } from './model/vendor-payment-model';
import { VendorTemplateService } from './vendor-template.service';

const LAST_CODE = 4;
const NoMessagesText =
  'Смс-информирование по автоплатежу не удалось подключить. За разъяснением просьба обратиться в банк';
const UnknownMessagesText =
  'Неизвестно, подключено ли смс-информирование по автоплатежу. Проверьте уведомления по счету списания';

/** Saves a payment's form as a template or an autopayment. Its orders run under the caller's guard. */
@Service()
export class TemplateSavingManagerService {
  private readonly _templates = inject(VendorTemplateService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _signing = inject(CodeSigning);
  private readonly _notifications = inject(ProductNotificationService);
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);

  /** Ends without a value when the client gives up on an autopayment's code, or has left the page before it. */
  save(form: PaymentFormModel, isAuto: boolean, wantsMessages = false): Observable<Verdict> {
    const request = form.IsMultiPayment ? form.toTemplateMultiPaymentVXModel() : form.toVXModel();
    const model = form.toModel();
    if (!isAuto) return this._templates.saveTemplateVx(request, model);
    const isCalledOff = this._leaving.watch();
    return this._templates.saveAutoTemplateVx(request, model, undefined, wantsMessages).pipe(
      switchMap((reply) => {
        if (reply.Uuid) {
          return isCalledOff() ? EMPTY : this.checkSMS(request, model, reply, wantsMessages);
        }
        if (String(reply.AttemptLeft) !== '0') this.canAddNotification(model, wantsMessages);
        return of(reply);
      }),
      tap(() => this._notifications.clearStoredData()),
    );
  }

  /** Leads through the code that the bank has sent with its reply to a save. */
  checkSMS(
    request: VendorPaymentRequest,
    model: VendorPaymentModel,
    { Uuid = '', Amount, AttemptNo }: AutoTemplateReply,
    wantsMessages: boolean,
  ): Observable<Verdict> {
    return this._signing
      .sign({
        firstCode: { GUID: Uuid, ATTEMPTNO: AttemptNo },
        firstTrying: 'bank',
        lastTrying: LAST_CODE,
        triesByAttemptNo: true,
        send: () =>
          this._templates
            .saveAutoTemplateVx(request, model, Uuid, wantsMessages)
            .pipe(map((reply) => ({ ATTEMPTLEFT: reply.ATTEMPTLEFT ?? reply.AttemptLeft }))),
        check: (code) => this._templates.templateCheckSms(request, Uuid, Amount, code),
        wrongCodes: ['-1', '-14'],
      })
      .pipe(tap(() => this.canAddNotification(model, wantsMessages)));
  }

  /** Nobody waits for it: the autopayment stands whatever becomes of the messages. */
  canAddNotification({ SourceAccount = '' }: VendorPaymentModel, wantsMessages: boolean): void {
    if (!wantsMessages) return;
    const order = this._templates.addNotification(SourceAccount);
    // Whoever has read the notices since the autopayment was saved may have found them off.
    afterOrder(order, () => this._notifications.clearStoredData()).subscribe({
      next: () => this._user.fetchClientBaseInfoState(),
      error: ({ OutcomeUnknown }: HttpError) =>
        this._modals.showError(OutcomeUnknown ? UnknownMessagesText : NoMessagesText),
    });
  }
}
