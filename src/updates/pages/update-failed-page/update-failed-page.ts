/*
 * Shows the rejection texts after a failed installation and opens the bank's instruction on a tap.
 * Creating the page also withdraws the service's request to open it. The texts are read once,
 * which suffices because the route guards let the page open only after a successful check has
 * loaded them.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { AppUpdateService } from '../../app-update.service';
import { UpdateScreenComponent } from '../../widgets/update-screen/update-screen';

/** Tells that the installation, forced or suggested, has failed, and leads to the bank's instruction. */
@Component({
  imports: [NewHeaderComponent, UiButtonComponent, UpdateScreenComponent],
  template: `
    <new-header />
    <update-screen
      [picture]="texts?.ImageReject"
      [heading]="texts?.TitleReject"
      [text]="texts?.SubtitleReject"
    >
      <tv-ui-button
        [model]="{ Title: texts?.ButtonTitleReject ?? '' }"
        (onClick)="openInstruction()"
      />
    </update-screen>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class UpdateFailedPageComponent {
  private readonly _updates = inject(AppUpdateService);
  private readonly _browser = inject(InAppBrowser);
  protected readonly texts = this._updates.screenUpdateData;

  constructor() {
    // The subject replays its value to new subscribers: left at true, it would send a newly
    // created critical update page straight here again.
    this._updates.toFailedPage$.next(false);
  }

  protected openInstruction(): void {
    const link = this.texts?.ExternalInstructionLink;
    // The link is optional in the model; without one the tap does nothing.
    if (link) this._browser.open(link, '_system');
  }
}
