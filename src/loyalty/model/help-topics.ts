import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface HelpItem {
  /** Both are markup. */
  title?: string;
  subtitle?: string;
  order_no?: number;
}

export interface FaqRecord {
  id?: string | number;
  is_spoiler?: boolean;
  title?: string;
  order_no?: number;
  data?: Rows<HelpItem>;
}

export interface ExtraInfoRecord {
  id?: string | number;
  description?: string;
  short_description?: string;
  order_no?: number;
  logo_base64?: string;
  color?: string;
  data?: Rows<HelpItem>;
}

/** Questions and answers about the programme under one heading. */
export class FaqLoyaltyModel {
  readonly id?: string | number;
  /** Its items open and close one by one. */
  readonly isSpoiler: boolean;
  /** Markup. */
  readonly description: string;
  readonly orderNo: number;
  readonly data: HelpItem[];

  constructor(record: FaqRecord) {
    this.id = record.id;
    this.isSpoiler = !!record.is_spoiler;
    this.description = record.title ?? '';
    this.orderNo = Number(record.order_no ?? 0);
    this.data = itemsOf(record.data);
  }
}

/** A way to more bonuses. */
export class ExtraInfoLoyaltyModel {
  readonly id?: string | number;
  /** Both are markup. */
  readonly description: string;
  readonly shortDescription: string;
  readonly orderNo: number;
  /** A data address. */
  readonly logoBase64?: string;
  /** The ground of its card. */
  readonly color?: string;
  readonly data: HelpItem[];

  constructor(record: ExtraInfoRecord) {
    this.id = record.id;
    this.description = record.description ?? '';
    this.shortDescription = record.short_description ?? '';
    this.orderNo = Number(record.order_no ?? 0);
    this.logoBase64 = record.logo_base64;
    this.color = record.color;
    this.data = itemsOf(record.data);
  }
}

/** Sorted by a number; those with the same one keep their order. */
export function byOrder<Entry>(
  list: readonly Entry[],
  orderOf: (entry: Entry) => number | undefined,
): Entry[] {
  return [...list].sort((one, other) => Number(orderOf(one) ?? 0) - Number(orderOf(other) ?? 0));
}

function itemsOf(items: Rows<HelpItem>): HelpItem[] {
  // Its row would lead to an empty page.
  if (!items) throw new Error('A topic came without its texts');
  return byOrder(rowsOf(items), ({ order_no }) => order_no);
}
