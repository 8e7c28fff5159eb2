import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { SbpTransferFormModel } from './model/sbp-transfer-form-model';

/** A client who opens any other page has dropped the transfer. */
const itsPages = /^\/cabinet\/(transfer|template\/create\/transfer)\/./;
const RECIPIENT = '/cabinet/transfer/select-target';

/**
 * What the client has entered for the transfer under way. When she leaves its form to correct the
 * bank, the recipient or the tab, the form that follows goes on from there.
 */
@Service()
export class TransferCorrectionService {
  private readonly _router = inject(Router);
  private _left?: SbpTransferFormModel;

  constructor() {
    onSessionEnd(() => (this._left = undefined));
    this._router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationEnd) this._follow(event.urlAfterRedirects);
    });
  }

  /** A form that is left before it was there has nothing to add. */
  leave(form: SbpTransferFormModel | undefined): void {
    this._left = form ?? this._left;
  }

  /**
   * Each page of a transfer hands a state on to the next, if only `isCorrection`, of which nothing else
   * is read. A link, such as that of a message, has none: it leads to another transfer.
   */
  continueIn(form: SbpTransferFormModel): void {
    const way = this._router.currentNavigation() ?? this._router.lastSuccessfulNavigation();
    if (!Object.keys(way?.extras.state ?? {}).length) this._left = undefined;
    if (this._left) form.continueFrom(this._left);
  }

  private _follow(url: string): void {
    const way = this._router.currentNavigation();
    const isStepBack = way?.trigger === 'popstate' || way?.extras.replaceUrl;
    const isRecipient = url.startsWith(RECIPIENT);
    // A link to the recipient's page begins another transfer.
    if (!itsPages.test(url) || (isRecipient && !isStepBack)) this._left = undefined;
    if (!isRecipient) return;
    // They were meant for the former recipient.
    this._left?.AmountControl?.resetValue();
    this._left?.MessageControl?.resetValue();
  }
}
