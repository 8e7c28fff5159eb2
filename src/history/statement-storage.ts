import { BehaviorSubject } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { StatementOperationModel } from './model/statement-operation-model';
import { VendorRecord } from './model/vendor-records';

/** What the statement service keeps for one session. */
export class StatementStorage {
  /** The default statements, by account. */
  readonly Statement = new Map<string, StatementOperationModel[]>();
  /** By vendor account. */
  readonly Vendors = new Map<string, VendorRecord>();
  readonly Inited = new BehaviorSubject(false);
  /** The period of the last request for several accounts. */
  DateRange?: DateRange;

  addStatements(accountId: string, operations: StatementOperationModel[]): void {
    this.Statement.set(accountId, operations);
  }

  getStatements(accountId: string): StatementOperationModel[] | undefined {
    return this.Statement.get(accountId);
  }

  getStatement(accountId: string, id: string): StatementOperationModel | undefined {
    return this.getStatements(accountId)?.find(({ Id }) => Id === id);
  }

  getVendor(vendorAccount: string): VendorRecord | undefined {
    return this.Vendors.get(String(vendorAccount));
  }

  setVendor(vendor: VendorRecord): void {
    if (vendor.Acct) this.Vendors.set(String(vendor.Acct), vendor);
  }
}
