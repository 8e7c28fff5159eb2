import {
  Component,
  computed,
  inject,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { onEntry } from '@bank/core/navigation/on-entry';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TransferFormState } from '../../model/handed-state';
import { TransferTitleModel } from '../../model/transfer-title-model';
import { TransferCorrectionService } from '../../transfer-correction.service';
import { TransferNavigationService } from '../../transfer-navigation.service';
import { showTransferResult } from '../../widgets/transfer-result/transfer-result';
import { TransferCreateComponent } from './transfer-create';

const PAYMENTS = '/cabinet/payment';

/** The page of every transfer's form: its title, its tabs, and the way out after the result. */
@Component({
  selector: 'transfer-page',
  imports: [IonContent, NewHeaderComponent, NewTabsComponent, TransferCreateComponent],
  template: `
    <new-header [label]="label()" [isNewLineLabel]="label().length > 23" />
    <ion-content>
      <div class="transfer-body">
        @if (transferDirection() === 'internal') {
          <new-tabs
            class="transfer-page__tabs"
            [model]="tabModel()"
            [attr.inert]="form()?.loading() || null"
            (onChangeTab)="changeTab($event)"
          />
        }
        <!-- Every entry gets a form of its own. -->
        @for (entry of entries(); track entry) {
          <transfer-create
            [handed]="entry"
            (success)="transferSuccess($event)"
            (outcomeUnknown)="leave()"
          />
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../transfer-pages.scss',
  styles: '.transfer-page__tabs { display: block; margin-bottom: var(--gap-4); }',
  encapsulation: ViewEncapsulation.None,
  providers: [TransferNavigationService],
})
export class TransferPageComponent {
  private readonly _route = inject(TransferNavigationService);
  private readonly _history = inject(RoutingState);
  private readonly _navigation = inject(NavController);
  private readonly _modals = inject(ModalService);
  private readonly _correction = inject(TransferCorrectionService);
  private readonly _isHere = whileHere();

  protected readonly form = viewChild(TransferCreateComponent);
  protected readonly entries = signal<TransferFormState[]>([]);
  protected readonly transferDirection = signal<string | undefined>(undefined);
  /** As the address says, until the form knows whether the card is the client's. */
  private readonly _isRefill = computed(
    () =>
      this.form()?.Model?.IsCreditCardRefill ??
      (this.entries().length > 0 && !!this._route.QueryParams.pan),
  );
  protected readonly label = computed(() =>
    titleOf(this.transferDirection(), this._route.TransferType),
  );

  protected readonly tabModel = computed(() => {
    const isByAccount = this._route.TransferType === 'to-account';
    const isLocked = this._isRefill();
    return untracked(
      () =>
        new TabListModel([
          { action: 'to-card', title: 'По номеру карты', isActive: !isByAccount },
          { action: 'to-account', title: 'По номеру счёта', isActive: isByAccount, isLocked },
        ]),
    );
  });

  constructor() {
    onEntry<TransferFormState>((state, route) => {
      this._route.setRouteParams(route);
      this.transferDirection.set(route.snapshot.params['transferDirection']);
      this.entries.set([{ ...state }]);
    });
    onBack(() => {
      const form = this.form()?.Model;
      if (form?.Loading) return false;
      this._correction.leave(form);
      return true;
    });
  }

  /** The other tab takes this one's place: a step back leaves both. */
  changeTab(action: string): void {
    if (action === this._route.TransferType) return;
    this._correction.leave(this.form()?.Model);
    this._history.replaceBy(`/cabinet/transfer/internal/${action}`, {
      queryParams: this._route.QueryParams,
      state: { isCorrection: true },
      animated: false,
    });
  }

  async transferSuccess(operation: TransferTitleModel): Promise<void> {
    await showTransferResult(this._modals, operation);
    this.leave();
  }

  /**
   * Back to where the flow began; its pages go. A client who has gone elsewhere meanwhile stays
   * there, and finds a fresh form here later.
   */
  protected leave(): void {
    if (!this._isHere()) {
      // A phone that was handed over could not be changed there.
      this.entries.update(([handed]) => [{ ...handed, phone: undefined, isSent: true }]);
      return;
    }
    const visited = this._history.getHistory();
    if (!visited.at(-1)?.startsWith('/cabinet/transfer/')) return;
    const isRepeat = this._route.TransactionId || this.entries()[0].amount !== undefined;
    const opener = isRepeat && visited.findLast((url) => /^\/cabinet\/(?!transfer\b)/.test(url));
    if (opener) {
      void this._navigation.navigateBack(opener, { replaceUrl: true });
    } else {
      const parent = this._history.getPureParentUrl([PAYMENTS, '/cabinet/main']);
      const start = parent ?? PAYMENTS;
      // Opened by its address, the transfer has neither behind it.
      if (!parent) this._history.closeFlow('/cabinet/transfer/', start);
      const { srcId } = this._route.QueryParams;
      // From the main page it would go along with whatever is begun there next.
      const queryParams = srcId && start === PAYMENTS ? { srcId } : {};
      void this._navigation.navigateBack(start, { replaceUrl: true, queryParams });
    }
  }
}

/** By the first piece of the address; a new one needs its title here. Only a repeat has none. */
function titleOf(direction: string | undefined, slug: string | undefined): string {
  switch (direction) {
    case 'internal':
      return 'Перевод клиенту Банка "ЛЮВ" (АО)';
    case 'external':
      return slug === 'to-card' ? 'Перевод по номеру карты' : 'Перевод клиенту другого банка';
    case 'create':
      return 'Перевод между своими счетами';
    case 'phone':
      return slug === 'me2me' ? 'Пополнить со счета в другом банке' : 'Перевод по номеру телефона';
    case 'visa':
      return 'Перевод через Visa';
    case 'last-transfer':
      return 'Перевод клиенту банка ЛЮВ по номеру счета';
    default:
      return 'Повтор перевода';
  }
}
