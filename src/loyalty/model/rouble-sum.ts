import { ConvertRateModel } from './convert-rate-model';

/**
 * What bonuses come to in whole roubles, by the first band that holds their number; 0 when none
 * does. The bank multiplies binary numbers, too: 100 bonuses at 0.29 are 28 roubles.
 */
export function roubleSum(bonuses: number, bands: readonly ConvertRateModel[]): number {
  const band = bands.find(
    ({ MinAmount, MaxAmount }) => bonuses >= MinAmount && bonuses <= MaxAmount,
  );
  return Math.floor(bonuses * (band?.Rate ?? 0));
}
