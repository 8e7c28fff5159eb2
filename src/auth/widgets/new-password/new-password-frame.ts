/*
 * Lays out a header, the projected form, a footer with one or two buttons and a loader over it
 * all. State comes in from the page through inputs and button presses go back through two outputs,
 * so nothing is decided or sent here. The host element is display: contents, so the header and
 * content take part directly in the layout of the parent.
 */
import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';

/** What the pages of a new password look like around their forms. */
@Component({
  selector: 'new-password-frame',
  imports: [IonContent, LoaderComponent, NewHeaderComponent, SettingsPageCss, UiButtonComponent],
  template: `
    <new-header [label]="label()" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <ng-content />
        <div class="settings-page__footer">
          <tv-ui-button [enabled]="enabled()" (onClick)="goOn.emit()">Продолжить</tv-ui-button>
          @if (cancelType(); as type) {
            <tv-ui-button [type]="type" (onClick)="leave.emit()">Отмена</tv-ui-button>
          }
        </div>
      </div>
    </ion-content>
    <loader typeBg="blur" [loading]="busy()" />
  `,
  styles: 'new-password-frame { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class NewPasswordFrameComponent {
  readonly label = input.required<string>();
  /**
   * The main button stays disabled until the page binds this.
   */
  readonly enabled = input(false);
  readonly busy = input(false);
  /** None where the header's arrow is the way out. */
  readonly cancelType = input<'link' | 'secondary' | null>('link');
  readonly goOn = output();
  /**
   * Comes from the footer's second button alone, so it stays silent while cancelType is null.
   */
  readonly leave = output();
}
