import { Component, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { KgzSmsCodeFormModel, KgzTransferFormModel } from '../../model/kgz-transfer-form-model';
import { TransferManagerService } from '../../transfer-manager.service';

/**
 * Names recipient and rate, has a code sent, and sends the transfer with it. `submit` has the three
 * ends of an order, and outlives the dialog while the transfer is on its way.
 */
@Component({
  selector: 'kgz-transfer-confirm-modal',
  imports: [TextControl, UiButtonComponent],
  template: `
    <h2 class="modal__title">Подтверждение операции</h2>
    @if (isSmsSend()) {
      <p class="kgz-confirm__text">Мы отправили код подтверждения на {{ sentTo() }}</p>
      <text-control
        [model]="formModel.SmsCode"
        [form]="formModel.Form"
        (keydown.enter)="executeTransfer()"
      />
    } @else {
      <p class="kgz-confirm__line">
        Источник списания: <b>{{ model()?.sourceText }}</b>
      </p>
      <p class="kgz-confirm__line">
        Получатель: <b>{{ model()?.BenefName }}</b>
      </p>
      <p class="kgz-confirm__line">
        Курс, по которому будет произведен перевод: <b>{{ model()?.CurrRate }}</b>
      </p>
    }
    <p class="kgz-confirm__error" role="alert">{{ SmsErrorText() }}</p>
    @if (isSmsSend()) {
      <tv-ui-button [loading]="loading()" (onClick)="executeTransfer()">Отправить</tv-ui-button>
    } @else {
      <tv-ui-button [loading]="loading()" (onClick)="sendSms()">Продолжить</tv-ui-button>
    }
  `,
  styleUrl: './kgz-transfer-confirm-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class KgzTransferConfirmModalComponent extends ModalComponentBase<string> {
  protected readonly model = signal<KgzTransferFormModel | null>(null);
  protected readonly formModel = new KgzSmsCodeFormModel();
  protected readonly isSmsSend = signal(false);
  protected readonly sentTo = signal('');
  protected readonly SmsErrorText = signal('');
  protected readonly loading = busy();

  private readonly _manager = inject(TransferManagerService);
  private readonly _life = inject(DestroyRef);

  constructor() {
    super();
    this._life.onDestroy(() => {
      if (!(this.isSmsSend() && this.loading())) this.submit.complete();
    });
  }

  override initialize(model: KgzTransferFormModel): void {
    this.model.set(model);
  }

  sendSms(): void {
    if (this.loading()) return;
    this.SmsErrorText.set('');
    this._manager
      .sendSms(this.model()?.TransactionId ?? '')
      .pipe(this.loading.during())
      .subscribe({
        next: (address) => {
          this.sentTo.set(address?.replaceAll(' ', '\u00a0') ?? 'мобильный телефон');
          this.isSmsSend.set(true);
        },
        error: ({ OutcomeUnknown, ErrorText }: HttpError) =>
          this.SmsErrorText.set(
            (!OutcomeUnknown && ErrorText) || 'Не удалось отправить код. Попробуйте еще раз',
          ),
      });
  }

  executeTransfer(): void {
    const model = this.model();
    if (!model || this.loading() || model.IsConfirm) return;
    const code = this.formModel.SmsCode.CurrentValue ?? '';
    this.SmsErrorText.set('');
    this._manager
      .executeOutTransfer(model, code)
      .pipe(this.loading.during())
      .subscribe({
        next: () => this.submit.next(code),
        error: (error: HttpError) => {
          if (error.OutcomeUnknown || this._life.destroyed) this.submit.error(error);
          else this.SmsErrorText.set(refusalOf(error));
        },
        complete: () => this.submit.complete(),
      });
  }
}

function refusalOf({ ErrorCode, ErrorText }: HttpError): string {
  if (ErrorCode && ErrorText) return `${ErrorCode}: ${ErrorText}`;
  return ErrorText || 'Перевод не выполнен. Попробуйте еще раз';
}
