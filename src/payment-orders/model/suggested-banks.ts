import { Suggestions } from '@bank/core/lookups/dadata.service';
import { BankDetails, BankRecord, PartyDetails } from './payment-order-records';

/** An organisation or an entrepreneur, by the suggestion service. */
export interface PartyRecord {
  Inn: string;
  Kpp: string;
  Addresse: string;
}

/** Banks as the bank's own dictionary writes them. */
export function readBanks({ suggestions }: Suggestions<BankDetails>): BankRecord[] {
  return suggestions.map(({ value, data }) => {
    const account = data.correspondent_account;
    const treasury = data.treasury_accounts ?? [];
    return {
      Bic: data.bic,
      Name: data.name?.payment || value,
      Account: account || treasury.at(0),
      Accounts: account ? [account, ...treasury] : treasury,
      // Of several accounts the client says which one is meant; without any, they know one.
      Type: account ? treasury.length > 0 : treasury.length !== 1,
      IsTreasury: data.opf?.type === 'TREASURY',
    };
  });
}

export function readParties({ suggestions }: Suggestions<PartyDetails>): PartyRecord[] {
  return suggestions.flatMap(({ value, data: { inn, kpp } }) =>
    inn ? { Inn: inn, Kpp: kpp ?? '', Addresse: value } : [],
  );
}
