/*
 * Hands the value to `formatMinutesSeconds` as it is; text is accepted too, such as a countdown's
 * padded `Timer`.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { formatMinutesSeconds } from '@bank/core/money/text-format-utils';

/** 01:15 of 75 seconds. */
@Pipe({ name: 'secondsToTime' })
export class SecondsToTimePipe implements PipeTransform {
  transform(seconds: number | string | null | undefined): string {
    return formatMinutesSeconds(seconds);
  }
}
