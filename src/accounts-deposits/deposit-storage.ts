/*
 * Holds the session's deposit models for `DepositService`, together with the answer to the last
 * opening.
 */
import { ProductStorage } from '@bank/products/product-storage';
import { DepositModel } from './model/deposit-model';
import { DepositOperationModel } from './model/deposit-operation-model';
import { DepositCreated } from './model/deposit-records';

export class DepositStorage extends ProductStorage<DepositModel> {
  /** The answer to the session's last opening. */
  Created?: DepositCreated;

  override init(deposits?: DepositModel[], source?: object): void {
    // A missing list leaves the held models as they are; an empty one replaces them.
    if (!deposits) return;
    this.hold(deposits, source);
    this.update(deposits);
  }

  /**
   * The lookup goes by `Id` because the caller's model may differ from the held one.
   */
  initDepositOperations(deposit: DepositModel, operations: DepositOperationModel[]): void {
    this.find(deposit.Id)?.setOperation(operations);
    this.update(this.StorageRaw);
  }

  getStorage(): DepositModel[] {
    return this.storage.value;
  }

  find(id: string): DepositModel | undefined {
    return this.StorageRaw.find((deposit) => deposit.Id === id);
  }
}
