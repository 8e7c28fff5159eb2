import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { DialogMarkComponent } from '@bank/ui-kit/dialogs/dialog-mark';

/** The card is blocked, open again, or closed. */
@Component({
  selector: 'card-block-success-popup',
  imports: [DialogMarkComponent, UiButtonComponent],
  templateUrl: './card-block-success-popup.html',
  styleUrl: './card-block-success-popup.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardBlockSuccessPopupComponent extends ModalComponentBase {
  private readonly _router = inject(Router);

  protected readonly title = signal('');
  protected readonly text = signal('');
  /** Where "OK" leads after a closing. */
  protected readonly home: string = '/cabinet/main';
  private _type?: 'close';

  override initialize(title: string, text: string, type?: 'close'): void {
    this.title.set(title);
    this.text.set(text);
    this._type = type;
  }

  close(): void {
    this.cancel.next(true);
    if (this._type === 'close') void this._router.navigateByUrl(this.home);
  }
}

@Component({
  selector: 'card-block-success-popup-web',
  imports: [DialogMarkComponent, UiButtonComponent],
  templateUrl: './card-block-success-popup.html',
  styleUrl: './card-block-success-popup.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardBlockSuccessPopupWebComponent extends CardBlockSuccessPopupComponent {
  protected override readonly home = '/cabinet';
}
