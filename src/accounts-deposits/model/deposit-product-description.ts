/*
 * Describes a deposit product as the bank sends it and translates that record into the property
 * names used by the models. `mapDepositProduct` writes the translation onto a given target or a
 * new object, and the resulting type is inferred from the translating function, so the two cannot
 * drift apart.
 */
import { Rows } from '@bank/core/requests/reply-rows';
import { RateStep } from './deposit-records';

/**
 * Each name yields two record fields, the flag and its `DESCRIPTION` text. A new option must still
 * be added by hand to `descriptionOf`.
 */
type Option =
  | 'REPLENISH'
  | 'PARTIALCONSUMPTION'
  | 'EARLYDISSOLUTION'
  | 'PROLONGATION'
  | 'INCRATE'
  | 'CONVERSIONOPER'
  | 'DEPCAPITAL';

/** A deposit that the bank offers. Each option is a flag, 1 for yes, with a text about it. */
export interface DepositProductRecord
  extends Partial<Record<Option, number>>, Partial<Record<`${Option}DESCRIPTION`, string>> {
  CONTRACTTYPE?: string;
  DEPOSITNAME?: string;
  DEPOSITSUBTITLE?: string;
  LOGO?: string;
  LOGO_S?: string;
  URL_DEFAULT?: string;
  URL_DEFAULT_S?: string;
  DESCRIPTION?: string;
  SHORTDESCRIPTION?: string;
  DESCRIPTIONMOBILE?: string;
  DESCRIPTIONINCOME?: string;
  DURATION?: number;
  MINREMAIN?: number;
  MAXREMAIN?: number;
  CURRENCY?: number;
  PERCENT?: number;
  PERCENTHISTORY?: Rows<RateStep>;
  PERCENTPAYMENTDESCRIPTION?: string;
  CAPITALISE?: number;
  SALE?: string;
  URLOFFER?: string;
  URLPRINTFORM?: string;
  /** Present only where new money earns more. */
  OLDMONEY?: number;
  /** Added to `PERCENT` for new money. */
  PERCENTNEWMONEY?: number;
  /** 0: income is shown by old and new money; otherwise by rate step. */
  PRCTYPE?: number;
  INCOMETYPE?: number;
}

/**
 * `AllMoney` is no part of the record, so mapping a record again leaves it as it was.
 */
export type DepositProductDescription = ReturnType<typeof descriptionOf> & {
  /** All of the client's money at the bank; asked for apart. */
  AllMoney?: number;
};

export function mapDepositProduct(
  record: DepositProductRecord,
  target: Partial<DepositProductDescription> = {},
): DepositProductDescription {
  // Changes and returns `target` itself. Keys are written even when the record lacks them: an
  // empty record over a target with a `Name` resets it to undefined and turns `Replenish` to
  // false. A partial record therefore erases earlier details instead of completing them.
  return Object.assign(target, descriptionOf(record));
}

/**
 * Flags are true for the number 1 alone; a missing flag, 0 or the string "1" gives false. Other
 * values pass unchanged, so `PercentHistory` keeps the shape in which the rows arrived.
 */
function descriptionOf(record: DepositProductRecord) {
  return {
    Name: record.DEPOSITNAME,
    Logo: record.LOGO,
    LogoSmall: record.LOGO_S,
    URL_DEFAULT: record.URL_DEFAULT,
    URL_DEFAULT_S: record.URL_DEFAULT_S,
    Description: record.DESCRIPTION,
    ShrtDescription: record.SHORTDESCRIPTION,
    Duration: record.DURATION,
    MinRemain: record.MINREMAIN,
    MaxRemain: record.MAXREMAIN,
    Currency: record.CURRENCY,
    PercentHistory: record.PERCENTHISTORY,
    PercentHistoryDescription: record.PERCENTPAYMENTDESCRIPTION,
    Capitalise: record.CAPITALISE,
    ContractType: record.CONTRACTTYPE,
    Replenish: record.REPLENISH === 1,
    ReplenishDescription: record.REPLENISHDESCRIPTION,
    PartialConsumption: record.PARTIALCONSUMPTION === 1,
    PartialConsumptionDescription: record.PARTIALCONSUMPTIONDESCRIPTION,
    EarlyDissolution: record.EARLYDISSOLUTION === 1,
    EarlyDissolutionDescription: record.EARLYDISSOLUTIONDESCRIPTION,
    Prolongation: record.PROLONGATION === 1,
    ProlongationDescription: record.PROLONGATIONDESCRIPTION,
    Incrate: record.INCRATE === 1,
    IncrateDescription: record.INCRATEDESCRIPTION,
    Conversionoper: record.CONVERSIONOPER === 1,
    ConversionoperDescription: record.CONVERSIONOPERDESCRIPTION,
    DepCapital: record.DEPCAPITAL === 1,
    DepCapitalDescription: record.DEPCAPITALDESCRIPTION,
    Sale: record.SALE,
    UrlOffer: record.URLOFFER,
    UrlPrintForm: record.URLPRINTFORM,
    OldMoney: record.OLDMONEY,
    PercentNewMoney: record.PERCENTNEWMONEY,
    DescriptionMobile: record.DESCRIPTIONMOBILE,
    DepSubtitle: record.DEPOSITSUBTITLE,
    DescriptionIncome: record.DESCRIPTIONINCOME,
    Percent: record.PERCENT,
    PrcType: record.PRCTYPE,
    IncomeType: record.INCOMETYPE,
  };
}
