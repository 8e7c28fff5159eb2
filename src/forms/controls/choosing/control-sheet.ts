import { DestroyRef, inject, Injector, signal, Type, untracked } from '@angular/core';
import { ModalHeight, ModalService } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';

export interface SheetOptions {
  height?: ModalHeight;
  /** In the container of ordinary modals, below that of the controls' lists. */
  isMain?: boolean;
  /** The client has closed it without an answer. */
  onDismiss?: () => void;
}

/** The modal of one field, made in the field's injection context; it leaves with the field. */
export class ControlSheet {
  private readonly _injector = inject(Injector);
  private readonly _owner = inject(DestroyRef);
  private readonly _opened = signal<{ close(): void } | null>(null);

  constructor() {
    this._owner.onDestroy(() => this.close());
  }

  isOpen(): boolean {
    return !!this._opened();
  }

  /** Shows a component, which the caller then initialises. A second tap opens nothing. */
  open<T extends AnyModal>(type: Type<T>, options: SheetOptions = {}): T | undefined {
    if (this.isOpen() || this._owner.destroyed) return undefined;
    // Asked here, so that a form that is only drawn does without modals.
    const modals = this._injector.get(ModalService);
    const sheet = openModal(modals, type, undefined, {
      heightModal: options.height ?? 'auto',
      isOfField: !options.isMain,
    });
    if (!sheet) return undefined;
    const { content: instance } = sheet;

    const opened = { close: sheet.close };
    const forget = (): void => this._opened.update((now) => (now === opened ? null : now));
    this._opened.set(opened);
    const dismiss = (): void => {
      forget();
      if (!this._owner.destroyed) options.onDismiss?.();
    };
    // Another field's sheet may take the place without a word.
    sheet.end$.subscribe(() => {
      if (untracked(this._opened) === opened) dismiss();
    });
    instance.cancel.subscribe(forget);
    return instance;
  }

  close(): void {
    this._opened()?.close();
    this._opened.set(null);
  }
}
