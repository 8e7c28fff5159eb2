/*
 * Asks for a reason and cancels the receipt that `SelfEmployedCheckDetailService` holds. A tap
 * leads through a question to `create`, which locks the form and sends the order. A success
 * replaces the held receipt and goes back to its page, a definite error frees the form, and an
 * unknown outcome leads to the section's main page. Since the page can be entered again with
 * another receipt, each answer is first compared with the receipt now open.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { filter } from 'rxjs';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { goingOn } from '@bank/core/navigation/going-on';
import { HttpError } from '@bank/core/requests/http-error';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { orderGuard } from '@bank/operations/order-guard';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SelfEmployedCheckDetailService } from '../../check-detail.service';
import { SelfEmployedCancelReceiptFormModel } from '../../model/cancel-receipt-form-model';
import { SelfEmployedReceiptModel } from '../../model/receipt-model';
import { SelfEmployedReceiptRecord } from '../../model/records';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';

/** Cancels the receipt on whose page it was opened, for a reason. */
@Component({
  imports: [IonContent, NewHeaderComponent, RadioButtonControl, SettingsPageCss, UiButtonComponent],
  template: `
    <new-header label="Аннулирование чека" [isNewLineLabel]="true" />
    <ion-content>
      @if (model(); as form) {
        <div class="settings-page" settings-page-shared-css>
          <h2 class="settings-page__title">Выбрать причину:</h2>
          <div class="settings-page__card self-employed-reasons">
            <radio-button-control
              disable-margin
              [model]="form.getControl('ReasonCode')"
              [form]="form.Form"
            />
          </div>
          <div class="settings-page__footer">
            <tv-ui-button
              [enabled]="form.Valid && !isLocked() && !guard.isBusy()"
              [loading]="isLocked()"
              (onClick)="cancelReceipt(form)"
              >Аннулировать чек</tv-ui-button
            >
          </div>
        </div>
      }
    </ion-content>
  `,
  styles: '.self-employed-reasons { padding: var(--gap-3) var(--gap-4); }',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCancelReceiptPageComponent {
  private readonly _details = inject(SelfEmployedCheckDetailService);
  private readonly _service = inject(SelfEmployedService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);
  /**
   * Blocks going back during an order, while `isLocked` belongs to the open receipt and can
   * outlast the order.
   */
  protected readonly guard = orderGuard();
  private readonly _goOn = goingOn();
  /** All receipts are cancelled on this page: the client may come back to it from another one. */
  private _receipt = this._details.incomeModel;

  /** None for a page that was opened by its address. */
  protected readonly model = signal(this._makeForm());
  protected readonly isLocked = signal(false);

  constructor() {
    onBack(() => !this.guard.isBusy());
  }

  /**
   * Ionic calls this on each entry, also when a kept page is shown again and the constructor does
   * not run.
   */
  ionViewWillEnter(): void {
    const { incomeModel } = this._details;
    // Compared by number, not by object: a new model of the same receipt keeps the form, the
    // chosen reason and the lock.
    const isOther = incomeModel?.receiptId !== this._receipt?.receiptId;
    this._receipt = incomeModel;
    if (isOther) {
      this.model.set(this._makeForm());
      // The lock was that of the former receipt and must not hold up this one.
      this.isLocked.set(false);
    }
    if (!this.model()) this._navigation.backTo(SectionMain);
  }

  protected cancelReceipt(form: SelfEmployedCancelReceiptFormModel): void {
    // Checked here to spare the client a needless question, and once more in `create`, because the
    // state may change while the question is open.
    if (!form.Valid || this.isLocked()) return;
    askQuestion(this._modals, 'Вы действительно хотите аннулировать чек?', {
      message: 'Это приведет к пересчету налога.',
      yes: 'Аннулировать',
      no: 'Отменить',
    })
      .pipe(filter(Boolean))
      .subscribe(() => this.create(form));
  }

  protected create(form: SelfEmployedCancelReceiptFormModel): void {
    // Held for the whole order, because `_receipt` may point to another receipt by the time the
    // answer comes.
    const receipt = this._receipt;
    if (!receipt || this.isLocked()) return;
    this.isLocked.set(true);
    // Tells a completion after an answer from one without any.
    let isDone = false;
    this.guard
      .send(() => this._service.postCancelReceipt(form.toModel()), {
        movesMoney: false,
        unknownAdvice: 'Проверьте историю чеков, прежде чем повторить.',
      })
      .subscribe({
        next: (record) => {
          isDone = true;
          this._showCheckDetail(receipt, record);
        },
        error: (error: HttpError) => {
          // The receipt may be cancelled already, so the lock stays and the form cannot be sent a
          // second time.
          if (error.OutcomeUnknown) {
            return this._goOnFrom(receipt, () => this._navigation.backTo(SectionMain));
          }
          this._release(receipt);
          this._modals.showError(error);
        },
        // An order that ends without an answer frees the form. After a success the form stays
        // locked, as the receipt is cancelled.
        complete: () => isDone || this._release(receipt),
      });
  }

  /** The receipt's page lies under this one, and follows the held receipt. */
  private _showCheckDetail(
    receipt: SelfEmployedReceiptModel,
    record: Partial<SelfEmployedReceiptRecord>,
  ): void {
    // A reply without a receipt number is no full receipt, so the present model is kept. The
    // former model gets the mark in both cases, so whoever still holds it sees the cancellation.
    const cancelled = record.receiptId
      ? new SelfEmployedReceiptModel(record as SelfEmployedReceiptRecord)
      : receipt;
    // The reply may lack the time, too.
    cancelled.isCancelation = receipt.isCancelation = true;
    this._goOnFrom(
      receipt,
      () => {
        // Replaced before going back, so that the page beneath finds the cancelled receipt.
        this._details.incomeModel = cancelled;
        this._navigation.backTo(`${SectionMain}/check-detail`);
      },
      'Чек аннулирован',
    );
  }

  private _release(receipt: SelfEmployedReceiptModel): void {
    // An answer about receipt A that arrives while B is open must not lift the lock of B.
    if (this._isOpen(receipt)) this.isLocked.set(false);
  }

  /** A client who has come here with another receipt meanwhile stays with it. */
  private _goOnFrom(receipt: SelfEmployedReceiptModel, goOn: () => void, told?: string): void {
    // Checks again when the step is carried out, since the client may have moved on between the
    // answer and that moment.
    const goOnHere = () => this._isOpen(receipt) && goOn();
    // With another receipt open the page stays where it is: a success is still told, while an
    // unknown outcome passes without a message here.
    if (this._isOpen(receipt)) this._goOn(goOnHere, told);
    else if (told) this._modals.showSuccess(told);
  }

  private _isOpen({ receiptId }: SelfEmployedReceiptModel): boolean {
    return this._receipt?.receiptId === receiptId;
  }

  /**
   * Also runs while the fields are being initialised, so `_details` and `_receipt` have to be
   * declared above `model`. Without a receipt or a taxpayer number there is no form, and entering
   * the page leads back to the main one.
   */
  private _makeForm(): SelfEmployedCancelReceiptFormModel | undefined {
    const inn = this._details.clientInfo?.inn;
    if (!this._receipt || !inn) return undefined;
    return new SelfEmployedCancelReceiptFormModel(inn, this._receipt.receiptId);
  }
}
