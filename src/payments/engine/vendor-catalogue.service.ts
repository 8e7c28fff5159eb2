import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { fetchOnce } from '@bank/core/reactive/fetch-once';
import { orElse } from '@bank/core/reactive/or-else';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls, ReadReply } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { DirectoryVendorRecord, VendorSearchReply, Verdict } from './model/payment-replies';
import { VendorGroupListModel, VendorItemModel } from './model/vendor-item-models';
import { NoVendorText, VendorModel } from './model/vendor-model';
import { byOrder, VendorGroupRecord, VendorRecord } from './model/vendor-records';
import { notRefused, VendorCalls } from './vendor-calls';

/** The values that a past payment was made with, by the names of its fields. */
export type PaymentValues = Record<string, string>;

interface PastPaymentReply {
  data?: { response?: { Properties?: { VendorAttributes?: { Properties?: PaymentValues } } } };
}

/** Who can be paid. It leaves the payment on display alone, so any screen may ask. */
@Service()
export class VendorCatalogueService {
  private readonly _vendors = inject(VendorCalls);
  private readonly _bank = inject(BankCalls);
  private readonly _topGroups = fetchOnce(() => this.getListGroupPayment());

  /** The top level of the catalogue, kept for the session. */
  getTopGroups(): Observable<VendorGroupListModel> {
    return this._topGroups.read();
  }

  /** The groups within a group; without one, those of the top level. */
  getListGroupPayment(regionId?: string, groupId = ''): Observable<VendorGroupListModel> {
    return this._vendors
      .read<Verdict & { VendorGroupList?: VendorGroupRecord[] }>(
        '/vendor-groups',
        { regionId, groupId },
        // The top level is fetched ahead, and its tab tells of a failure.
        { isOptional: !groupId },
      )
      .pipe(map((reply) => new VendorGroupListModel(notRefused(reply, reply.VendorGroupList))));
  }

  getListPayment(groupId: string | null, regionId?: string): Observable<VendorItemModel[]> {
    const question = { groupId, regionId, allparameters: true, version: 2 };
    return this._vendors.read<Verdict & { VendorList?: VendorRecord[] }>('/vendors', question).pipe(
      map((reply) => notRefused(reply, reply.VendorList)),
      map(({ VendorList }) => VendorItemModel.prepareData(VendorList)),
    );
  }

  getVendorGroupData(Id = ''): Observable<VendorGroupRecord> {
    return this._vendors.read('/vendor-group-data', { Id });
  }

  /** `forTemplate` asks for the vendors that a template can be made for. */
  searchVendors(
    SearchQuery: string,
    regionId?: string,
    forTemplate = false,
  ): Observable<VendorSearchReply> {
    return this._vendors.read('/vendor-search', {
      CustomerId: this._vendors.CustomerId,
      SearchQuery,
      regionId,
      version: forTemplate ? undefined : 2,
    });
  }

  /** Whatever the service has answered; `readVendor` tells whether it is a vendor. */
  getVendorRecord(Id: string): Observable<VendorRecord> {
    return this._vendors.read('/vendor-data', { Id, allparameters: true });
  }

  getVendorData(id: string, wholeForm = false): Observable<VendorModel> {
    return this.getVendorRecord(id).pipe(map((record) => readVendor(record, wholeForm)));
  }

  /** A vendor of the bank's own directory. */
  processPay(VendorAccount: string): Observable<DirectoryVendorRecord> {
    return this._bank
      .action<Partial<ReadReply<DirectoryVendorRecord>> | undefined>(
        ApiModule.Vendors,
        ApiAction.GetVendorData,
        { VendorAccount },
      )
      .pipe(
        map((reply) => {
          const vendor = reply?.mcp?.Body?.ReadRs?.Properties;
          if (!vendor) throw HttpError.create(NoVendorText);
          return vendor;
        }),
      );
  }

  /** A screen can do without them: it gets none when they don't come. */
  getStatementDataVX(paymentId: string): Observable<PaymentValues> {
    return this._bank
      .action<PastPaymentReply | undefined>(ApiModule.LyvStateSrv, ApiAction.GetTransactionDataVX, {
        ANYWAY_ID: paymentId,
      })
      .pipe(
        map((reply) => reply?.data?.response?.Properties?.VendorAttributes?.Properties ?? {}),
        orElse({}),
      );
  }
}

/** The vendor with its fields in the order of its form. */
export function readVendor(record: VendorRecord, wholeForm = false): VendorModel {
  const vendor = new VendorModel(record, wholeForm);
  vendor.Fields.sort(byOrder);
  return vendor;
}
