import { Component, computed, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, Observable, Subscription, switchMap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { busy } from '@bank/core/reactive/busy';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { readEdit, selectWhole } from '@bank/ui-kit/masks/typed-text';
import { LastTransfersService } from '../../last-transfers.service';
import { TransferFormState } from '../../model/handed-state';
import { ForeignPhoneText } from '../../model/recipient-phone';
import {
  EMPTY_TARGET,
  isCompleteTarget,
  isMistypedCard,
  readTarget,
} from '../../model/target-input';
import { TransferService } from '../../transfer.service';
import { TransferChoiceManagerService } from '../../transfer-choice-manager.service';
import { TargetContactsComponent } from './target-contacts';

/** By a card's first digit. */
const networks: Partial<Record<string, { name: string; picture?: string }>> = {
  2: { name: 'mir', picture: 'mir' },
  3: { name: 'american-express' },
  4: { name: 'visa', picture: 'visa' },
  5: { name: 'mastercard', picture: 'mastercard' },
  6: { name: 'union-pay', picture: 'unionpay' },
};

/** Whom to send money to: a typed phone or card, a contact, or a recent recipient. */
@Component({
  selector: 'transfer-select-target',
  imports: [
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    SvgComponent,
    TargetContactsComponent,
    UiButtonComponent,
  ],
  templateUrl: './select-target.html',
  styleUrl: '../transfer-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TransferSelectTargetComponent {
  private readonly _transfers = inject(TransferService);
  private readonly _choice = inject(TransferChoiceManagerService);
  private readonly _recent = inject(LastTransfersService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _isPhone = inject(PlatformMobileService).isMobile();
  private readonly _isOnDisplay = onDisplay();
  private _step?: Subscription;

  protected readonly target = signal(EMPTY_TARGET);
  protected readonly loading = busy();
  protected readonly isButtonEnabled = computed(() => isCompleteTarget(this.target()));

  protected readonly paymentSystemIcon = computed(() => {
    const { inputType, query } = this.target();
    return inputType === 'card' ? networks[query[0]] : undefined;
  });

  /** In the application a name can be typed too: it finds a contact. */
  protected readonly keyboard = computed(
    () =>
      ({ card: 'numeric', phone: 'tel', main: this._isPhone ? 'text' : 'tel' })[
        this.target().inputType
      ],
  );

  protected readonly error = computed(() => {
    if (this.target().isForeign) return ForeignPhoneText;
    return isMistypedCard(this.target()) ? 'Проверьте правильность введенных данных' : '';
  });

  constructor() {
    this._recent.lastTransferContactSelected$
      .pipe(
        filter(() => this._isOnDisplay()),
        takeUntilDestroyed(),
      )
      .subscribe((contact) => this._goOn(this._choice.openRecipient(contact, this._query)));
    inject(DestroyRef).onDestroy(() => this._step?.unsubscribe());
  }

  ionViewWillEnter(): void {
    this.target.set(EMPTY_TARGET);
    this._recent.retry();
  }

  /** A look-up that is answered later opens nothing. */
  ionViewWillLeave(): void {
    this._step?.unsubscribe();
  }

  onChange(field: HTMLInputElement, event: Event): void {
    const before = this.target();
    // Who types a name puts its blanks there herself.
    const edit = readEdit(event, before.inputType === 'main' ? '' : before.shown);
    const behindCaret = edit.text.slice(edit.caret).replace(/\D/g, '');
    const target = readTarget(edit.text, before);
    // What is being looked up no longer stands here.
    if (target.query !== before.query) this._step?.unsubscribe();
    this.target.set(target);
    if (field.value === target.shown) return;
    field.value = target.shown;
    // The caret keeps the digits that stood behind it.
    const caret = target.shown.search(new RegExp(`(\\D*\\d){${behindCaret.length}}$`));
    if (caret >= 0) field.setSelectionRange(caret, caret);
  }

  selectNumber(event: Event): void {
    if (this.target().inputType !== 'main') selectWhole(event);
  }

  continue(): void {
    if (!this.isButtonEnabled()) return;
    const { inputType, query } = this.target();
    if (inputType === 'phone') this.selectContact(`+7${query}`);
    else this._continueWithCard(query);
  }

  /** The number goes as it is written, so that a foreign one is known as such. */
  selectContact(phone: string): void {
    this._goOn(this._transfers.selectLastTransfer(phone, this._query));
  }

  private _continueWithCard(cardNumber: string): void {
    const open = (state: TransferFormState) =>
      this._router.navigate(['/cabinet/transfer/external/to-card'], {
        queryParams: this._query,
        state,
      });
    this._goOn(
      this._transfers
        .canTransferSberHub()
        .pipe(switchMap((sberHubEnabled) => open({ cardNumber, sberHubEnabled }))),
    );
  }

  private get _query() {
    return this._router.routerState.snapshot.root.queryParams;
  }

  private _goOn(step: Observable<unknown>): void {
    if (this.loading()) return;
    this._step = step
      .pipe(this.loading.during())
      .subscribe({ error: (error: unknown) => this._modals.showError(error) });
  }
}
