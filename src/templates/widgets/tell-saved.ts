import { inject } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { whileHere } from '@bank/core/navigation/while-here';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { ResultModalComponent } from '@bank/ui-kit/result/result-modal';

const SAVED = 'Изменения в шаблоне сохранены';

export interface NextStep {
  name: string;
  /** What the sheet's button does, once the sheet has closed. */
  go: () => void;
  /** The client has closed the sheet, and stays. */
  leave: () => void;
}

/** How a template's screen tells that its changes are saved, and offers what comes next. Called in its constructor. */
export function savedTemplateNotice(): (next: NextStep) => void {
  const modals = inject(ModalService);
  const isHere = whileHere();
  return ({ name, go, leave }) => {
    // A form that has been left can be paid no more.
    const modal = isHere()
      ? openModal(modals, ResultModalComponent, undefined, AsResult)
      : undefined;
    if (!modal) {
      modals.showSuccess(SAVED);
      return;
    }
    let isGoing = false;
    const action = (): void => {
      if (isGoing) return;
      isGoing = true;
      modal.close();
      go();
    };
    modal.content.initialize(SAVED, { name, action }, [
      { title: 'На главную', action: OperationAction.toMain },
    ]);
    modal.end$.subscribe(() => {
      // "На главную" is on its way already.
      if (!isGoing && isHere()) leave();
    });
  };
}
