/** Said in place of a refill when a credit card's loan has no card any more. */
export const ClosedCardText =
  'Ваша кредитная карта закрыта, пополнение недоступно. Для пополнения вам необходимо обратиться в ближайшее отделение нашего банка.';
