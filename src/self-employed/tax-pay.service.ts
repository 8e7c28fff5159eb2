import { Service } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import {
  SelfEmployedPaymentDocumentModel,
  SelfEmployedPaymentDocumentType,
} from './model/payment-document-model';
import { SelfEmployedAccrualsAndDebtsRecord } from './model/records';

const { TAX, DEBT, PENALTY } = SelfEmployedPaymentDocumentType;

/** The document that a list hands to the payment page, and what has been paid in this session. */
@Service()
export class SelfEmployedTaxPayService {
  document: SelfEmployedPaymentDocumentModel | null = null;
  /** Transactions of the bank, by kind and source of the documents that they pay. */
  private readonly _paid = new Map<string, string>();

  constructor() {
    onSessionEnd(() => {
      this.document = null;
      this._paid.clear();
    });
  }

  /** Remembers a payment that the bank has approved, whether or not the tax service ever hears of it. */
  markPaid({ type, sourceId }: SelfEmployedPaymentDocumentModel, transactionId: string): void {
    this._paid.set(keyOf(type, sourceId), transactionId);
  }

  /** The charges and debts of the tax service, with this session's payments laid over them. */
  withPayments(
    record: SelfEmployedAccrualsAndDebtsRecord | null,
  ): SelfEmployedAccrualsAndDebtsRecord | null {
    if (!record) return null;
    const paid = <Entry extends { id: string; statementId?: string }>(
      entry: Entry,
      ...types: SelfEmployedPaymentDocumentType[]
    ): Entry => ({ ...entry, statementId: entry.statementId || this._payment(entry.id, types) });
    return {
      ...record,
      taxChargeList: record.taxChargeList.map((charge) => paid(charge, TAX)),
      krsbList: record.krsbList.map((debt) => paid(debt, DEBT, PENALTY)),
    };
  }

  /** The transaction that pays a document: as the tax service knows it, or as this session does. */
  paymentOf(
    { type, sourceId }: SelfEmployedPaymentDocumentModel,
    accruals: SelfEmployedAccrualsAndDebtsRecord | null,
  ): string | undefined {
    const entries = (type === TAX ? accruals?.taxChargeList : accruals?.krsbList) ?? [];
    const entry = entries.find(({ id }) => id === sourceId);
    return entry?.statementId || this._payment(sourceId, [type]);
  }

  private _payment(
    sourceId: string,
    types: readonly SelfEmployedPaymentDocumentType[],
  ): string | undefined {
    return types.map((type) => this._paid.get(keyOf(type, sourceId))).find(Boolean);
  }
}

function keyOf(type: SelfEmployedPaymentDocumentType, sourceId: string): string {
  return `${type} ${sourceId}`;
}
