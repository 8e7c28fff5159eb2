/*
 * Offers to let a bank debit the chosen account without asking each time. The opener passes a form
 * model to `initialize`, and the template draws nothing until it is there. Confirming hands the
 * form to the manager, whose busy signal also locks the buttons and shows the loader. Agreement
 * and refusal both end through `cancel`, so that channel does not tell the opener which it was.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { MeToMeModalManagerService } from '../../me-to-me-modal-manager.service';
import { MeToMeSettingFormModel } from '../../model/me-to-me-form-models';
import { FpsLogoComponent } from '../fps-logo/fps-logo';

/** Asks whether a bank may take the client's money without asking each time. Only "Подтвердить" lets it. */
@Component({
  selector: 'me-to-me-permission-modal',
  imports: [
    AlertComponent,
    CheckboxControl,
    FpsLogoComponent,
    LoaderComponent,
    SelectProductControl,
    SvgComponent,
    UiButtonComponent,
  ],
  template: `
    @if (form(); as form) {
      <div class="me-to-me">
        @if (!form.model.permission.HideSuccess) {
          <div class="me-to-me__done" role="status">
            <tv-svg iconPath="sprite.svg#check-boxing" />
            Операция прошла успешно
          </div>
        }
        <h2 class="me-to-me__title">Переводить без подтверждения?</h2>
        <tv-alert withIcon [disabledParts]="['Header', 'Aside']">{{ info() }}</tv-alert>
        <select-product-control [model]="form.getControl('AccountNumber')" [form]="form.Form" />
        <checkbox-control [model]="form.getControl('Accept')" [form]="form.Form" />
      </div>
      <div class="modal__footer">
        <tv-ui-button
          class="modal__controls"
          [enabled]="form.Valid && !isBusy()"
          (onClick)="confirm()"
          >Подтвердить</tv-ui-button
        >
        <tv-ui-button
          class="modal__controls"
          type="link"
          [enabled]="!isBusy()"
          (onClick)="closeModal()"
          >Отмена</tv-ui-button
        >
        <fps-logo />
      </div>
      <loader typeBg="blur" [loading]="isBusy()" />
    }
  `,
  styleUrl: '../me-to-me.scss',
  encapsulation: ViewEncapsulation.None,
})
export class MeToMePermissionModalComponent extends ModalComponentBase<void> {
  private readonly _manager = inject(MeToMeModalManagerService);
  private readonly _modals = inject(ModalService);

  protected readonly form = signal<MeToMeSettingFormModel | null>(null);
  /**
   * The manager's own signal, not a copy, so work it does for another modal would lock this one as
   * well.
   */
  protected readonly isBusy = this._manager.isBusy;
  /**
   * Names the bank by its title, or by its BIC when the title is missing or empty. The template
   * reads it inside the check for a form, so the text is not shown before the bank is known.
   */
  protected readonly info = computed(() => {
    const { Title, BIC } = this.form()?.model.permission.Bank.Properties ?? {};
    return `Денежные средства будут списываться по Вашим запросам из ${Title || BIC} без подтверждения`;
  });

  override initialize(form: MeToMeSettingFormModel): void {
    this.form.set(form);
  }

  protected confirm(): void {
    const form = this.form();
    // Repeats the button's test of validity, so an incomplete form is not sent however this method
    // is called.
    if (!form?.Valid) return;
    this._manager.allow(form).subscribe({
      next: () => {
        // The sheet is ended before the success message is shown, so the message does not have to
        // share the screen with a form already sent.
        this.cancel.next(undefined);
        this._modals.showSuccess('');
      },
      // The sheet stays open with its form as filled in, and the client can confirm again or
      // leave.
      error: (error: unknown) => this._modals.showError(error),
    });
  }

  /**
   * Sends nothing to the manager: refusing here just ends the sheet.
   */
  protected closeModal(): void {
    this.cancel.next(undefined);
  }
}
