import { effect, inject, signal, untracked } from '@angular/core';
import { ModalService } from '../modal/modal.service';
import { whileHere } from './while-here';

/**
 * Made in the constructor of a page or of a part of it. The function lets the page go on after its
 * order, when the client sees it: one who has gone elsewhere meanwhile is told there, and the page
 * goes on once they are back, unless that part has ended.
 */
export function goingOn(): (goOn: () => void, told?: string) => void {
  const modals = inject(ModalService);
  const isHere = whileHere();
  const waiting = signal<(() => void) | undefined>(undefined);
  effect(() => {
    const goOn = waiting();
    if (!goOn || !isHere()) return;
    waiting.set(undefined);
    untracked(goOn);
  });
  return (goOn, told) => {
    if (isHere()) return goOn();
    if (told) modals.showSuccess(told);
    waiting.set(goOn);
  };
}
