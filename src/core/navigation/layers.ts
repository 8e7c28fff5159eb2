import { computed, Service, signal } from '@angular/core';

/** The heights at which layers lie over the page; a higher one covers the lower ones. */
export enum LayerHeight {
  /** Sheets in a page's own markup. */
  Page,
  Modal,
  ControlModal,
  Hint,
  Dialog,
}

/** Something that lies over the page while it is open. */
export interface Layer {
  readonly height: LayerHeight;
  /** Closes, as the client's step back asks; false when it does not close that way. */
  goBack(): boolean;
}

/** What lies over the page at the moment. Each step back closes the topmost layer only. */
@Service()
export class Layers {
  private readonly _open = signal<readonly Layer[]>([]);

  /** Of equal height, the one opened last is on top. */
  readonly top = computed(() =>
    this._open().reduce<Layer | null>(
      (top, layer) => (top && top.height > layer.height ? top : layer),
      null,
    ),
  );

  add(layer: Layer): void {
    this._open.update((open) => [...open.filter((other) => other !== layer), layer]);
  }

  remove(layer: Layer): void {
    if (this._open().includes(layer)) {
      this._open.update((open) => open.filter((other) => other !== layer));
    }
  }

  /** Also beneath another one, such as the question about a lost connection. */
  isOpen(layer: Layer | null): boolean {
    return this._open().some((one) => one === layer);
  }

  /** Whether a layer has closed. */
  goBack(): boolean {
    return this.top()?.goBack() ?? false;
  }
}
