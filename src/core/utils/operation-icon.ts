/** The icon kind of an operation in the history, by the operation's code. */
export const OperationIconKinds: Readonly<Record<string, readonly number[]>> = {
  'pull-cash-machine': [6],
  'commission-client': [9],
  'outgoing-cash': [16, 30, 44, 47, 41],
  'enter-cash': [5, 17, 48, 42],
  'transfer-accounts': [43],
  buy: [31],
  'payment-work': [80],
  'operation-account': [99],
  'transfer-number-phone': [101, 102],
};

export function operationIconKind(code: unknown): string {
  const kind = Object.entries(OperationIconKinds).find(([, codes]) =>
    codes.includes(code as number),
  );
  return kind?.[0] ?? 'default';
}
