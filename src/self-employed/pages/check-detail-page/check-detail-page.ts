/*
 * Presents the receipt held by the shared detail service and offers to send or cancel it. On entry
 * a missing receipt leads back to the section's main page; otherwise the client's details are
 * loaded unless they are here already. Sending opens a sheet whose choice leads either to the page
 * for text messages or to the device's share sheet, and both add the client's details to the
 * receipt before its text is read.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map, of } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { fromKopecks, toKopecks } from '@bank/core/money/kopecks';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { ShareSheet } from '@bank/device/share-sheet';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ActionItem, ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { SelfEmployedCheckDetailService } from '../../check-detail.service';
import { SelfEmployedServiceLine } from '../../model/records';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { QrCodeComponent } from './qr-code';

/** A receipt as the buyer will see it, to be sent or cancelled. */
@Component({
  imports: [
    IonContent,
    LoadFailureComponent,
    OperationSuccessCss,
    ProductSumComponent,
    QrCodeComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './check-detail-page.html',
  styleUrl: './check-detail-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckDetailPageComponent {
  private readonly _details = inject(SelfEmployedCheckDetailService);
  private readonly _service = inject(SelfEmployedService);
  private readonly _modals = inject(ModalService);
  private readonly _share = inject(ShareSheet);
  private readonly _navigation = inject(SectionNavigation);

  protected readonly receipt = computed(() => this._details.incomeModel);
  /** The openers may not have it yet. */
  protected readonly client = new Load(() => {
    // Details already in the shared service are used without a request. Fetched ones are written
    // back there, because the text message page reads clientInfo from the service and turns the
    // client away when it is missing.
    const known = this._details.clientInfo;
    if (known) return of(known);
    return this._service.getuserbankStatus().pipe(
      map((status) => {
        // An empty answer is turned into an error, so the load fails instead of keeping an empty
        // value as the client.
        if (!status) throw HttpError.create(EmptyErrorText);
        // The assignment is also the result: it fills the shared service and passes the same
        // status on to the load.
        return (this._details.clientInfo = status);
      }),
    );
  });

  /**
   * The receipt is checked first, so nothing is requested for a page that is about to close. On a
   * later entry a load that brought no value is tried again, while a loaded client is kept.
   */
  ionViewWillEnter(): void {
    if (!this.receipt()) return this.close();
    if (!this.client.value()) this.client.load();
  }

  /**
   * Multiplies in kopecks because fractions of a rouble are inexact in floating point: 0.1 * 3
   * gives 0.30000000000000004, whereas 10 kopecks * 3 is 30, which is 0.3 again.
   */
  protected sumOf({ amount, quantity }: SelfEmployedServiceLine): number {
    return fromKopecks(toKopecks(amount) * quantity);
  }

  protected close(): void {
    this._navigation.backTo(SectionMain);
  }

  protected send(): void {
    const actions: ActionItem[] = [
      { Action: 'sms', Title: 'Отправить в СМС', Icon: 'product-context-menu-phone' },
      ...(this._share.isAvailable
        ? [{ Action: 'forward', Title: 'Переслать', Icon: 'product-context-menu-send' }]
        : []),
    ];
    const menu = openModal(
      this._modals,
      ActionsModalComponent,
      [actions, 'Отправить чек'],
      AsSheet,
    );
    // The menu is closed before the choice is acted on, so it does not stay open over the next
    // page or the share sheet.
    menu?.content.submit.subscribe((action) => {
      menu.close();
      if (action === 'sms') this._navigation.open(`${SectionMain}/check-send-sms`);
      else this._forward();
    });
  }

  protected cancelReceipt(): void {
    this._navigation.open(`${SectionMain}/cancel-receipt`);
  }

  /**
   * Does nothing until both receipt and client are there. setClient comes before shareInfo is
   * read, so that the text is taken from a receipt that knows its client. A rejected share is only
   * logged, and the page stays as it is.
   */
  private _forward(): void {
    const [receipt, client] = [this.receipt(), this.client.value()];
    if (!receipt || !client) return;
    receipt.setClient(client);
    this._share
      .share({ message: receipt.shareInfo })
      .catch(() => log('The receipt was not shared'));
  }
}
