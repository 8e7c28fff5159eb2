/*
 * Leads from the payments page to a transfer by fixed tiles, by a choice among kinds, or by a
 * recent recipient. Tiles and choices end in `_open`, which navigates with the query and does
 * nothing once the client is elsewhere. Recent recipients arrive through a stream of a shared
 * service, and the choice service opens them itself. `isBusy` covers that look-up and the check
 * before a card transfer.
 */
import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { catchError, defaultIfEmpty, EMPTY, exhaustMap, filter, of, take, takeUntil } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { atAddress } from '@bank/core/navigation/at-address';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { busy } from '@bank/core/reactive/busy';
import { AnalyticsEventCategory, PaymentsPageAction } from '@bank/core/statistics/analytics-events';
import { LastTransfersService } from '@bank/transfers/last-transfers.service';
import { TransferKindsCatalogue } from '@bank/transfers/model/transfer-kinds-catalogue';
import { TransferService } from '@bank/transfers/transfer.service';
import { TransferChoiceManagerService } from '@bank/transfers/transfer-choice-manager.service';
import { LastTransfersComponent } from '@bank/transfers/widgets/last-transfers/last-transfers';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/**
 * The closing slash matters to the `startsWith` test in the constructor:
 * '/cabinet/transfer/create' counts as a page of transfers, '/cabinet/transfer-x' wouldn't.
 */
const TRANSFERS = '/cabinet/transfer/';
const SELECT_TARGET = `${TRANSFERS}select-target`;

/** The ways to a transfer. Each carries the page's query on, and with it the chosen source. */
@Component({
  selector: 'transfer-block',
  imports: [EventTrackerDirective, LastTransfersComponent, SvgComponent],
  templateUrl: './transfer-block.html',
  styleUrl: './transfer-block.scss',
  host: { class: 'transfer-block' },
  encapsulation: ViewEncapsulation.None,
})
export class TransferBlockComponent {
  readonly isBusy = busy();

  private readonly _choice = inject(TransferChoiceManagerService);
  private readonly _transfers = inject(TransferService);
  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  /** A tap counts also while the page of the one before is loading. */
  private readonly _isAtAddress = atAddress();
  private readonly _untilPageLeft = untilPageLeft();

  protected readonly category = AnalyticsEventCategory.paymentsPageActions;
  protected readonly Action = PaymentsPageAction;
  /**
   * The arrow functions keep `this`, so `open` can be called straight off a tile.
   */
  protected readonly tiles = [
    {
      title: 'Между своими',
      picture: 'sprite.svg#transfer-accounts',
      action: PaymentsPageAction.transferBetweenTheirButtonClick,
      open: () => this._open('/cabinet/transfer/create/my-account'),
    },
    {
      title: 'По номеру карты',
      picture: 'sprite.svg#card',
      action: PaymentsPageAction.transferByCardNumberButtonClick,
      open: () => this.toTransferByCardNumber(),
    },
    {
      title: 'По реквизитам',
      picture: 'sprite.svg#payment-order',
      action: PaymentsPageAction.transferByRequisites,
      open: () => this.presentMenu('requisites'),
    },
  ];

  constructor() {
    // The look-up of a recipient itself ends on a page of transfers.
    const leaves$ = this._router.events.pipe(
      filter((event) => event instanceof NavigationStart && !event.url.startsWith(TRANSFERS)),
    );
    // While one look-up runs, `exhaustMap` drops further taps and doesn't queue them. If B is
    // tapped during the look-up of A, and C after it has ended, A and C are opened and B is lost.
    inject(LastTransfersService)
      .lastTransferContactSelected$.pipe(
        filter(() => this._isAtAddress()),
        exhaustMap((contact) =>
          this._choice
            .openRecipient(contact, this._router.routerState.snapshot.root.queryParams)
            .pipe(
              take(1),
              takeUntil(leaves$),
              this.isBusy.during(),
              catchError((error: unknown) => {
                this._modals.showError(error);
                // Caught inside the inner stream, an error ends just this look-up. Reaching the
                // outer stream it would end the subscription, and later taps would go unheard.
                return EMPTY;
              }),
            ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  presentMenu(kind: 'fps' | 'requisites'): void {
    const { fastPaymentSystem, paymentOrder } = TransferKindsCatalogue();
    this._choice
      .chooseSubKind(kind === 'fps' ? fastPaymentSystem : paymentOrder)
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe({
        // For 'to-phone' the choice's own route is passed over, as the recipient has yet to be
        // selected; other types go to the route they bring.
        next: ({ type, title, routeParams }) =>
          this._open(type === 'to-phone' ? SELECT_TARGET : routeParams, { title }),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  protected toTransferPreRequisites(): void {
    this._open(SELECT_TARGET);
  }

  /** A hub that doesn't answer counts as unavailable. */
  protected toTransferByCardNumber(): void {
    // The order matters. A failure or an empty answer becomes false, and the card page still opens
    // with `sberHubEnabled` false. The page-left operator stands after `defaultIfEmpty`, because a
    // stream cut short before it would end empty and be given a false of its own.
    this._transfers
      .canTransferSberHub()
      .pipe(
        catchError(() => of(false)),
        defaultIfEmpty(false),
        this._untilPageLeft(),
        this.isBusy.during(),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe((sberHubEnabled) =>
        this._open('/cabinet/transfer/external/to-card', { sberHubEnabled }),
      );
  }

  private _open(path: string, state?: Record<string, unknown>): void {
    // Answers may come late, after a menu or a request, so the address is checked here at the last
    // moment, for all the callers at once.
    if (!this._isAtAddress()) return;
    // `state` travels with the navigation and doesn't show in the address, unlike the preserved
    // query.
    void this._router.navigate([path], { queryParamsHandling: 'preserve', state });
  }
}
