import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, map, NEVER, Observable, tap } from 'rxjs';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import {
  PaymentTargetItemModel,
  PaymentTargetListModel,
} from '../../../engine/model/payment-list-models';
import { Verdict } from '../../../engine/model/payment-replies';
import { PaymentService } from '../../../engine/payment.service';
import { PaymentNavigationService } from '../../../engine/payment-navigation.service';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { QrScannerService } from '../../../engine/qr-scanner.service';
import { SmartSearchSubjectType } from '../../../search/model/smart-search-item';
import { PaymentTargetsComponent } from '../../widgets/catalogue/payment-targets';

/** The vendors that accept a scanned bill. A single one opens by itself; with none, the bill is paid by its bank details. */
@Component({
  selector: 'qr-targets-page',
  imports: [IonContent, LoaderComponent, NewHeaderComponent, PaymentTargetsComponent],
  template: `
    <new-header label="Оплатить" />
    <ion-content>
      <loader [loading]="isOpening()" />
      <payment-targets [of]="targets" (choose)="select($event)" (toSearch)="toSmartSearchPage()" />
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class QrTargetsPageComponent {
  private readonly _payments = inject(PaymentService);
  private readonly _scanner = inject(QrScannerService);
  private readonly _navigation = inject(PaymentNavigationService);
  private readonly _state = inject(PaymentStateStore);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _history = inject(RoutingState);
  private readonly _goBack = inject(GoBackEventService);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _isOnDisplay = onDisplay();
  private _code = '';

  protected readonly isOpening = busy();
  protected readonly targets = new Load(() => this._read());

  /** Back from the search there is no new code, and the list stays. */
  ionViewWillEnter(): void {
    this._navigation.setRouteParams(this._route);
    const code = this._scanner.getQrCode();
    if (!code) return;
    this._code = code;
    this._scanner.clear();
    this.targets.loadAnew();
  }

  /** Opened by its address, the page has nothing to ask about. */
  ionViewDidEnter(): void {
    if (!this._code) this._replaceBy(['/cabinet/payment']);
  }

  protected select(target: PaymentTargetItemModel, list = this.targets.value()): void {
    if (this.isOpening()) return;
    const { Id, GroupId, Title } = target;
    this._state.put(PaymentStateKey.paymentTitle, Title);
    this._payments
      .getPaymentQRCodeVendorInfo(this._code, Id, list)
      .pipe(this.isOpening.during(), takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: () =>
          this._replaceBy(['/cabinet/payment/create', GroupId || 'other', Id], {
            title: Title,
            byQr: true,
          }),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  protected toSmartSearchPage(): void {
    void this._router.navigate(['/cabinet/smart-search/find'], {
      queryParams: {
        searchSubjects: SmartSearchSubjectType.QRVendorList,
        ...this._route.snapshot.queryParams,
      },
    });
  }

  private _read(): Observable<PaymentTargetListModel> {
    return this._payments.getPaymentQRCodeInfo(this._code).pipe(
      map((vendors) => new PaymentTargetListModel(vendors)),
      tap((list) => list.PaymentTargets.length === 1 && this.select(list.PaymentTargets[0], list)),
      catchError((error: HttpError) => {
        if (!this._isOnDisplay()) throw error;
        this._leaveWithout(error.Data as Verdict | undefined);
        return NEVER;
      }),
    );
  }

  private _leaveWithout(reply: Verdict | undefined): void {
    if (reply?.Messages?.length && !['0', '1'].includes(String(reply.Error))) {
      this._goBack.leave();
      this._modals.showError(reply.Messages.map(escapeMarkup).join('<br>'));
      return;
    }
    this._scanner.qrCode = this._code;
    this._replaceBy(['/cabinet/transfer/payment-order/create-new']);
  }

  private _replaceBy(commands: string[], state?: Record<string, unknown>): void {
    if (!this._isOnDisplay()) return;
    this._history.replaceBy(commands, { queryParamsHandling: 'preserve', state });
  }
}
