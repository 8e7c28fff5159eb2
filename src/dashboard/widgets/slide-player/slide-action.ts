import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { busy } from '@bank/core/reactive/busy';
import { AdvertisedLinkService, inPlaceOfPage, LOYALTY_LINK } from '../../advertised-link.service';

/** What the button of a slide does, in both viewers. Made in an injection context. */
export class SlideAction {
  private readonly _links = inject(AdvertisedLinkService);
  private readonly _inPlace = inPlaceOfPage();
  private readonly _life = inject(DestroyRef);

  readonly sharedLoading = busy();

  /** `_onAction` closes the viewer, whether the link has opened or not. */
  constructor(private readonly _onAction: () => void) {}

  run(link: string | undefined): void {
    if (this.sharedLoading()) return;
    this._links
      .open(link, link === LOYALTY_LINK ? this._inPlace : undefined)
      .pipe(this.sharedLoading.during(), takeUntilDestroyed(this._life))
      .subscribe(() => this._onAction());
  }
}
