import { ValidatorFn } from '@angular/forms';
import { parseAmount } from '@bank/core/money/kopecks';
import { findPrimaryAccount } from '@bank/core/products/find-primary-account';
import { ProductModel } from '@bank/core/products/product-model';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import type { ConvertBonusDto } from '../cashback-loyalty.service';
import { bonusText, bonusWord } from './bonus-text';
import { ConvertRateModel } from './convert-rate-model';
import { roubleSum } from './rouble-sum';

const ROUBLES = '810';

export interface TransferBonusInput {
  /** At least one. */
  RateList: readonly ConvertRateModel[];
  /** The client's bonuses. */
  Amount: number;
  AccountList: readonly ProductModel[];
  /** Markup. */
  Hint?: string;
}

export const takesBonuses = ({ TransactonType: may, Currency }: ProductModel): boolean =>
  Currency === ROUBLES && !!(may?.Incoming || may?.Intrabank);

/** The conversion of bonuses into roubles on one of the client's accounts. */
export class TransferBonusFormModel extends FormModel {
  readonly data: Omit<TransferBonusInput, 'Hint'> & { MinAmount: number };
  readonly hintRate?: string;
  /** The client has too few bonuses for any conversion. */
  readonly caseMinThenMinAvalible: boolean;

  constructor({ RateList, Amount, AccountList, Hint }: TransferBonusInput) {
    super();
    this.hintRate = Hint;
    this.data = {
      RateList,
      Amount,
      MinAmount: Math.min(...RateList.map(({ MinAmount }) => MinAmount)),
      AccountList: AccountList.filter(takesBonuses),
    };
    this.caseMinThenMinAvalible = Amount < this.data.MinAmount;
    this.initialize();
  }

  /** What the bonuses in the field come to; 0 while they can't be converted. */
  get roubles(): number {
    return roubleSum(parseAmount(this.getFormValue('AmountBonus')), this.data.RateList);
  }

  /** Why nothing can be converted. */
  get tooFew(): string {
    return `Недостаточно бонусов для перевода. Необходимо минимум ${withWord(this.data.MinAmount)}.`;
  }

  toDto(): ConvertBonusDto {
    return {
      BONUS: parseAmount(this.getFormValue('AmountBonus')),
      SUM: this.roubles,
      ACCTNO: String(this.getFormValue<ProductModel>('AccountList')?.Id),
    };
  }

  protected override getControls(): ControlModel[] {
    const { AccountList } = this.data;
    return [
      new SelectProductControlModel(
        'AccountList',
        findPrimaryAccount(AccountList),
        [...AccountList],
        {
          required: true,
          label: 'Счет зачисления',
          placeholder: 'Выберите счет зачисления бонусов',
          hint: AccountList.length ? undefined : 'Нет счетов для зачисления',
          hideRequiredStar: true,
          isTarget: true,
        },
      ),
      new AmountControlModel('AmountBonus', null, {
        required: true,
        label: 'Бонусы для перевода',
        showFastButton: false,
        hideRequiredStar: true,
        autoFractionZero: false,
        fractionSize: 0,
        hintPosition: 'bottom',
        customValidators: [this._check],
      }),
    ];
  }

  private readonly _check: ValidatorFn = ({ value }) => {
    const bonuses = parseAmount(value);
    const { MinAmount, Amount, RateList } = this.data;
    if (value === null || value === '') return null;
    const refuse = (message: string) => ({ bonuses: { message } });
    if (bonuses < MinAmount) return refuse(`Минимальная сумма перевода ${withWord(MinAmount)}.`);
    if (bonuses > Amount) return refuse(`Доступно ${withWord(Amount)}`);
    return roubleSum(bonuses, RateList)
      ? null
      : refuse('Такое количество бонусов перевести нельзя');
  };
}

const withWord = (count: number): string => `${bonusText(count)} ${bonusWord(count)}`;
