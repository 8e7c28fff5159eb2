/** A home that is billed under a united personal account, and whom the bills name. */
export interface Home {
  name: string;
  address: string;
  holder: string;
}

/** By the account; several homes share one where a house is billed as a whole. */
const homes: Partial<Record<string, readonly Home[]>> = {
  '60АА419027': [
    {
      name: 'Квартира на Сущёвском',
      address: 'г. Москва, Сущёвский вал, д. 31, кв. 84',
      // As the bills write it; the bank offers electronic receipts to whom the initials fit.
      holder: 'С.М.А.',
    },
  ],
  '71ВЕ208315': [
    {
      name: 'Квартира родителей',
      address: 'г. Тула, ул. Садовая, д. 9, кв. 12',
      holder: 'Соколов Андрей Петрович',
    },
  ],
  '45КВ106283': [
    {
      name: 'ул. Лесная, д. 12, кв. 48',
      address: 'г. Москва, ул. Лесная, д. 12, кв. 48',
      holder: 'Соколова Мария Андреевна',
    },
  ],
  '45ОБ700214': [
    {
      name: 'ул. Полевая, д. 3, кв. 1',
      address: 'г. Москва, ул. Полевая, д. 3, кв. 1',
      holder: 'Белова Анна Игоревна',
    },
    {
      name: 'ул. Полевая, д. 3, кв. 2',
      address: 'г. Москва, ул. Полевая, д. 3, кв. 2',
      holder: 'Гусев Павел Олегович',
    },
    {
      name: 'ул. Полевая, д. 3, нежилое помещение',
      address: 'г. Москва, ул. Полевая, д. 3',
      holder: 'ООО "Лавка & Ко"',
    },
  ],
};

/** Clients type the letters of an account in either case. */
export const homesOf = (account: string): readonly Home[] => homes[account.toUpperCase()] ?? [];
