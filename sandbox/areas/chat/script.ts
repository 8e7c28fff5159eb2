/**
 * Holds the fixed words of the chat: the bot's topics with their buttons, old conversations to
 * fill a history, and the operator's replies. Talk looks a pressed button up by its payload among
 * the topics, and takes `menu` as the keyboard it offers. Links to the bank's own pages are built
 * here with the path in the `adPath` parameter.
 */
const inside = (path: string) => `https://lyv-bank.example/?adPath=${path}`;

/**
 * Talk compares a pressed payload with this one in full, so both must come from this object.
 */
export const OPERATOR_BUTTON = {
  label: 'Оператор',
  payload: 'operator cssClassName:assign_to_operator',
};
/**
 * The payload of the first button belongs to no topic, and Talk answers such a payload with the
 * menu again.
 */
const ways = [{ label: 'Назад', payload: 'menu cssClassName:back_button' }, OPERATOR_BUTTON];

/** What the bot knows about. */
export const topics = [
  {
    label: 'Карты',
    payload: 'cards',
    answer: `Заблокировать карту, сменить ПИН-код и задать лимиты можно на ее странице: <a href="${inside('/cabinet/main/accounts-and-cards')}">мои счета и карты</a>.`,
    buttons: ways,
  },
  {
    label: 'Переводы',
    payload: 'transfers',
    answer:
      'Перевести деньги можно по номеру телефона, карты или счета.\nКомиссию мы покажем до отправки.',
    buttons: [
      { label: 'Перейти к переводам', payload: 'go', url: inside('/cabinet/transfer') },
      ...ways,
    ],
  },
  {
    label: 'Вклады и кредиты',
    payload: 'savings',
    answer: `Ставки, графики и справки собраны в разделе <a href="${inside('/cabinet/main/credits-and-deposits')}">«Мои кредиты и вклады»</a>.`,
    buttons: ways,
  },
];

/**
 * Built from the topics, so a new topic appears in the menu by itself; the answers are left out of
 * it.
 */
export const menu = [...topics.map(({ label, payload }) => ({ label, payload })), OPERATOR_BUTTON];

/** Four messages a talk. */
export const earlierTalks: readonly (readonly ['visitor' | 'employee', string])[] = [
  ['visitor', 'Добрый день! Как получить справку об остатке на счете?'],
  [
    'employee',
    'Здравствуйте! Откройте счет и выберите «Выписки и справки»: документ придет в формате PDF.',
  ],
  ['visitor', 'Она будет с печатью?'],
  ['employee', 'Да, с печатью банка. Такую справку принимают и в визовых центрах.'],
  ['visitor', 'Не проходит оплата в интернет-магазине'],
  [
    'employee',
    'Вижу отказ: сработал ваш лимит на покупки в интернете. Его можно изменить в настройках карты.',
  ],
  ['visitor', 'Получилось, спасибо'],
  ['employee', 'Рада помочь! Хороших покупок.'],
  ['visitor', 'Когда начислят проценты по вкладу?'],
  ['employee', 'В последний день месяца. Сумму вы увидите в истории вклада.'],
  ['visitor', 'А пополнять его можно?'],
  ['employee', 'Да, с любого вашего счета и без комиссии.'],
];

/** Thanks end the talk. */
export function operatorAnswer({ type, content }: Record<string, unknown>) {
  // Files are checked first, so one that carries a caption with thanks doesn't end the talk.
  if (type === 'file') return { content: 'Файл получила, сейчас посмотрю.', isLast: false };
  // Matches the word anywhere and in any case; content that is absent becomes the text 'undefined'
  // and falls through.
  if (/спасибо/i.test(String(content)))
    return { content: 'Рада была помочь! Хорошего дня.', isLast: true };
  return { content: 'Проверяю информацию, это займет пару минут.', isLast: false };
}
