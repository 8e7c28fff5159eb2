import { Subject } from 'rxjs';

/** One step of a trail of pages. A route may resolve to it. */
export class BreadcrumbLink {
  private readonly _updated = new Subject<void>();
  /** Announces every change of the label, the address or the action. */
  readonly BreadcrumbUpdated = this._updated.asObservable();

  constructor(
    private _label?: string,
    private _url?: string,
    private _beforeGo?: () => void,
  ) {}

  get Label(): string | undefined {
    return this._label;
  }
  set Label(label: string | undefined) {
    this._label = label;
    this._updated.next();
  }

  get Url(): string | undefined {
    return this._url;
  }
  set Url(url: string | undefined) {
    this._url = url;
    this._updated.next();
  }

  /** Runs before the address is opened. */
  get beforeGo(): (() => void) | undefined {
    return this._beforeGo;
  }
  set beforeGo(action: (() => void) | undefined) {
    this._beforeGo = action;
    this._updated.next();
  }

  resolve(): this {
    return this;
  }
}
