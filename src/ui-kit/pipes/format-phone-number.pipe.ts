import { Pipe, PipeTransform } from '@angular/core';
import { formatPhone } from '@bank/core/money/text-format-utils';

/** +7 (999) 123-45-67 */
@Pipe({ name: 'formatPhoneNumber' })
export class FormatPhoneNumberPipe implements PipeTransform {
  transform(phone: string | null | undefined): string | undefined {
    return formatPhone(phone);
  }
}
