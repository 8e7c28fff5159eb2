/** A document in the list. */
export interface StatmentEntry {
  /**
   * The row's text and also its tracking key in the list, so no two entries of a group may share a
   * title.
   */
  title: string;
  /**
   * Goes to the row as its note, beside the title.
   */
  description: string;
  icon: string;
  /** The page under "/cabinet/other/statments/". Without one the list itself acts. */
  page?: string;
  /** The page learns from which product's page the client has come. */
  takesProduct?: boolean;
  /** The tap is told after its highlight. */
  isAnimated?: boolean;
}

/**
 * The list shows these in the order given here. An entry with a page needs nothing more to work: a
 * tap navigates there, handing over the product if `takesProduct` is set. With `isAnimated` the
 * row listens to the click animation instead of the plain click.
 */
export const accountEntries: readonly StatmentEntry[] = [
  {
    title: 'Выписка по счету',
    description: 'Подтверждает операции за определенный период',
    icon: 'sprite.svg#account-statement-clock',
    page: 'account-statement/full',
    takesProduct: true,
    isAnimated: true,
  },
  {
    title: 'Реквизиты счета',
    description: 'Реквизиты для перевода на счет',
    icon: 'sprite.svg#rekvisit',
    page: 'requisites',
    takesProduct: true,
    isAnimated: true,
  },
  {
    title: 'О доступном остатке',
    description: 'Подходит для предоставления в посольство',
    icon: 'sprite.svg#wallet-with-coins',
    page: 'account-statement/short',
    takesProduct: true,
    isAnimated: true,
  },
  {
    title: 'Для госслужащих',
    description: 'О доходах, расходах, имуществе и обязательствах',
    icon: 'sprite.svg#gerb-new',
    page: 'income',
  },
  {
    title: 'Об остатке и движениях по счету',
    description:
      'Показывает остаток средств на выбранную дату и движение средств за выбранный период',
    icon: 'sprite.svg#opposite-arrow-rounded',
    page: 'movements',
    takesProduct: true,
  },
  {
    title: 'Об остатках в течение месяца',
    description: 'Показывает остаток средств на счете на начало каждого дня, выбранного месяца',
    icon: 'sprite.svg#calendar-with-ruble',
    page: 'balance',
    takesProduct: true,
  },
  {
    title: 'Об арестах и взысканиях',
    description: 'Показывает наличие действующих и исполненных арестов и взысканий',
    icon: 'sprite.svg#scales-of-justice',
    page: 'arrests',
  },
];

/**
 * Has no page on purpose: the list page recognises this very object and orders the certificate at
 * once. It must stay the same instance in the group and in that comparison.
 */
export const debtFree: StatmentEntry = {
  title: 'Об отсутствии кредитов',
  description: 'Показывает наличие закрытых кредитов или показывает, что их нет',
  icon: 'sprite.svg#check-circle-with-percent',
};

/**
 * Has a page, but the list page recognises this object too and first asks whether the client has
 * any mortgage contracts. Only then does it navigate to "percent"; otherwise a message appears and
 * the list stays.
 */
export const mortgageInterest: StatmentEntry = {
  title: 'Об уплаченных процентах по ипотечному кредиту',
  description: 'Подходит для предоставления в налоговую',
  icon: 'sprite.svg#payment_schedule',
  page: 'percent',
  takesProduct: true,
};
