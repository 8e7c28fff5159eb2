import { countText } from '@bank/core/dates/plural-form';
import { escapeMarkup } from '@bank/core/markup/escape';
import { CreditBound, CreditProgramModel } from '@bank/loans/model/credit-program-model';
import { AmountHtmlFormatter } from '@bank/ui-kit/amounts/amount-html-formatter';

/** A fact about a programme: either texts, as markup, or a range of per cents. */
export interface CreditProgramFact {
  text: string;
  title: string;
  /** The hint of the caption. */
  description?: string;
  value?: string[];
  /** The hints of the texts. */
  valueItemDescription?: (string | undefined)[];
  range?: { min?: number; max?: number };
  show: boolean;
}

const months = ['месяц', 'месяца', 'месяцев'] as const;

/** What an application's page says of its programme. */
export class CreditProgramInfoModel {
  items?: CreditProgramFact[];

  constructor(program?: CreditProgramModel, hideFullCost = false) {
    if (program) this.setItems(program, hideFullCost);
  }

  setItems(program: CreditProgramModel, hideFullCost: boolean): void {
    const { minTerm, maxTerm, minRate, maxRate, minSum, maxSum, minPsk, maxPsk } = program;
    const items: CreditProgramFact[] = [
      titled('Название кредитного направления', 'DirectionTitle', program.directionTitle),
      titled('Название кредитной программы', 'ProgramTitle', program.programTitle),
      bounded('Минимальный срок кредита', 'MinTerm', term(minTerm), minTerm, program.minTermHint),
      bounded('Максимальный срок кредита', 'MaxTerm', term(maxTerm), maxTerm, program.maxTermHint),
      {
        text: 'Полная стоимость кредита',
        title: 'Psk',
        range: { min: minPsk?.VALUE, max: maxPsk?.VALUE },
        show: !!maxPsk?.VALUE && !hideFullCost,
      },
      bounded(
        'Минимальная процентная ставка',
        'MinRate',
        rate(minRate),
        minRate,
        program.minRateHint,
      ),
      bounded(
        'Максимальная процентная ставка',
        'MaxRate',
        rate(maxRate),
        maxRate,
        program.maxRateHint,
      ),
      summed('Минимальная сумма кредита', 'MinSum', minSum, program.minSumHint),
      summed('Максимальная сумма кредита', 'MaxSum', maxSum, program.maxSumHint),
    ];
    this.items = items.filter(({ value, range }) => value?.length || range?.max);
  }
}

const term = (bound?: CreditBound): string => countText(bound?.VALUE ?? 0, months);
const rate = (bound?: CreditBound): string => `${bound?.VALUE ?? 0}%`;

function titled(text: string, title: string, name: string | undefined): CreditProgramFact {
  return { text, title, value: name ? [escapeMarkup(name)] : [], show: !!name };
}

function bounded(
  text: string,
  title: string,
  value: string,
  bound: CreditBound | undefined,
  description: string | undefined,
): CreditProgramFact {
  const valueItemDescription = [bound?.HINT];
  return { text, title, description, value: [value], valueItemDescription, show: !!bound?.VALUE };
}

function summed(
  text: string,
  title: string,
  sum: CreditProgramModel['minSum'],
  description: string | undefined,
): CreditProgramFact {
  const value = sum && AmountHtmlFormatter(sum.VALUE, sum.CURRENCY);
  return { text, title, description, value: value ? [value] : [], show: !!sum?.VALUE };
}
