/*
 * Keeps the saved templates of transfers and payment orders, and answers the calls that list, read
 * and remove them. One list in the bank's state holds both modules and the templates of different
 * clients; it starts from the demo entries built here. Calls narrow it by client and module before
 * looking for an identifier, while removal changes the shared list itself. The same three actions
 * are generated for both modules.
 */
import type { Bank } from '../../bank.ts';
import { addDays, dayText } from '../../books/dates.ts';
import { cardNumber, maskedCard } from '../../books/numbers.ts';
import { accounts } from '../../books/seed/products.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, readResult, selectResult } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { vendorBy } from '../vendors/catalogue.ts';
import { requisitesOf } from '../vendors/records.ts';
import { idOf } from '../vendors/vendor.ts';

/**
 * Maps the module in a call's name to the key of its list in the reply. The keys also form the
 * Module type, so a new module has to be added here first.
 */
const listNames = { transfers: 'TransferTemplate', PaymentOrders: 'PaymentOrderTemplate' } as const;
type Module = keyof typeof listNames;

export interface PlatformTemplate {
  /** "123_", with a suffix while it has a schedule. */
  id: string;
  /**
   * The client's login, which is compared with that of the caller.
   */
  client: string;
  module: Module;
  /** In the form of the wire. */
  properties: Record<string, unknown>;
}

/** The templates of transfers and payment orders. The areas that pay them also save them, into this list. */
export function platformTemplates(bank: Bank): PlatformTemplate[] {
  // The given properties are spread last, so a template can replace the default source account or
  // currency.
  const template = (id: string, module: Module, properties: object): PlatformTemplate => ({
    id,
    client: 'demo',
    module,
    properties: { SourceAccount: accounts.current.number, Currency: '810', ...properties },
  });
  // Made once, so that the full and the masked number in the template below belong to the same
  // card.
  const pan = cardNumber('220099', '7081');
  const school = requisitesOf(vendorBy(idOf('kamerton')));
  return [
    template('301_1', 'transfers', {
      Comment: 'Коплю на отпуск',
      TransferType: 'ToMyAccount',
      AccountNumber: accounts.holiday.number,
      Amount: 12_000,
      ScheduleAttributes: {
        Properties: {
          Period: 'month',
          Priority: 'middle',
          NextExecutionDate: `${dayText(addDays(bank.now(), 9))}T09:00:00`,
          NeedNotify: true,
          Postpone: true,
          PartialExecution: false,
          ExecutionTriesCount: 3,
          LeftToExecuteCount: 6,
          ExecutedCount: 4,
          RefinedAmounts: [{ Properties: { OperationNo: 6, Amount: 20_000 } }],
          Warnings: [{ Pid: { Id: 'InsufficientFunds' } }],
        },
      },
    }),
    template('302_', 'transfers', {
      Comment: 'Маме на карту',
      TransferType: 'ToCard',
      PAN: pan,
      MaskedPAN: maskedCard(pan),
      Amount: 7_000,
    }),
    template('303_', 'transfers', {
      Comment: 'Петру за дачу',
      TransferType: 'ToAccount',
      AccountNumber: accounts.second.number,
      Amount: 3_500,
    }),
    template('304_', 'PaymentOrders', {
      Comment: 'Музыкальная школа',
      TransferType: 'PaymentOrder',
      Amount: 4_800,
      RECIPIENT_TYPE: 'legal',
      FIELD_13: school.Bank,
      FIELD_14: school.BIK,
      FIELD_15: school.KC,
      FIELD_16: school.Legal_SName,
      FIELD_17: school.Pay_Acc,
      FIELD_24: 'Оплата обучения по договору № 118. Без НДС',
      FIELD_61: school.INN,
      FIELD_103: school.KPP,
      FIELD_482: '0',
      IS_BUDGET_PAYMENT: false,
    }),
  ];
}

/**
 * Filtering gives a new array but keeps the same template objects. Changing the array would not
 * change the stored list; changing an object in it would.
 */
const own = ({ bank, client }: Call, module: Module) =>
  bank
    .state(platformTemplates)
    .filter((one) => one.client === client.login && one.module === module);

/**
 * The identifier is matched whole, suffix included: 301_ does not find 301_1. A template of
 * another client or of the other module is refused as not found.
 */
function named(call: Call, module: Module): PlatformTemplate {
  const template = own(call, module).find(({ id }) => id === call.text('TemplateId'));
  if (!template) throw new Refusal('Template.NotFound', 'Шаблон не найден');
  return template;
}

/**
 * The module becomes part of the action names: transfers gives "models/transfers
 * server/getTemplateList", whose reply carries its templates under TransferTemplate.
 */
const actionsOf = (module: Module): Area['actions'] => ({
  [`models/${module} server/getTemplateList`]: (call) =>
    selectResult({
      [listNames[module]]: own(call, module).map(({ id, properties }) => ({
        Pid: { Id: id },
        Properties: properties,
      })),
    }),

  [`models/${module} server/getTemplateData`]: (call) => {
    const { id, properties } = named(call, module);
    // The wire properties lie flat beside Id here, while the list above nests them under
    // Properties.
    return readResult({ Id: id, ...properties });
  },

  [`models/${module} server/removeTemplate`]: (call) => {
    const all = call.bank.state(platformTemplates);
    // The lookup throws for an unknown identifier before anything is removed. The object it
    // returns is the one in the stored list, so indexOf finds its place there, whatever templates
    // of other clients lie between.
    all.splice(all.indexOf(named(call, module)), 1);
    return actionResult();
  },
});

export const platformTemplateLists: Area = {
  controls: {
    // Lists the templates of both modules for a login; one without templates gives an empty list.
    platformTemplates: (bank, { login }) =>
      bank.state(platformTemplates).filter(({ client }) => client === login),
  },
  actions: { ...actionsOf('transfers'), ...actionsOf('PaymentOrders') },
};
