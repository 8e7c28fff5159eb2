/*
 * Holds the last two screens of becoming a client: the statement to read and sign, and the word of
 * success. Neither talks to the bank. The first gets its document from the parent and only reports
 * that the client wants to sign, while the second needs no data at all. Both lead out to the
 * sign-in page.
 */
import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { DialogMarkComponent } from '@bank/ui-kit/dialogs/dialog-mark';

const STATEMENT = 'Заявление к присоединению к ДКБО';

/** The statement that makes a person a client, to read and to sign. */
@Component({
  selector: 'unified-biometric-system-contract',
  imports: [UiButtonComponent],
  template: `
    <div class="settings-page__card">
      <button type="button" class="settings-page__row" (click)="showPDF()">
        <img src="/static/defaultImg/pdf.svg" alt="" width="40" height="40" />
        <span>
          {{ name }}
          <span class="settings-page__text" style="display: block">12 Mb</span>
        </span>
      </button>
    </div>
    <div class="settings-page__footer">
      <tv-ui-button (onClick)="accept()">Подписать заявление</tv-ui-button>
      <tv-ui-button type="link" (onClick)="cancel()">Отменить</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class UnifiedBiometricSystemContractComponent {
  /**
   * The parent's document in base64. It may be undefined by type, and is passed on to the viewer
   * as it is.
   */
  readonly docBase64 = input<string>();
  /**
   * Carries no value: the parent already has everything that signing needs.
   */
  readonly signStatement = output();

  private readonly _pdf = inject(PdfMobileService);
  private readonly _navigation = inject(NavController);
  protected readonly name = STATEMENT;

  protected showPDF(): void {
    // One constant gives the row's label, the file name with `.pdf` added, and the last argument,
    // so the three cannot drift apart.
    this._pdf.showPdfBase64(this.docBase64(), `${STATEMENT}.pdf`, STATEMENT);
  }

  protected accept(): void {
    // The screen stays as it is after this; it is replaced only when the parent moves to another
    // step.
    this.signStatement.emit();
  }

  protected cancel(): void {
    // Only navigates. Nothing is sent to the bank to withdraw the statement.
    void this._navigation.navigateBack('/account/login');
  }
}

/**
 * Has no input or output: the parent shows it once the registration is complete, and its one
 * button leaves the flow.
 */
@Component({
  selector: 'unified-biometric-system-success',
  imports: [DialogMarkComponent, UiButtonComponent],
  template: `
    <div class="ubs-success">
      <dialog-mark kind="success" />
      <h1 class="settings-page__title">Регистрация успешно завершена!</h1>
    </div>
    <div class="settings-page__footer">
      <tv-ui-button type="link" (onClick)="back()">На главную</tv-ui-button>
    </div>
  `,
  styles: `
    .ubs-success {
      display: grid;
      flex: 1;
      gap: var(--gap-6);
      place-content: center;
      place-items: center;
      text-align: center;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class UnifiedBiometricSystemSuccessComponent {
  private readonly _navigation = inject(NavController);

  protected back(): void {
    void this._navigation.navigateBack('/account/login');
  }
}
