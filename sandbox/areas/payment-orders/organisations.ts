/*
 * Holds the directory of payees, with a search by the beginning of an INN and the form in which
 * suggestions are sent. The list is built once, on loading, and most accounts are computed from
 * the BIC of the bank that keeps them. Its order matters: where an INN has several entries,
 * lookups that take one fall back on the first.
 */
import { accountAt, bank, companyInn, personInn } from '../../books/numbers.ts';
import { vendors } from '../vendors/catalogue.ts';
import { requisitesOf } from '../vendors/records.ts';

export interface Organisation {
  name: string;
  inn: string;
  /**
   * An entrepreneur has none, and the suggestion then says null.
   */
  kpp?: string;
  bic: string;
  account: string;
  /** The bank takes no fee for payments to it. */
  isFree?: boolean;
}

/**
 * Must be a BIC from the directory of banks, or payments to these payees would be refused for an
 * unknown bank.
 */
const TREASURY = '017003944';
/**
 * Shared by the head office and its branch, which differ in KPP, bank and account.
 */
const store = companyInn('770211843');
/**
 * The first vendor of the catalogue, so reordering the vendors changes this payee.
 */
const school = requisitesOf(vendors[0]);

/** Whom payments by bank details go to. Nobody has these numbers; their check digits are right. */
export const organisations: readonly Organisation[] = [
  {
    name: 'ООО «Книжный двор»',
    inn: store,
    kpp: '770201001',
    bic: '044599708',
    account: accountAt('044599708', '40702', '00000011843'),
  },
  {
    name: 'Филиал ООО «Книжный двор» в Санкт-Петербурге',
    inn: store,
    kpp: '784143001',
    bic: '044099704',
    account: accountAt('044099704', '40702', '00000011844'),
  },
  {
    name: 'ТСН «Сосновый бор»',
    inn: companyInn('502406718'),
    kpp: '502401001',
    bic: '044599713',
    account: accountAt('044599713', '40703', '00000006718'),
    isFree: true,
  },
  {
    name: 'ИП Лебедев Олег Игоревич',
    inn: personInn('7804119527'),
    bic: '044599707',
    account: accountAt('044599707', '40802', '00000019527'),
  },
  {
    name: 'УФК по Заречной области (МБДОУ «Детский сад № 14»)',
    inn: companyInn('690114072'),
    kpp: '690101001',
    bic: TREASURY,
    account: '03234643285000003600',
  },
  {
    name: 'Казначейство России (ФНС России)',
    inn: '7707401553',
    kpp: '770801001',
    bic: TREASURY,
    account: '03100649000000018500',
  },
  {
    name: 'УФК по Поморской области (Поморская таможня)',
    inn: companyInn('290110366'),
    kpp: '290101001',
    bic: '011117955',
    account: '03100643000000012400',
  },
  {
    name: school.Legal_SName,
    inn: school.INN,
    kpp: school.KPP,
    bic: bank.bic,
    account: school.Pay_Acc,
  },
  // `demo` has paid it at its former bank.
  {
    name: 'ООО «Школа иностранных языков»',
    inn: '7712345671',
    kpp: '770701001',
    bic: '044599708',
    account: accountAt('044599708', '40702', '00000003415'),
  },
];

/**
 * Every string starts with an empty one, so without the check no input would list the whole
 * directory. `7707401` is enough to find `7707401553`.
 */
export const organisationsBy = (inn: string): Organisation[] =>
  inn ? organisations.filter((one) => one.inn.startsWith(inn)) : [];

/** As the suggestion service tells of it. */
export const partySuggestion = ({ name, inn, kpp = '' }: Organisation) => ({
  value: name,
  unrestricted_value: name,
  data: { inn, kpp: kpp || null },
});
