import { Component, computed, ViewEncapsulation } from '@angular/core';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '../button/button';
import { ModalLayoutComponent } from '../modals/modal-layout';
import { DialogMarkComponent } from './dialog-mark';
import { DialogMarkupPipe } from './dialog-markup.pipe';
import { Dlg } from './dlg';

/** A line with a part that leads to a route. */
export interface MessageLink {
  textBefore: string;
  text: string;
  textAfter: string;
  route: string;
}

const errorKinds = ['isError', 'isUserBlock', 'unlocking', 'permanent-lock', 'temporary-lock'];

/** Every error, information and success message of the application. */
@Component({
  selector: 'app-message-modal',
  imports: [ModalLayoutComponent, DialogMarkupPipe, DialogMarkComponent, UiButtonComponent],
  templateUrl: './message-dialog.html',
  styleUrl: './message-dialog.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AppMessageModalComponent extends Dlg {
  /** Shown in place of the icon. */
  @tracked accessor errorSvg: string | null = null;
  /** Shows the mark of the Faster Payments System. */
  @tracked accessor logo = false;
  @tracked accessor link: MessageLink | null = null;

  protected readonly kind = computed<'error' | 'attention' | 'success' | null>(() => {
    if (errorKinds.includes(this.css)) return 'error';
    if (this.css === 'isAttention') return 'attention';
    return this.css === 'isSuccess' ? 'success' : null;
  });
}
