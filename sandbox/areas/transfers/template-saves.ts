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
  const { RefinedAmounts, ...plan } = sent as { RefinedAmounts?: Record<string, number> | null };
  const corrections = Object.entries(RefinedAmounts ?? {}).map(([number, Amount]) => ({
    Properties: { OperationNo: Number(number), Amount },
  }));
  return { Properties: { ...plan, RefinedAmounts: corrections } };
}

/** Saving a transfer's template. Whatever sets or cancels a schedule takes a code. */
export const transferTemplateSaves: Area = {
  actions: {
    'models/transfers server/saveTemplate': (call) => {
      const former = call.text('TemplateId') ? named(call) : undefined;
      const { from, amount, party } = orderOf(call);
      const { TransferType, AccountNumber, Comment, ScheduleAttributes: schedule } = call.fields;
      const properties = {
        TransferType,
        AccountNumber,
        Comment,
        SourceAccount: from.number,
        Currency: from.currency,
        Amount: roubles(amount),
        ...(party?.card && { PAN: party.card, MaskedPAN: maskedCard(party.card) }),
        ScheduleAttributes: schedule
          ? scheduleOf(schedule)
          : former?.properties['ScheduleAttributes'],
      };
      const save = () => {
        const id = `${newTransaction().slice(-9)}_${schedule ? 1 : ''}`;
        if (former) former.properties = properties;
        else
          call.bank
            .state(platformTemplates)
            .push({ id, client: call.client.login, module: 'transfers', properties });
        return actionResult();
      };
      return schedule ? byCode(call, 'для регулярного перевода', save) : save();
    },

    'models/vendors server/cancelScheduling': (call) => {
      const template = named(call);
      return byCode(call, 'для отмены регулярной операции', () => {
        template.id = `${template.id.split('_')[0]}_`;
        delete template.properties['ScheduleAttributes'];
        return actionResult();
      });
    },
  },
};
