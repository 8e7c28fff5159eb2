import { rowsOf } from '@bank/core/requests/reply-rows';
import type { FoundHouses, HouseRecord } from '../house.service';

/** One of the client's houses. */
export interface HouseEntry {
  id: string;
  houseName: string;
  /** The united personal account, under which its services are billed. */
  els: string;
  /** The account's holder. */
  fio: string;
}

/** A home that the check of an account has found. */
export type FoundHouse = Omit<HouseEntry, 'id'>;

/** An account of several homes: what the client is asked to choose from. */
export interface ElsRecipientList {
  houseList: FoundHouse[];
  header?: string;
  messageText?: string;
  textButton?: string;
}

export const foundHouse = ({ HouseName, ELS, FIO }: HouseRecord): FoundHouse => ({
  houseName: HouseName ?? '',
  els: ELS,
  // Forms write it into markup; the bank may not know the holder.
  fio: FIO ?? '',
});

export const houseEntry = (record: HouseRecord): HouseEntry => ({
  id: String(record.HouseID ?? ''),
  ...foundHouse(record),
});

/** `text` is the explanation meant for this place. */
export const recipientsIn = (found: FoundHouses | undefined, text?: string): ElsRecipientList => ({
  houseList: rowsOf(found?.HouseList).map(foundHouse),
  header: found?.Header,
  messageText: text,
  textButton: found?.textButton,
});
