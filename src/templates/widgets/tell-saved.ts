import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { modalEnd } from '@bank/operations/confirmation/modal-end';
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
  const [modals, router] = [inject(ModalService), inject(Router)];
  const isOnDisplay = onDisplay();
  return ({ name, go, leave }) => {
    // A form that has been left can be paid no more.
    const container = isOnDisplay() ? modals.showModal(ResultModalComponent) : null;
    if (!container) {
      modals.showSuccess(SAVED);
      return;
    }
    let isGoing = false;
    const action = (): void => {
      if (isGoing) return;
      isGoing = true;
      container.close();
      go();
    };
    container.InnerComponent?.instance.initialize(SAVED, { name, action }, [
      { title: 'На главную', action: OperationAction.toMain },
    ]);
    modalEnd(container).subscribe(() => {
      // "На главную" is on its way already.
      if (!isGoing && isOnDisplay() && !router.currentNavigation()) leave();
    });
    void container.open();
  };
}
