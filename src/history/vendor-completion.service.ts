import { inject, Service } from '@angular/core';
import { catchError, EMPTY, merge, Observable, switchMap, tap } from 'rxjs';
import { VendorCatalogueService } from '@bank/payments/engine/vendor-catalogue.service';
import { fillDetails } from './model/record-details';
import { IBTransactionKind } from './model/statement-kinds';
import { StatementRecord } from './model/statement-record';
import { StatementVendor } from './model/vendor-records';
import { StatementService } from './statement.service';

/** Completes a statement's vendor payments with what the vendor-payments service knows of them. */
@Service()
export class VendorCompletionService {
  private readonly _statements = inject(StatementService);
  private readonly _vendors = inject(VendorCatalogueService);

  /** Never fails: a record whose data don't come stays as its row gave it. */
  setVXData(records: readonly StatementRecord[]): Observable<unknown> {
    const payments = records.filter(
      ({ IBTransactionType }) => IBTransactionType === IBTransactionKind.paymentVX,
    );
    return merge(...payments.map((record) => this._complete(record)));
  }

  private _complete(record: StatementRecord): Observable<unknown> {
    if (!record.AnywayId) return EMPTY;
    return this._statements.getDataVX(record.AnywayId).pipe(
      switchMap(({ Id, VendorAttributes, VendorAccountVX = '' }) => {
        record.Id = Id || record.Id;
        record.VendorAttributes = VendorAttributes;
        return this._vendors.getVendorData(VendorAccountVX, true);
      }),
      tap((vendor) => takeVendor(record, vendor)),
      catchError(() => {
        record.OverLoad = false;
        return EMPTY;
      }),
    );
  }
}

function takeVendor(record: StatementRecord, vendor: StatementVendor): void {
  record.IsSupportRequestRSTEP = vendor.IsSupportRequestRSTEP;
  record.VendorRequisites = vendor.VendorRequisites;
  record.Title = vendor.Title || record.Title;
  record.IconPath = vendor.IconPath || record.IconPath;
  record.VxData = vendor.Fields;
  record.OverLoad = true;
  // The client may be looking at its details already.
  if (record.StatementDetails.Actions) fillDetails(record);
}
