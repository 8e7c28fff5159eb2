import { Service } from '@angular/core';
import { tracked } from '../reactive/tracked';

/** One stay of the client at a page. */
export interface Visit {
  /** With its query. */
  readonly url: string;
  /** Where it stands in the browser's own history. */
  readonly place: number;
}

/** Where the client has been: every way back reads this list. `RoutingState` records the pages. */
@Service()
export class Visits {
  /** The oldest first. */
  @tracked accessor list: readonly Visit[] = [];
  /** Where the first of them stood at first: it may have been visited again since. */
  start = 0;

  /** Where Back leads from this place of the browser's history. What lies between two visits is done. */
  below(place: number): number {
    const former = this.list.findLast((visit) => visit.place < place);
    return former?.place ?? Math.min(this.start, place) - 1;
  }

  /** The present page goes on at another address or place. */
  changeLast(change: Partial<Visit>): void {
    const last = this.list.at(-1);
    if (last) this.list = [...this.list.slice(0, -1), { ...last, ...change }];
  }
}
