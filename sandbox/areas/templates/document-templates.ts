/*
 * Copies documents into templates and gives them schedules that a code confirms. A plan is first
 * kept as requested, under the template's identifier, and moves to the active ones when its code
 * is accepted; reading and cancelling look at active plans alone. Templates go into the same list
 * of papers as the documents, and are found again through ownPaper.
 */
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { json, newTransaction } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { ownPaper, rest } from '../documents.ts';

/** By the template's identifier: those that wait for their code, and those in force. */
const plans = () => ({ requested: new Map<string, object>(), active: new Map<string, object>() });

const named = (call: Call, parameter: string) =>
  ownPaper(call, call.incoming.query[parameter] ?? '');

/**
 * Sending and accepting a code must use the same type and subject, so both build them here.
 */
const signed = (subject: string) => ({ type: 'PLAN', subject });

/** Templates made from documents of the REST interface. A template is a copy of its document. */
export const documentTemplates: Area = {
  paths: {
    [`POST ${rest}/template/create_by_id`]: (call) => {
      // The new identifier comes after the spread, or the copy would keep the document's. The copy
      // is shallow: nested values are shared with the document.
      const template = { ...named(call, 'document_id'), id: newTransaction() };
      call.bank.books.papers.push(template);
      return json({ id: template.id });
    },

    [`POST ${rest}/template/plan/request/v2`]: (call) => {
      const { templateId, ...plan } = call.fields;
      const { id } = ownPaper(call, String(templateId));
      call.bank.signings.send(call.client, signed(id), 'для расписания шаблона');
      // A second request replaces the waiting plan of that template, while a plan already in force
      // stays until the new one is confirmed.
      call.bank.state(plans).requested.set(id, plan);
      return json({ docId: id, confirmData: { type: 'NOTIFY', leftAttempts: '3', timeout: 180 } });
    },

    [`POST ${rest}/template/plan/confirm`]: (call) => {
      const { id } = named(call, 'docId');
      const { requested, active } = call.bank.state(plans);
      const plan = requested.get(id);
      if (!plan) throw new Refusal('OperationNotFound');
      // A wrong code leaves the requested plan in place, so confirming can be tried again.
      if (!call.bank.signings.accept(call.client, signed(id), call.incoming.query['result'])) {
        return json({
          confirmResult: { success: 'false', message: 'Неверный код', leftAttempts: '2' },
        });
      }
      requested.delete(id);
      active.set(id, plan);
      return json({ confirmResult: { success: 'true' } });
    },

    [`GET ${rest}/template/plan/get_by_id`]: (call) =>
      json({ Properties: call.bank.state(plans).active.get(named(call, 'template_id').id) }),

    // Map.delete tells whether there was a plan, which picks the reply. A plan that still waits
    // for its code is not touched.
    [`POST ${rest}/template/plan/cancel`]: (call) =>
      call.bank.state(plans).active.delete(named(call, 'template_id').id)
        ? json({ result: 'true' })
        : json({ result: 'false', errorMessage: 'У шаблона нет расписания' }),
  },
};
