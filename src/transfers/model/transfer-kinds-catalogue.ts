/*
 * Lists the kinds of transfer for menus, with their captions, styles, pictures and routes.
 * TransferKindsCatalogue builds the record through its local helper, which fills in what the
 * top-level entries have in common, while sub-kinds are written out in full. templateMenu calls it
 * and keeps the entries that carry a template route. Nothing is cached, so a caller may change its
 * copy without touching another's.
 */
import { EndpointConfig } from '@bank/core/requests/endpoint-config';

/** A kind of transfer as menus show it. */
export interface TransferMenuEntry {
  title: string;
  description: string;
  cssClass: string;
  /**
   * Not unique: to-phone stands on a parent and on its first child, me2me on a sub-kind and on
   * fromOuterBank, so it can't serve as a key across the tree.
   */
  type: string;
  /** A picture's address; of a sub-kind, the name of an icon. */
  image: string;
  routeParams: string;
  /** Where a template of the kind is made, if it can have one. */
  templateRouteParams?: string;
  children?: TransferMenuEntry[];
}

/**
 * Shared by the parent entry and its first sub-kind, so both lead to the same route.
 */
const BY_PHONE = '/cabinet/transfer/phone/fast-payment-system';
const FROM_OTHER_BANK = '/cabinet/transfer/phone/me2me';
const BY_REQUISITES = '/cabinet/transfer/payment-order';

/** A fresh record on every call. */
export function TransferKindsCatalogue() {
  // The spread comes first so that the empty description and the full picture address win over it.
  // Only the entry's own image gets the prefix: accounts.svg becomes ContentPath followed by
  // defaultImg/accounts.svg, while children pass through with their icon names as given.
  // ContentPath is read at each call, not at import.
  const kind = (fields: Omit<TransferMenuEntry, 'description'>): TransferMenuEntry => ({
    ...fields,
    description: '',
    image: `${EndpointConfig.ContentPath}defaultImg/${fields.image}`,
  });
  // With the return type left to inference, callers reach each kind by a name the compiler knows.
  // The order of the keys is also the order of templateMenu.
  return {
    fastPaymentSystem: kind({
      title: 'По номеру телефона',
      cssClass: 'external',
      type: 'to-phone',
      image: 'payment_in_phone.svg',
      routeParams: BY_PHONE,
      children: [
        {
          title: 'По номеру телефона',
          description: 'Перевести по номеру телефона',
          cssClass: 'external',
          type: 'to-phone',
          image: 'transfer-phone',
          routeParams: BY_PHONE,
        },
        {
          title: 'Пополнить со счета в другом банке',
          description: 'Пополнить со счета в другом банке',
          cssClass: 'external',
          type: 'me2me',
          image: 'me-to-me-transfer',
          routeParams: FROM_OTHER_BANK,
        },
      ],
    }),
    internalBank: kind({
      title: 'Клиенту Банка "ЛЮВ" (АО)',
      cssClass: 'internal',
      type: 'to-account',
      image: 'bank-client.svg',
      routeParams: '/cabinet/transfer/internal/to-card',
      templateRouteParams: '/cabinet/template/create/transfer/internal/to-card',
    }),
    externalBank: kind({
      title: 'Клиенту другого банка',
      cssClass: 'external',
      type: 'to-card',
      image: 'other-bank.svg',
      routeParams: '/cabinet/transfer/external/to-card',
      templateRouteParams: '/cabinet/template/create/transfer/external/to-card',
    }),
    myAccount: kind({
      title: 'Между своими счетами',
      cssClass: 'client',
      type: 'my-account',
      image: 'accounts.svg',
      routeParams: '/cabinet/transfer/create/my-account',
      templateRouteParams: '/cabinet/template/create/transfer/create/my-account',
    }),
    paymentOrder: kind({
      title: 'Перевод по реквизитам',
      cssClass: 'paymentOrder',
      type: 'payment-order',
      image: 'payment-order.svg',
      routeParams: BY_REQUISITES,
      templateRouteParams: '/cabinet/template/create/payment-order',
      children: [
        {
          title: 'По реквизитам',
          description: 'По реквизитам',
          cssClass: 'paymentOrder',
          type: 'payment-order',
          image: 'payment-order',
          routeParams: BY_REQUISITES,
          templateRouteParams: '/cabinet/template/create/transfer/payment-order',
        },
        {
          title: 'В бюджет',
          description: 'В бюджет',
          cssClass: 'paymentOrder',
          type: 'payment-order-uin',
          image: 'payment-order-uin',
          routeParams: '/cabinet/payment/create/Direct||Group_Gos',
        },
      ],
    }),
    fromOuterBank: kind({
      title: 'Пополнить со своего счета в другом банке',
      cssClass: 'fromOuterBank',
      type: 'me2me',
      image: 'from-outer-bank.svg',
      routeParams: FROM_OTHER_BANK,
    }),
    kgzTransfer: kind({
      title: 'За рубеж',
      cssClass: 'kgzTransfer',
      type: 'kgz-transfer',
      image: 'bank-client.svg',
      routeParams: '/cabinet/transfer/kgz-create/kgz-transfer',
    }),
  };
}

/** Those of which a template can be made. */
export function templateMenu(): TransferMenuEntry[] {
  // Looks at the top level only and yields internalBank, externalBank, myAccount and paymentOrder,
  // in that order. A kept parent brings all its children along, even one without a template route
  // of its own.
  return Object.values(TransferKindsCatalogue()).filter((entry) => entry.templateRouteParams);
}
