import { approvedValue, ServiceResult, ServiceValue, unlessDeclined } from './judge-order';

/**
 * `approvedValue` for lists of what a client need not have: by the code 1 the bank says that there
 * is nothing. With a reason beside it the list could not be read.
 */
export function approvedListing<Value>(result: ServiceResult<Value> | undefined): Value {
  const { ERRORCODE, ERRORMESSAGE }: ServiceValue = unlessDeclined(result)?.Value ?? {};
  const hasNone = ERRORCODE === 1 && !ERRORMESSAGE;
  return result?.Value && hasNone ? result.Value : approvedValue(result);
}
