/*
 * Shows the address a link leads to and lets the client go there or stay. `initialize` normalises
 * the link once; that same string is put into the texts and later opened by `leave`. When the
 * texts do not allow leaving, the button merely cancels.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { checkLink } from '@bank/core/links/check-link';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { DeviceFacts } from '@bank/device/device-facts';
import { SberPayBankListService } from '@bank/transfers/sber-pay-bank-list.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { DialogMarkupPipe } from '@bank/ui-kit/dialogs/dialog-markup.pipe';
import { LeaveAppSheetTexts, leaveAppTexts } from '../../model/leave-app-sheet-texts';

/** The sheet has closed by then. */
const LEAVING_DELAY = 500;

/** Warns before a link takes the client out of the application, and opens it. */
@Component({
  selector: 'leave-app-bottom-sheet',
  imports: [DialogMarkupPipe, UiButtonComponent],
  template: `
    @if (texts(); as texts) {
      <h2 class="leave-app__title modal__text-beside-close">{{ texts.header }}</h2>
      <p class="leave-app__text">
        <span [innerHTML]="texts.textBeforeLink | dialogMarkup"></span>
        <strong class="leave-app__link">{{ texts.link }}</strong>
        <span [innerHTML]="texts.textAfterLink | dialogMarkup"></span>
      </p>
      <div class="modal__footer leave-app__footer">
        <tv-ui-button
          class="modal__controls"
          [model]="{ Title: texts.isAllowLeave ? 'Перейти' : 'Ок' }"
          (onClick)="texts.isAllowLeave ? leave() : cancel.next(undefined)"
        />
      </div>
    }
  `,
  styleUrl: './leave-app-bottom-sheet.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LeaveAppBottomSheetComponent extends ModalComponentBase<void> {
  protected readonly texts = signal<LeaveAppSheetTexts | undefined>(undefined);
  private readonly _device = inject(DeviceFacts);
  private readonly _links = inject(OpenLinkService);
  private readonly _entries$ = inject(SberPayBankListService).sberPayInfo$;
  private _link?: string;

  /**
   * A link that `checkLink` does not accept becomes an empty string. The bank list is read as it
   * stands at this moment, or as empty when it has no value, so entries arriving later do not
   * change an open sheet.
   */
  override initialize(link: string): void {
    // The address as it will be opened: letters that only look like Latin ones show in it.
    this._link = checkLink(link)?.address ?? '';
    this.texts.set(leaveAppTexts(this._link, this._entries$.value ?? [], this._device.isPhone));
  }

  protected leave(): void {
    // Taken out of the field first, so a second tap within the delay does not open the same
    // address twice.
    const link = this._link;
    this._link = undefined;
    this.submit.next();
    // The timer is not tied to the component's life and fires even though the sheet is destroyed
    // by then. The local copy of the link keeps the address for it.
    setTimeout(() => this._links.checkLinkAndOpen(link), LEAVING_DELAY);
  }
}
