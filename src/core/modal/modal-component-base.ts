import { Subject } from 'rxjs';

/**
 * The base of every component shown in a modal. The opener calls `initialize` right after creating
 * it and listens to `submit` and `cancel`. At `cancel` the modal service closes the container, which
 * `onClose` does not tell; after `submit` closing is up to the opener.
 */
export abstract class ModalComponentBase<Result = unknown> {
  readonly cancel = new Subject<unknown>();
  readonly submit = new Subject<Result>();

  // Every modal has arguments of its own.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  initialize(..._args: any[]): void {
    throw new Error('Not implemented');
  }
}

/** A modal whose result does not matter to whoever handles it. */
// A subject accepts and delivers its type, so only `any` covers every result.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyModal = ModalComponentBase<any>;
