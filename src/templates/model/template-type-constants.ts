/** The store that a template is kept in. */
export type TemplateKind = 'payment' | 'transfer' | 'payment-order';

export const TemplateTypeConstants = {
  /** The kinds of templates, and those of past operations that the history names beside them. */
  Type: {
    Vendor: 'payment',
    VendorPayment: 'vendor-payment',
    Transfer: 'transfer',
    PaymentOrder: 'payment-order',
    FpsNspkTransfer: 'fps-nspk-transfer',
    SberHub: 'SBERHUB',
  },
  RequestType: { Transfers: 'transfers', PaymentOrders: 'PaymentOrders', Vendor: 'payment' },
  /** The name of a store's list in its reply. */
  TokenType: { TransferTemplate: 'TransferTemplate', PaymentOrderTemplate: 'PaymentOrderTemplate' },
  TokenTypeByRequest: { transfer: 'TransferTemplate', 'payment-order': 'PaymentOrderTemplate' },
  /** What follows "models/" in the name of a kind's module. */
  Model: { payment: 'vendors', transfer: 'transfers', 'payment-order': 'PaymentOrders' },
  FilterType: {
    All: 'all',
    Templates: 'templates',
    Autopayments: 'avtop',
    Autotransfers: 'avto',
    Vendors: 'payment',
    Transfers: 'transfer',
    PaymentOrders: 'payment-order',
  },
} as const;
