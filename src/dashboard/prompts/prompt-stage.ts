import { computed, inject, Service, Type } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { EMPTY, filter, Observable, switchMap, take, timer } from 'rxjs';
import { ModalOpenOptions, ModalService } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';
import { Layers } from '@bank/core/navigation/layers';
import { AccountOpeningService } from '../account-opening.service';

/** Longer than a layer takes to fade, and than the gap between two dialogs of one flow. */
const CALM_FOR = 500;

const MAIN_PAGE = /^\/cabinet\/main(page)?([;?#]|$)/;

/** A prompt that has been opened. */
export interface Prompt<Modal> {
  readonly modal: Modal;
  /** The client has closed it through its frame. */
  readonly onClose: Observable<void>;
  /** Tells once that it is gone, whichever way. */
  readonly end$: Observable<void>;
  /** Closes nothing that has taken its place. */
  close(): void;
}

/** When and how something that the client has not asked for may come over the main page, or another one. */
@Service()
export class PromptStage {
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _layers = inject(Layers);
  private readonly _accountOpening = inject(AccountOpeningService);

  /** The address of the page on display; empty while something lies over it or is about to. */
  private readonly _free = computed(() =>
    this._router.currentNavigation() || this._layers.top() || this._accountOpening.isOpening()
      ? ''
      : String(this._router.lastSuccessfulNavigation()?.finalUrl),
  );
  private readonly _free$ = toObservable(this._free);

  /** Tells once that the page is on display, and that nothing has lain over it for a moment. */
  whenFree(page = MAIN_PAGE): Observable<unknown> {
    return this._free$.pipe(
      switchMap((address) => (page.test(address) ? timer(CALM_FOR) : EMPTY)),
      filter(() => page.test(this._free())),
      take(1),
    );
  }

  /** Opens a prompt at once; the caller initialises it. */
  open<Modal extends AnyModal>(
    type: Type<Modal>,
    options: ModalOpenOptions,
    className?: string,
  ): Prompt<Modal> {
    const prompt = openModal(this._modals, type, undefined, { ...options, className });
    if (!prompt) throw new Error('There is no place for modals');
    return { ...prompt, modal: prompt.content };
  }
}
