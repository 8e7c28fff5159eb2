import { Pipe, PipeTransform } from '@angular/core';

/** The list without the entries whose field, or which themselves, equal the value; a number equals its text. */
@Pipe({ name: 'filterArray' })
export class FilterArrayPipe implements PipeTransform {
  transform<T>(
    list: readonly T[] | null | undefined,
    field: keyof T | '',
    value: unknown,
  ): T[] | null | undefined {
    if (!list) return list;
    return list.filter((entry) => (field === '' ? entry : entry[field]) != value);
  }
}
