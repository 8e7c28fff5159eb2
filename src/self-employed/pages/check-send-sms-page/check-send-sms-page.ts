/*
 * Asks for a phone number and passes it, with the receipt's text, to the device's messages.
 * Receipt and client's details come from the shared detail service and are read anew on entry and
 * on submit; without either of them, entering leads back to the section's main page. The page is
 * left after submitting only when the messages report that they opened.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { log } from '@bank/core/diagnostics/log';
import { formatPhone } from '@bank/core/money/text-format-utils';
import { TextMessages } from '@bank/device/text-messages';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SelfEmployedCheckDetailService } from '../../check-detail.service';
import { SelfEmployedCheckSendSmsFormModel } from '../../model/check-send-sms-form-model';
import { SectionMain, SectionNavigation } from '../../section-navigation';

/** Hands a receipt to the phone's messages, for the buyer. */
@Component({
  imports: [IonContent, NewHeaderComponent, SettingsPageCss, TextControl, UiButtonComponent],
  template: `
    <new-header label="Отправить в СМС" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <text-control
          [model]="form.getControl('PhoneNumber')"
          [form]="form.Form"
          (keydown.enter)="onSubmit()"
        />
        <div class="settings-page__footer">
          <tv-ui-button (onClick)="onSubmit()">Отправить чек</tv-ui-button>
        </div>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckSendSmsPageComponent {
  private readonly _details = inject(SelfEmployedCheckDetailService);
  private readonly _messages = inject(TextMessages);
  private readonly _navigation = inject(SectionNavigation);
  protected readonly form = new SelfEmployedCheckSendSmsFormModel();
  /**
   * The receipt the typed number belongs to. It starts as the current one, so a first entry with
   * that receipt does not reset the form.
   */
  private _receipt = this._details.incomeModel;

  ionViewWillEnter(): void {
    const { incomeModel, clientInfo } = this._details;
    if (!incomeModel || !clientInfo) return this._navigation.backTo(SectionMain);
    // Found again from another receipt, it must not offer the former buyer's number.
    if (incomeModel !== this._receipt) this.form.reset();
    // Remembered after the comparison, or the change would go unnoticed. Entering again with the
    // same receipt keeps the number; entering with another clears it once.
    this._receipt = incomeModel;
  }

  protected onSubmit(): void {
    const { incomeModel: receipt, clientInfo } = this._details;
    // The tap shows what is wrong with the number.
    this.form.markAsTouched();
    // Enter in the field calls this method as well as the button, so validity is checked here and
    // not left to the button.
    if (!this.form.Valid || !receipt || !clientInfo) return;
    // Has to precede the reading of shareInfo below, as the text is to be taken from a receipt
    // with its client set.
    receipt.setClient(clientInfo);
    const phone = formatPhone(this.form.getFormValue('PhoneNumber')) ?? '';
    this._messages.write(phone, receipt.shareInfo).then(
      (isOpened) => isOpened && this._navigation.backTo(SectionMain),
      () => log('The messages did not open'),
    );
  }
}
