import { Pipe, PipeTransform } from '@angular/core';
import { countText } from '@bank/core/dates/plural-form';

/** A number with its noun: 3 | getCountForms: 'карта' : 'карты' : 'карт'. */
@Pipe({ name: 'getCountForms' })
export class GetCountFormsPipe implements PipeTransform {
  transform(count: number, one: string, few: string, many: string): string {
    return countText(count, [one, few, many]);
  }
}
