import { Component, inject, Signal, signal, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CashbackResultStatus } from '../../loyalty-calls';

export interface CashbackResult {
  STATUS: CashbackResultStatus;
  TITLE: string;
  TEXT?: string;
}

/** What the bank's no reads like, whatever its reason. */
export const refusedResult: CashbackResult = {
  STATUS: CashbackResultStatus.ERROR,
  TITLE: 'Сервис временно недоступен',
  TEXT: 'Попробуйте выполнить операцию позже',
};

/** How a category choice or a conversion of bonuses has ended. */
@Component({
  selector: 'cashback-result-modal',
  imports: [SvgComponent, UiButtonComponent],
  template: `
    <div class="cashback-result__content" role="status">
      <tv-svg
        class="cashback-result__icon"
        [class.is-error]="isError()"
        [iconPath]="isError() ? 'sprite.svg#status-error-round' : 'sprite.svg#status-success-round'"
      />
      <h2 class="cashback-result__title">{{ result()?.TITLE }}</h2>
      @if (result()?.TEXT; as text) {
        <p>{{ text }}</p>
      }
    </div>
    <div class="cashback-result__footer">
      <tv-ui-button type="secondary" (onClick)="submit.next(undefined)">Назад</tv-ui-button>
    </div>
  `,
  styleUrl: './result-modal.scss',
  host: { class: 'cashback-result' },
  encapsulation: ViewEncapsulation.None,
})
export class CashbackResultModalComponent extends ModalComponentBase {
  protected readonly result = signal<CashbackResult | null>(null);

  override initialize(result: CashbackResult): void {
    this.result.set(result);
  }

  protected isError(): boolean {
    return this.result()?.STATUS !== CashbackResultStatus.SUCCESS;
  }
}

/**
 * Gives, in a page's constructor, a way to end it: the result is shown wherever the client is by
 * then, and the page steps back beneath it if it is still the one on the screen.
 */
export function endWithResult(
  isShown: Signal<boolean>,
): (result: CashbackResult, parent: string) => void {
  const modals = inject(ModalService);
  const routing = inject(RoutingState);
  const pages = inject(NavController);
  return (result, parent) => {
    const container = modals.showModal(CashbackResultModalComponent);
    const modal = container?.InnerComponent?.instance;
    modal?.initialize(result);
    modal?.submit.subscribe(() => container?.close());
    void container?.open().then(() => {
      if (!isShown()) return;
      const hasPageBeneath =
        routing.getHistory().length > 1 && isInCabinet(routing.getPreviousUrl());
      if (hasPageBeneath) routing.toBack();
      else void pages.navigateBack(parent, { replaceUrl: true });
    });
  };
}
