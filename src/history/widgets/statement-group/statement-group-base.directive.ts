import { computed, Directive, input, linkedSignal } from '@angular/core';
import { DayGroup, dayTitle, groupByDate } from '@bank/core/utils/lists';

type Items<Item> = readonly Item[] | null | undefined;

/** Groups operations by day, the newest day first, for the view that extends it. */
@Directive()
export abstract class StatementGroupBaseDirective<Item extends { DocDate?: Date | null }> {
  /** No list at all leaves the groups as they were. */
  readonly items = input<Items<Item>>();

  private readonly _items = linkedSignal<Items<Item>, readonly Item[]>({
    source: this.items,
    computation: (items, before) => items ?? before?.value ?? [],
  });
  private readonly _groups = computed(() => groupByDate(this._items(), ({ DocDate }) => DocDate));

  get Groups(): DayGroup<Item>[] {
    return this._groups();
  }

  protected readonly dayTitle = dayTitle;
}
