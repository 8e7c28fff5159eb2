import { filter, Observable } from 'rxjs';
import { StorageHolder } from '@bank/core/storage/storage-holder';

/** Holds a value that listeners hear of only once it has been initialised. */
export class ObservableStorage<Value> extends StorageHolder<Value> {
  /** A listener that comes after `init` gets the present value at once. */
  override get Storage(): Observable<Value> {
    return this.storage.pipe(filter(() => this.Initialized));
  }

  error(error: unknown): void {
    this.storage.error(error);
  }
}
