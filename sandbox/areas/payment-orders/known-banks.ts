import { bank, correspondentAccountOf } from '../../books/numbers.ts';
import { members, OWN_BANK } from '../transfers/other-banks.ts';

export interface KnownBank {
  name: string;
  bic: string;
  city: string;
  address: string;
  account?: string;
  /** The accounts that the treasury keeps there. */
  treasuryAccounts?: string[];
}

const cities: Record<string, string> = {
  '01': 'г. Барнаул',
  '22': 'г. Нижний Новгород',
  '40': 'г. Санкт-Петербург',
  '45': 'г. Москва',
  '65': 'г. Екатеринбург',
};

const commercial = (name: string, bic: string, address: string): KnownBank => ({
  name,
  bic,
  city: cities[bic.slice(2, 4)] ?? 'г. Москва',
  address,
  account: correspondentAccountOf(bic),
});

const streets = ['ул. Банковская, д. 3', 'пер. Монетный, д. 11', 'пл. Биржевая, д. 1'];

/** The directory of banks. Nobody has these numbers; their check digits are right. */
export const knownBanks: readonly KnownBank[] = [
  { ...commercial(bank.name, bank.bic, bank.address) },
  ...members
    .filter(({ id }) => id !== OWN_BANK)
    .map(({ title, bic }, index) => commercial(title, bic, streets[index % streets.length])),
  // Of one name with its head office.
  { ...commercial('Северный банк', '044599724', 'ул. Полярная, д. 8'), city: 'г. Москва' },
  {
    name: 'Отделение «Заречье» Банка России // УФК по Заречной области',
    bic: '017003944',
    city: 'г. Заречье',
    address: 'ул. Казначейская, д. 2',
    treasuryAccounts: ['40102810445370000059'],
  },
  {
    name: 'Отделение «Поморье» Банка России // УФК по Поморской области',
    bic: '011117955',
    city: 'г. Поморск',
    address: 'наб. Соборная, д. 5',
    treasuryAccounts: ['40102810545370000003', '40102810845370000017'],
  },
];

export const bankBy = (bic: string): KnownBank | undefined =>
  knownBanks.find((one) => one.bic === bic);

/** As the bank's own dictionary lists it. */
export const bankEntry = ({ name, city, address, bic, account, treasuryAccounts }: KnownBank) => ({
  Properties: {
    Name: name,
    Location: city,
    Address: address,
    Bic: bic,
    Account: account ?? treasuryAccounts?.[0],
  },
});

/** As the suggestion service tells of it. */
export const bankSuggestion = (one: KnownBank) => ({
  // The name for people; payments need the one below.
  value: `${one.name}, ${one.city}`,
  unrestricted_value: `${one.name}, ${one.city}`,
  data: {
    bic: one.bic,
    name: { payment: one.name },
    correspondent_account: one.account ?? null,
    treasury_accounts: one.treasuryAccounts ?? null,
    opf: { type: one.account ? 'BANK' : 'TREASURY' },
  },
});
