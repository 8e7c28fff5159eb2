import { termTextFromMonths } from '@bank/core/dates/terms';
import { readAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import {
  CreditCalcParams,
  CreditProgramModel,
  CreditProgramParam,
} from '@bank/loans/model/credit-program-model';

/** What an offer suggests instead of the programme's own start. What is no number counts as absent. */
export type PredefinedParams = Pick<CreditCalcParams, 'CALC_CREDITSUM' | 'CALC_TERM'>;

/** A loan that the bank offers, for the screens that lead to an application. */
export class CreditProgramViewModel {
  readonly directionId: string;
  readonly programId: string;
  readonly directionTitle: string;
  readonly programTitle: string;
  readonly programTitleWithDirection: string;
  readonly minTermValue: number;
  readonly maxTermValue: number;
  readonly formatedMinTermValue: string;
  readonly formatedMaxTermValue: string;
  readonly minRateValue: number;
  readonly maxRateValue: number;
  readonly minSumValue: number;
  readonly maxSumValue: number;
  readonly minSumCurrency: string;
  readonly maxSumCurrency: string;
  readonly currCode?: string;
  /** The full cost of the loan, in per cent. */
  readonly minPskValue: number;
  readonly maxPskValue: number;
  /** By the range of the filter that the programme passes or fails. */
  filters: Record<string, boolean> = {};
  /** Passes the whole filter. */
  @tracked accessor isActive = false;

  constructor(
    /** With the pictures, texts, hints and parameters as the bank gives them. */
    readonly record: CreditProgramModel,
    readonly predifienedParams: PredefinedParams | null = null,
  ) {
    const { minTerm, maxTerm, minRate, maxRate, minSum, maxSum, minPsk, maxPsk } = record;
    this.directionId = record.directionId;
    this.programId = String(record.programId ?? '');
    this.directionTitle = record.directionTitle ?? '';
    this.programTitle = this.programTitleWithDirection = record.programTitle ?? '';
    this.minTermValue = minTerm?.VALUE || 1;
    this.maxTermValue = maxTerm?.VALUE ?? 0;
    // "от 3 лет", but "3 года" alone.
    const isRange = this.minTermValue !== this.maxTermValue;
    this.formatedMinTermValue = termTextFromMonths(this.minTermValue, isRange);
    this.formatedMaxTermValue = termTextFromMonths(this.maxTermValue, isRange);
    this.minRateValue = minRate?.VALUE ?? 0;
    this.maxRateValue = maxRate?.VALUE ?? 0;
    this.minSumValue = minSum?.VALUE ?? 0;
    this.maxSumValue = maxSum?.VALUE ?? 0;
    this.minSumCurrency = String(minSum?.CURRENCY ?? '');
    this.maxSumCurrency = String(maxSum?.CURRENCY ?? '');
    this.currCode = this.minSumCurrency || this.maxSumCurrency || undefined;
    this.minPskValue = minPsk?.VALUE ?? 0;
    this.maxPskValue = maxPsk?.VALUE ?? 0;
  }

  static prepareData(
    records: readonly CreditProgramModel[] | null | undefined,
  ): CreditProgramViewModel[] {
    return (records ?? []).map((record) => new CreditProgramViewModel(record));
  }

  /** Its card is the large one. */
  get isBig(): boolean {
    return this._technical('IMPORTANCE') === '1';
  }

  /** What the card boasts of. */
  get badge(): string | undefined {
    return this._technical('DBO_SALE') || undefined;
  }

  /** The place of its direction among the others, smaller first. */
  get priority(): number {
    return Math.trunc(readAmount(this._technical('PRIORITY')) ?? 100);
  }

  private _technical(name: string): CreditProgramParam['VALUE'] {
    return this.record.techParams.find(({ NAME }) => NAME === name)?.VALUE;
  }
}
