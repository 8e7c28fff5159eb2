/*
 * Saves the platform's templates and cancels their schedules. Both find an existing template
 * through `named` and change the stored object in place; a new one is pushed to the shared list.
 * Work that sets or cancels a schedule is wrapped in a function that `byCode` runs once the code
 * is right.
 */
import { maskedCard } from '../../books/numbers.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, newTransaction, type Reply } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { type PlatformTemplate, platformTemplates } from '../templates/platform-templates.ts';
import { roubles } from './orders.ts';
import { orderOf } from './to-account-or-card.ts';

function named(call: Call): PlatformTemplate {
  const template = call.bank
    .state(platformTemplates)
    .find(({ id, client }) => id === call.text('TemplateId') && client === call.client.login);
  if (!template) throw new Refusal('Template.NotFound', 'Шаблон не найден');
  return template;
}

function byCode({ bank, client, session }: Call, purpose: string, act: () => Reply): Reply {
  return bank.confirmations.ask(session, client, [bank.confirmations.code(client, purpose)], act);
}

/** A save names its corrections by their numbers; the template's details list them. */
function scheduleOf(sent: unknown) {
  // The map {"3": 500} becomes one entry with `OperationNo` 3 and `Amount` 500. A null or missing
  // map gives an empty list.
  const { RefinedAmounts, ...plan } = sent as { RefinedAmounts?: Record<string, number> | null };
  const corrections = Object.entries(RefinedAmounts ?? {}).map(([number, Amount]) => ({
    Properties: { OperationNo: Number(number), Amount },
  }));
  return { Properties: { ...plan, RefinedAmounts: corrections } };
}

/** Saves a new template, or a changed one. Whatever sets a schedule takes a code. */
export function savePlatformTemplate(
  call: Call,
  module: PlatformTemplate['module'],
  own: Record<string, unknown>,
): Reply {
  const former = call.text('TemplateId') ? named(call) : undefined;
  const schedule = call.fields['ScheduleAttributes'];
  // A save without a schedule keeps the former one, so removing it takes `cancelScheduling`.
  const properties = {
    ...own,
    ScheduleAttributes: schedule ? scheduleOf(schedule) : former?.properties['ScheduleAttributes'],
  };
  const save = () => {
    // The part before "_" identifies the template and survives changes. The part after it is 1
    // with a schedule and empty without, so "123456789_" becomes "123456789_1" once a schedule is
    // set, and later calls must use the new ID.
    const number = former?.id.split('_')[0] ?? newTransaction().slice(-9);
    const id = `${number}_${properties.ScheduleAttributes ? 1 : ''}`;
    if (former) Object.assign(former, { id, properties });
    else {
      const client = call.client.login;
      call.bank.state(platformTemplates).push({ id, client, module, properties });
    }
    return actionResult();
  };
  // The code depends on what this call sends: a save that merely keeps an old schedule goes
  // through at once.
  return schedule ? byCode(call, 'для регулярного перевода', save) : save();
}

/** Saving a transfer's template, and cancelling any template's schedule, which takes a code, too. */
export const transferTemplateSaves: Area = {
  actions: {
    'models/transfers server/saveTemplate': (call) => {
      // Source account, amount and card come from the order built by `orderOf`, not from the raw
      // fields.
      const { from, amount, party } = orderOf(call);
      const { TransferType, AccountNumber, Comment } = call.fields;
      return savePlatformTemplate(call, 'transfers', {
        TransferType,
        AccountNumber,
        Comment,
        SourceAccount: from.number,
        Currency: from.currency,
        Amount: roubles(amount),
        ...(party?.card && { PAN: party.card, MaskedPAN: maskedCard(party.card) }),
      });
    },

    'models/vendors server/cancelScheduling': (call) => {
      // Looked up before the code is asked for, so an unknown template is refused first.
      const template = named(call);
      return byCode(call, 'для отмены регулярной операции', () => {
        // The ID must lose its 1 together with the schedule, to keep the two in step.
        template.id = `${template.id.split('_')[0]}_`;
        delete template.properties['ScheduleAttributes'];
        return actionResult();
      });
    },
  },
};
