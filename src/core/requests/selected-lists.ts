import { ActionReply, SelectReply } from './bank-calls';
import { EmptyErrorText, HttpError } from './http-error';
import { ServiceResult, unlessDeclined } from './judge-order';

/** The reply to a read of the platform's lists, which may come without any, or declined. */
export type ListReply<Lists> =
  Partial<SelectReply<Lists | undefined> & ActionReply<ServiceResult<unknown>>> | undefined;

/** The lists of such a reply. One that is declined or says nothing fails: it must not pass for "none". */
export function selectedLists<Lists>(reply: ListReply<Lists>): Lists | undefined {
  if (!reply?.mcp) throw HttpError.create(EmptyErrorText);
  unlessDeclined(reply.mcp.Body?.ActionRs?.ActionResult);
  return reply.mcp.Body?.SelectRs;
}
