import { TransferType } from './transfer-type';

export interface TransferKind {
  /** The last piece of the address of its form. The heading stands in `titleOf` of the page. */
  slug?: string;
  /** As lists, templates and results call it. */
  name?: string;
  /** Of its result and receipt, where that differs. */
  resultName?: string;
  /** The icon of its rows; that of its templates among the payments may be another one. */
  image?: string;
  templateIcon?: string;
  /** Behind "Перевод": in a row, and with the recipient in an operation's details. */
  direction?: string;
  fullDirection?: string;
  /** Whether the bank names the fee ahead: the client sees it in a check before anything is sent. */
  isPriced: boolean;
  /** Whether a template can hold its recipient, and the heading of a new one. */
  hasTemplates: boolean;
  newTemplate?: string;
}

/** What lists, templates and results say of a kind. Menus and headings have their own words. */
export const TransferKinds: Readonly<Record<TransferType, TransferKind>> = {
  FastPaymentSystem: { slug: 'fast-payment-system', isPriced: false, hasTemplates: false },
  Me2Me: { slug: 'me2me', isPriced: false, hasTemplates: false },
  ToMyAccount: {
    slug: 'my-account',
    name: 'Между своими счетами',
    image: 'transfer-accounts',
    templateIcon: 'sprite.svg#send',
    direction: 'на свой счет',
    isPriced: true,
    hasTemplates: true,
    newTemplate: 'Новый шаблон перевода между моими счетами',
  },
  ToCard: {
    slug: 'to-card',
    name: 'По номеру карты',
    image: 'outgoing-cash',
    templateIcon: 'sprite.svg#outgoing-cash',
    direction: 'на карту',
    isPriced: true,
    hasTemplates: true,
    newTemplate: 'Новый шаблон перевода по номеру карты',
  },
  ToAccount: {
    slug: 'to-account',
    name: 'Клиенту банка по номеру счета',
    image: 'operation-account',
    templateIcon: 'sprite.svg#payment',
    direction: 'на счет',
    fullDirection: 'на счет клиенту банка "ЛЮВ" (АО)',
    isPriced: true,
    hasTemplates: true,
    newTemplate: 'Новый шаблон перевода клиенту Банка "ЛЮВ" (АО)',
  },
  PaymentOrder: {
    name: 'Перевод по реквизитам',
    resultName: 'Платёжное поручение',
    image: 'payment-order',
    templateIcon: 'sprite.svg#payment',
    isPriced: false,
    hasTemplates: true,
  },
  PaymentOrderNew: { isPriced: false, hasTemplates: false },
  KgzTransfer: { slug: 'kgz-transfer', isPriced: false, hasTemplates: false },
  TransferNspk: {
    name: 'Перевод по номеру телефона',
    image: 'transfer-number-phone',
    isPriced: false,
    hasTemplates: true,
  },
  TransferVisa: { slug: 'visa-service', isPriced: false, hasTemplates: false },
  LyvAccount: {
    slug: 'lyv-account',
    name: 'Клиенту банка по номеру счета',
    isPriced: true,
    hasTemplates: true,
  },
};

/** Of a kind as the bank names it, which may be none of these. */
export const transferKind = (type: string | null | undefined): TransferKind | undefined =>
  (TransferKinds as Partial<Record<string, TransferKind>>)[type ?? ''];
