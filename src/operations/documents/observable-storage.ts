import { BehaviorSubject, filter, Observable } from 'rxjs';

/** Holds a value that listeners hear of only once it has been initialised. */
export class ObservableStorage<Value> {
  Initialized = false;
  protected readonly storage: BehaviorSubject<Value>;

  constructor(public StorageRaw: Value) {
    this.storage = new BehaviorSubject(StorageRaw);
  }

  /** A listener that comes after `init` gets the present value at once. */
  get Storage(): Observable<Value> {
    return this.storage.pipe(filter(() => this.Initialized));
  }

  init(value: Value): void {
    this.Initialized = true;
    this.update(value);
  }

  update(value: Value): void {
    this.StorageRaw = value;
    this.storage.next(value);
  }

  error(error: unknown): void {
    this.storage.error(error);
  }
}
