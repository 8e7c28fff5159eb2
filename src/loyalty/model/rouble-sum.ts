import { ConvertRateModel } from './convert-rate-model';

/** More decimals than any rate has. */
const DECIMALS = 10;

/**
 * What bonuses come to in whole roubles, by the first band that holds their number; 0 when none
 * does. A rate may have more decimals than a kopeck, and 100 × 0.29 is less than 29 in a binary number.
 */
export function roubleSum(bonuses: number, bands: readonly ConvertRateModel[]): number {
  const band = bands.find(
    ({ MinAmount, MaxAmount }) => bonuses >= MinAmount && bonuses <= MaxAmount,
  );
  if (!band || !Number.isSafeInteger(bonuses)) return 0;
  const rate = BigInt(band.Rate.toFixed(DECIMALS).replace('.', ''));
  return Number((BigInt(bonuses) * rate) / 10n ** BigInt(DECIMALS));
}
