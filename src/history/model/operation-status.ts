/** How an operation of the platform stands. */
export enum OperationStatus {
  approved = 'approved',
  declined = 'declined',
  reversed = 'reversed',
  processing = 'processing',
}

export const OperationStatusTitle: Readonly<Partial<Record<string, string>>> = {
  [OperationStatus.approved]: 'Выполнено',
  [OperationStatus.declined]: 'Отклонено',
  [OperationStatus.reversed]: 'Реверсирован',
  [OperationStatus.processing]: 'В процессе выполнения',
};

/** How an operation stands in the bank's own statement. */
export enum StatementStatus {
  processed = 'Processed',
  inProcess = 'InProcess',
}
