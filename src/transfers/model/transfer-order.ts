/*
 * Turns a transfer request into a call: the module, the action and the fields to send. The kind of
 * transfer picks the module and the module picks the action, except that a phone transfer with an
 * account number goes out as a transfer to that account. Fields are gathered in full, overridden
 * by kind and last stripped of empty values.
 */
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { Fields } from '@bank/core/requests/bank-calls';
import { OutsideForm, ToAccountHere, TransferType } from '@bank/operations/transfer-type';
import { TransferRequestModel } from './transfer-request-model';

export interface TransferOrder {
  module: ApiModule;
  action: ApiAction;
  data: Fields;
}

/** Which service carries a transfer out, and what it is sent. `ownPhone` is the client's own alias. */
export function transferOrder(
  request: TransferRequestModel,
  ownPhone: string,
  feeTranId?: string,
): TransferOrder {
  const { AccountNumber, Alias, AliasType } = request;
  // A cast, not a check: a string outside TransferType passes and ends in the default branch of
  // moduleOf.
  const kind = request.TransferType as TransferType | undefined;
  const isByPhone = kind === TransferType.FastPaymentSystem;
  const isPull = kind === TransferType.Me2Me;
  const isVisa = kind === TransferType.TransferVisa;
  // Later spreads win, and spreading false adds nothing. For Visa the empty TransferType and MBR
  // overwrite the values above so that the filter below removes them.
  const fields: Fields = {
    SourceAccount: request.SourceAccount,
    TransferType: isByPhone && AccountNumber ? TransferType.ToAccount : kind,
    AccountNumber,
    PAN: request.PAN,
    Amount: request.Amount,
    Currency: request.Currency,
    Comment: request.Comment,
    Alias,
    AliasType,
    MessageToPayee: request.MessageToPayee,
    PayeeBankId: request.PayeeBankId,
    PayeeBankTitle: request.PayeeBankTitle,
    MBR: '0',
    ...(isByPhone && AliasType === 'phone' && Alias === ownPhone && { BAI: 'MM' }),
    ...(isPull && { TokenType: 'fps-nspk-transfer', BAI: 'MP' }),
    ...(isVisa && { TransferType: '', MBR: '', Verify: true }),
    FeeTranId: feeTranId,
  };
  // Drops every falsy value; MBR survives because the string '0' is truthy.
  const data = Object.fromEntries(Object.entries(fields).filter(([, value]) => value));

  const module = isByPhone && AccountNumber ? ApiModule.Transfers : moduleOf(kind);
  const isFps = module === ApiModule.FpsNspk;
  return { module, action: isFps ? ApiAction.TransferExecute : ApiAction.ExecuteTransfer, data };
}

function moduleOf(kind: TransferType | undefined): ApiModule {
  switch (kind) {
    case TransferType.FastPaymentSystem:
    case TransferType.Me2Me:
      return ApiModule.FpsNspk;
    case TransferType.TransferVisa:
      return ApiModule.VisaAds;
    default:
      // Checked at compile time only: a new kind that fits none of these types is an error here
      // until it is given a module.
      kind satisfies ToAccountHere | TransferType.ToCard | OutsideForm | undefined;
      return ApiModule.Transfers;
  }
}

/** Without its schedule a template is known by what stands up to its first "_". */
export function unscheduledTemplateId(templateId: string): string {
  // So abc_12_3 gives abc_, and an id without an underscore gains one.
  return `${templateId.split('_')[0]}_`;
}
