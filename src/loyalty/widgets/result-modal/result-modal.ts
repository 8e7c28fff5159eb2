import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, map, merge, take, timer } from 'rxjs';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CashbackResultStatus } from '../../loyalty-calls';

/** The result waits no longer than this for its page to go, in ms. */
const LEAVE_TIME = 1000;
/** "Назад" comes up where the order was sent from: whoever taps there again must not miss the result. In ms. */
const UNREAD_TIME = 1000;

export interface CashbackResult {
  STATUS: CashbackResultStatus;
  TITLE: string;
  TEXT?: string;
  /** The title is an amount. */
  isSum?: boolean;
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
      <h2 class="cashback-result__title" [class.is-sum]="result()?.isSum">{{ result()?.TITLE }}</h2>
      @if (result()?.TEXT; as text) {
        <p>{{ text }}</p>
      }
    </div>
    <div class="cashback-result__footer" [attr.inert]="isUnread() || null">
      <tv-ui-button type="secondary" (onClick)="submit.next(undefined)">Назад</tv-ui-button>
    </div>
  `,
  styleUrl: './result-modal.scss',
  host: { class: 'cashback-result' },
  encapsulation: ViewEncapsulation.None,
})
export class CashbackResultModalComponent extends ModalComponentBase {
  protected readonly result = signal<CashbackResult | null>(null);
  protected readonly isUnread = toSignal(timer(UNREAD_TIME).pipe(map(() => false)), {
    initialValue: true,
  });

  override initialize(result: CashbackResult): void {
    this.result.set(result);
  }

  protected isError(): boolean {
    return this.result()?.STATUS !== CashbackResultStatus.SUCCESS;
  }
}

/**
 * Gives, in a page's constructor, a way to end it: the page steps back, and the result is shown over
 * the one beneath. A client who has gone elsewhere is told there, above whatever is open; the page,
 * which may live on beneath theirs, calls `renew` then, since its form is out of date.
 */
export function endWithResult(renew: () => void): (result: CashbackResult, parent: string) => void {
  const modals = inject(ModalService);
  const routing = inject(RoutingState);
  const pages = inject(NavController);
  const router = inject(Router);
  const isHere = whileHere();

  return (result, parent) => {
    if (!isHere()) {
      tell(modals, result);
      renew();
      return;
    }
    // Not earlier: the browser's Back would close the result while the page is on its way out.
    const hasLeft$ = router.events.pipe(filter((event) => event instanceof NavigationEnd));
    merge(hasLeft$, timer(LEAVE_TIME))
      .pipe(take(1))
      .subscribe(() => show(modals, result));
    if (routing.hasPageBehind) routing.toBack();
    else void pages.navigateBack(parent, { replaceUrl: true });
  };
}

function show(modals: ModalService, result: CashbackResult): void {
  const modal = openModal(modals, CashbackResultModalComponent, [result], AsResult);
  modal?.content.submit.subscribe(modal.close);
  let isRead = false;
  // A step back that was meant for the page must not hide what became of the order.
  modal?.onClose.subscribe(() => isRead || tell(modals, result));
  void modal?.opened.then(() => (isRead = true));
}

function tell(modals: ModalService, { STATUS, TITLE, TEXT = '' }: CashbackResult): void {
  if (STATUS !== CashbackResultStatus.SUCCESS) modals.showError(TEXT, false, TITLE);
  else modals.showSuccess([TITLE, TEXT].filter(Boolean).map(escapeMarkup).join('<br>'));
}
