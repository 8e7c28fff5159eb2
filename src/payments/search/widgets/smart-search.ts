/*
 * Extends the common search field with vendors. When the search covers QR vendors, the model
 * receives the payment service's list of them, and choosing one sends a request to the bank before
 * the address of its form is emitted. Other entries take the base class's path. The manager's
 * loading flag keeps two such requests from running at once.
 */
import { Component, computed, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { VendorItemModel } from '../../engine/model/vendor-item-models';
import { PaymentService } from '../../engine/payment.service';
import { PaymentStateKey } from '../../engine/payment-state-store';
import {
  SmartSearchItem,
  SmartSearchSubjectType,
  vendorFormAddress,
} from '../model/smart-search-item';
import { SmartSearchModel } from '../model/smart-search-model';
import { SmartSearchFieldBase } from './smart-search-field-base';
import { SmartSearchGroupComponent } from './smart-search-group';

/** One field for kinds of transfer, templates and vendors. */
@Component({
  selector: 'tv-smart-search',
  imports: [
    EmptyStateComponent,
    LoaderComponent,
    LoadFailureComponent,
    LoadPlaceholderComponent,
    SearchControl,
    SmartSearchGroupComponent,
  ],
  templateUrl: './smart-search.html',
  styleUrl: './search-field.scss',
  host: { class: 'search-field' },
  encapsulation: ViewEncapsulation.None,
})
export class SmartSearchComponent extends SmartSearchFieldBase {
  private readonly _payments = inject(PaymentService);
  private readonly _modals = inject(ModalService);
  private readonly _destroyed = inject(DestroyRef);

  /**
   * Each group keeps its own fields and gains rows for the view. Before there is a model the list
   * is empty, and a null icon path becomes undefined.
   */
  protected readonly vendorGroups = computed(() =>
    (this.Model?.NewGroupSearch ?? []).map((group) => ({
      ...group,
      rows: group.Items.map(({ Properties }) => ({
        Title: Properties.Name_RU,
        Image: Properties.IconPathDirect ?? undefined,
      })),
    })),
  );

  override init(): SmartSearchModel {
    const model = super.init();
    // The vendors are handed over only if this field was asked to search them.
    if (this.search().includes(SmartSearchSubjectType.QRVendorList)) {
      model.setQRVendors(this._payments.qrVendors);
    }
    return model;
  }

  override toEvent(item: SmartSearchItem): void {
    // Only an entry that carries a QR vendor needs the bank's answer first.
    if (item.QrVendor) this._openForCode(item.QrVendor);
    else super.toEvent(item);
  }

  /** A tap on the field must not hide the vendors that were found. */
  protected showResult(model: SmartSearchModel): void {
    if (!model.NewGroupSearch.length) model.showResult();
  }

  private _openForCode({ Id, Title, GroupIds }: VendorItemModel): void {
    // A tap during loading is dropped before anything is written, so it can't replace the title of
    // the payment being opened.
    if (this.manager.loading) return;
    this.state.put(PaymentStateKey.paymentTitle, Title);
    this.manager.loading = true;
    // The flag is lowered on success, on failure and when the component is destroyed, because
    // finalize runs in all three cases. Without it one failed request would block later taps.
    this._payments
      .getPaymentQRCodeVendorInfo(this._payments.qrCode ?? '', Id)
      .pipe(
        takeUntilDestroyed(this._destroyed),
        finalize(() => (this.manager.loading = false)),
      )
      .subscribe({
        // The reply's content isn't read here: its arrival is enough, and the address comes from
        // the vendor's first group and its id.
        next: () => this.success.emit(vendorFormAddress(GroupIds[0], Id)),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
