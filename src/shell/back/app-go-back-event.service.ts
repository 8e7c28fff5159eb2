import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { BackHooks } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { AppLife } from '@bank/device/app-life';
import { backStep } from './back-step';
import { LeaveQuestion } from './leave-question';

/** The page's own step back, once nothing lies over it any more. */
@Service()
export class AppGoBackEventService extends GoBackEventService {
  private readonly _modals = inject(ModalService);
  private readonly _hooks = inject(BackHooks);
  private readonly _history = inject(RoutingState);
  private readonly _navigation = inject(NavController);
  private readonly _app = inject(AppLife);
  private readonly _question = inject(LeaveQuestion);

  protected toBack(): void {
    // Only the dialog of a lost connection stays open on a step back.
    if (this._modals.IsOpenModal) {
      this._app.exit();
      return;
    }
    this._hooks.ask(() => this.leave());
  }

  override leave(): void {
    const current = this._history.getHistory().at(-1) ?? '';
    const step = backStep(current, this._history.getPreviousUrl());
    switch (step.kind) {
      case 'ask':
        this._question.ask('Вы уверены, что хотите выйти?');
        break;
      case 'exit':
        this._app.exit();
        break;
      case 'previous':
        this._history.toBack(true, null, step.queryParams);
        break;
      case 'open': {
        const { url, queryParams, fragment } = step;
        // Pages of a payment don't cut the history when they are visited again.
        if (url !== current && url === this._history.getPreviousUrl()) {
          this._history.popHistory();
        }
        void this._navigation.navigateBack(url, { queryParams, fragment, replaceUrl: true });
      }
    }
  }
}
