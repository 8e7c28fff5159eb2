/*
 * Asks the service for vendors, drops those without a rank, sorts the rest and files them under
 * their groups. One request finds the vendors; then each group among them is asked for by its id,
 * all at the same time, and the result comes out once, when the last group has answered or failed.
 */
import { forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { orElse } from '@bank/core/reactive/or-else';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { VendorSearchReply } from '../../engine/model/payment-replies';
import { vendorAddress } from '../../engine/model/vendor-address';
import { numberIn, VendorGroupRecord, VendorRecord } from '../../engine/model/vendor-records';
import { VendorSearchGroup } from './smart-search-item';

/** The two questions that a search asks the vendor-payments service. */
export interface VendorSource {
  search(text: string, regionId?: string): Observable<VendorSearchReply>;
  group(id: string): Observable<VendorGroupRecord>;
}

export interface FoundVendors {
  /** The text as the service has read it. */
  query?: string;
  groups: VendorSearchGroup[];
}

/**
 * Zero stands for a missing rank, and as a false value it takes the vendor out of the list below.
 */
const rankOf = ({ Properties }: VendorRecord): number => numberIn(Properties.Rang) ?? 0;

/** The ranked vendors, best first, under their groups. */
export function findVendors(
  source: VendorSource,
  text: string,
  regionId?: string,
): Observable<FoundVendors> {
  return source.search(text, regionId).pipe(
    switchMap(({ Query: query, VendorList }) => {
      const ranked = rowsOf(VendorList)
        .filter(rankOf)
        .sort((first, second) => rankOf(first) - rankOf(second))
        .map(withPictureAddress);
      // The ranks set the order of the groups too: the one with the best vendor leads.
      const groups = [...new Set(ranked.map(({ Properties }) => Properties.Senior))].map((id) => {
        const Items = ranked.filter(({ Properties }) => Properties.Senior === id);
        return source.group(id ?? '').pipe(
          // Its vendors know its name, too: a group that can't be read hides nobody.
          orElse(undefined),
          map((group) => ({
            Title: group?.Properties?.Name_RU ?? Items[0].Properties.SeniorName_RU ?? '',
            Image: vendorAddress(group?.Properties?.IconPathDirect),
            Items,
          })),
        );
      });
      // `forkJoin` of an empty list ends without a value, which the search model would take for a
      // failure.
      return (groups.length ? forkJoin(groups) : of([])).pipe(
        map((all) => ({ query, groups: all })),
      );
    }),
  );
}

function withPictureAddress(vendor: VendorRecord): VendorRecord {
  const IconPathDirect = vendorAddress(vendor.Properties.IconPathDirect) || null;
  return { ...vendor, Properties: { ...vendor.Properties, IconPathDirect } };
}
