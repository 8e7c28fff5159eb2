import { BehaviorSubject, defer, filter, Observable } from 'rxjs';
import { StorageHolder } from '@bank/core/storage/storage-holder';

/** Holds a value that listeners hear of only once it has been initialised. */
export class ObservableStorage<Value> extends StorageHolder<Value> {
  private readonly _initial = this.StorageRaw;

  /** A listener that comes after `init` gets the present value at once. */
  override get Storage(): Observable<Value> {
    return defer(() => this.storage).pipe(filter(() => this.Initialized));
  }

  /** Fails the listeners, and those who come until the next `reset` or `init`. */
  error(error: unknown): void {
    this.storage.error(error);
  }

  override init(value: Value): void {
    if (this.storage.hasError) this.reset();
    super.init(value);
  }

  /** As new: without a value and without an error. Listeners stay, and hear of the next `init`. */
  reset(): void {
    this.Initialized = false;
    if (this.storage.hasError) this.storage = new BehaviorSubject(this._initial);
    this.update(this._initial);
  }
}
