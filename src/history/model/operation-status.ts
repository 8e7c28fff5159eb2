/** How an operation of the platform stands. */
export enum OperationStatus {
  approved = 'approved',
  declined = 'declined',
  reversed = 'reversed',
  processing = 'processing',
}

const failures: readonly string[] = [OperationStatus.declined, OperationStatus.reversed];

/** Whether an operation has moved no money in the end. */
export const hasFailed = (status = ''): boolean => failures.includes(status.toLowerCase());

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

/** The bank's word for a status that has no mark of its own, such as a declined operation's. */
export function unusualStatus(record: {
  Status?: string;
  StatusName?: string;
}): string | undefined {
  const { Status, StatusName } = record;
  if (!Status || Object.values<string>(StatementStatus).includes(Status)) return undefined;
  return StatusName || OperationStatusTitle[Status.toLowerCase()];
}
