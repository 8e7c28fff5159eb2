import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { HttpError } from '@bank/core/requests/http-error';
import { UnknownOutcomeTitle } from '@bank/core/requests/lost-answer';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OtpErrorModalTexts } from './otp-confirmation-texts';

/** Tells that the bank has refused a confirmed operation, or that nobody knows whether it has. */
@Component({
  imports: [SvgComponent],
  template: `
    <div class="otp-error" [class.otp-error_unknown]="isUnknown()">
      <span class="otp-error__sign">
        <tv-svg
          svg_xl
          [iconPath]="isUnknown() ? 'sprite.svg#attention-alert' : 'sprite.svg#filled-error'"
        />
      </span>
      <h2 class="otp-error__title">{{ errorTitle() }}</h2>
      <p class="otp-error__text" role="alert">{{ errorText() }}</p>
      @if (!hideActionsOnError()) {
        <button type="button" class="otp-error__action" (click)="navigateToMain()">
          <span class="otp-error__action-sign"><tv-svg iconPath="sprite.svg#home" /></span>
          {{ errorNavigateToMain }}
        </button>
      }
    </div>
  `,
  styleUrl: './otp-error-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OtpErrorModalComponent extends ModalComponentBase {
  protected readonly errorTitle = signal<string>(OtpErrorModalTexts.title);
  protected readonly errorNavigateToMain = OtpErrorModalTexts.navigateToMain;
  protected readonly errorText = signal<string | undefined>(undefined);
  protected readonly hideActionsOnError = signal(false);
  protected readonly isUnknown = signal(false);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);

  override initialize(error: HttpError, hideActionsOnError = false): void {
    this.isUnknown.set(!!error.OutcomeUnknown);
    if (error.OutcomeUnknown) this.errorTitle.set(UnknownOutcomeTitle);
    this.errorText.set(error.ErrorText);
    this.hideActionsOnError.set(hideActionsOnError);
  }

  protected async navigateToMain(): Promise<void> {
    await this._router.navigate(['cabinet']);
    await this._modals.closeAll();
  }
}
