import { Pipe, PipeTransform } from '@angular/core';

export interface KeyedGroup<T> {
  key: string;
  value: T[];
}

/** A list in groups of equal values of one property; whole numbers come first, in ascending order. */
@Pipe({ name: 'groupBy' })
export class GroupByPipe implements PipeTransform {
  transform<T extends object>(list: readonly T[], property: keyof T): KeyedGroup<T>[] {
    // A plain object keeps its keys in just this order.
    const groups: Record<string, T[]> = Object.create(null);
    for (const entry of list) (groups[String(entry[property])] ??= []).push(entry);
    return Object.entries(groups).map(([key, value]) => ({ key, value }));
  }
}
