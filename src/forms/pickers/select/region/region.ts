import { Observable } from 'rxjs';

export interface Region {
  /** As the suggestion service spells it. */
  name: string;
  /** The territory's OKATO code, eleven digits. */
  id: string;
}

export type FindRegions = (text: string) => Observable<Region[]>;

/** Offered until a search finds others. */
export const defaultRegions: readonly Region[] = [
  { name: 'г Москва', id: '45000000000' },
  { name: 'Московская обл', id: '46000000000' },
  { name: 'Челябинская обл', id: '75000000000' },
  { name: 'Респ Башкортостан', id: '80000000000' },
];
