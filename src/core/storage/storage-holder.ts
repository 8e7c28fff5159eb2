import { BehaviorSubject, Observable } from 'rxjs';

/** A value that tells its listeners when it is replaced. */
export class StorageHolder<Value> {
  Initialized = false;
  protected storage: BehaviorSubject<Value>;

  constructor(public StorageRaw: Value) {
    this.storage = new BehaviorSubject(StorageRaw);
  }

  /** Gives the present value first. */
  get Storage(): Observable<Value> {
    return this.storage.asObservable();
  }

  init(value: Value): void {
    this.Initialized = true;
    this.update(value);
  }

  update(value: Value): void {
    this.StorageRaw = value;
    this.storage.next(value);
  }
}
