/** What a payment order asks when its requisites are the client's own. */
export const OwnAccountSuggestionMessage = {
  title: 'Переводите себе?',
  message:
    'Введенные реквизиты совпадают с вашими данными. Хотите воспользоваться функцией “Себе на счет”, чтобы перевести без комиссии?',
  acceptButtonText: 'Перевести без комиссии',
} as const;
