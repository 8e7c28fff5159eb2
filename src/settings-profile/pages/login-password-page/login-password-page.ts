/*
 * Offers the changes of login and password on three pages: one that holds both in folding blocks,
 * and one for each alone. The pages embed the same two components and leave the forms, orders and
 * messages to them, so an edit to either component shows on two pages. The combined page itself
 * keeps only the open state of its blocks and can show a note about the login.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { AccordeonComponent } from '@bank/ui-kit/accordion/accordeon';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SettingsAccordionComponent } from '../../widgets/settings-accordion/settings-accordion';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';
import { ChangePasswordComponent } from './change-password';
import { ChangeTextAliasComponent } from './change-text-alias';

/** Both changes, each in a block that folds. */
@Component({
  imports: [
    AccordeonComponent,
    ChangePasswordComponent,
    ChangeTextAliasComponent,
    IonContent,
    NewHeaderComponent,
    SettingsAccordionComponent,
    SettingsPageCss,
    SvgComponent,
  ],
  templateUrl: './login-password-page.html',
  styles: `
    @use 'drawing';

    .login-password__alias {
      position: relative;
    }

    .login-password__info {
      @include drawing.icon-button;

      position: absolute;
      top: 6px;
      right: 44px;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoginPasswordPageComponent {
  private readonly _modals = inject(ModalService);
  /**
   * The two states are independent: nothing in this class closes one block when the other opens.
   * Both start closed.
   */
  protected readonly isAliasOpen = signal(false);
  protected readonly isPasswordOpen = signal(false);

  /**
   * Uses a confirm dialog as a plain note: it gets one button, null in the next place, and no one
   * waits for its answer.
   */
  protected openAliasInfo(): void {
    this._modals.showConfirm(
      'Логин (Текстовый псевдоним)',
      new ButtonModel('Ок'),
      null,
      'Любое слово или набор символов',
    );
  }
}

/**
 * The class stays empty because change-text-alias brings its own load, form and guard; the page
 * gives only the header, the scrolling content and the shared styles.
 */
@Component({
  imports: [ChangeTextAliasComponent, IonContent, NewHeaderComponent, SettingsPageCss],
  template: `
    <new-header label="Изменить логин" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css><change-text-alias /></div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoginChangePageComponent {}

/**
 * The same frame around the password form. The embedded component asks for its guard by the key
 * 'password' wherever it stands, so this page and the combined one use one key for the same order.
 */
@Component({
  imports: [ChangePasswordComponent, IonContent, NewHeaderComponent, SettingsPageCss],
  template: `
    <new-header label="Изменить пароль" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css><change-password /></div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PasswordChangePageComponent {}
