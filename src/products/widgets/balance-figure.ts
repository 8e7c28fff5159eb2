import { filter, map, OperatorFunction, pipe } from 'rxjs';
import { isNil } from '@bank/core/utils/values';
import { BalanceAnswer, balanceOf } from '../model/balance-info';

/** One amount of a balance. An answer without it ends without a value, which a `Load` takes for a failure. */
export function balanceFigure(
  name: 'AvailableBalance' | 'LedgerBalance',
): OperatorFunction<BalanceAnswer, number | undefined> {
  return pipe(
    map((answer) => balanceOf(answer)[name]),
    filter((amount) => !isNil(amount)),
  );
}
