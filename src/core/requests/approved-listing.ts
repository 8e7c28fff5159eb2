import { approvedValue, ServiceResult, ServiceValue, unlessDeclined } from './judge-order';

/** `approvedValue` for lists of what a client need not have: by the code 1 the bank says that there is nothing. */
export function approvedListing<Value>(result: ServiceResult<Value> | undefined): Value {
  const { ERRORCODE }: ServiceValue = unlessDeclined(result)?.Value ?? {};
  return result?.Value && ERRORCODE === 1 ? result.Value : approvedValue(result);
}
