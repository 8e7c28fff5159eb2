import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { orElse } from '@bank/core/reactive/or-else';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { orderGuard } from '@bank/operations/order-guard';
import { PageLeaving } from '@bank/operations/page-leaving';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { BankMember } from '@bank/transfers/model/banks';
import { TransferService } from '@bank/transfers/transfer.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { FastPaymentSystemService } from '../../fast-payment-system.service';
import { MeToMeService } from '../../me-to-me.service';
import { MeToMeConsentManagerService } from '../../me-to-me-consent-manager.service';
import { MeToMeSettings } from '../../model/me-to-me-settings';
import { FpsHeaderComponent } from '../../widgets/fps-header/fps-header';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';
import { FpsSubscribeErrorComponent } from '../../widgets/fps-subscribe-error/fps-subscribe-error';
import { BankChipsControl } from './bank-chips-control';

const OnlyDeletedText =
  'Банки, которые вы убрали, удалены. Остальное не изменилось: подтверждения не было';

/** Which banks may take the client's money on the client's own request there, and from which account. */
@Component({
  selector: 'me-to-me-page',
  imports: [
    BankChipsControl,
    EmptyStateComponent,
    FpsHeaderComponent,
    FpsLogoComponent,
    FpsSubscribeErrorComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    SelectProductControl,
    SettingsPageCss,
    UiButtonComponent,
  ],
  templateUrl: './me-to-me-page.html',
  styleUrl: './me-to-me-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class MeToMePageComponent {
  private readonly _meToMe = inject(MeToMeService);
  private readonly _aliases = inject(FastPaymentSystemService);
  private readonly _consent = inject(MeToMeConsentManagerService);
  private readonly _transfers = inject(TransferService);
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _guard = orderGuard();

  /** Null for a client whose phone is not connected. */
  protected readonly settings = new Load(() => this._read());
  protected readonly isBusy = this._guard.isBusy;
  /** The client wants a service that is still off. */
  protected readonly isCreating = signal(false);
  protected readonly deletedBanks = signal<readonly BankMember[]>([]);
  protected readonly meToMeBanks = computed(() => {
    const deleted = this.deletedBanks();
    return this.settings.value()?.allowed.filter((bank) => !deleted.includes(bank)) ?? [];
  });
  /** Nothing is left to save. */
  protected readonly changesApplied = computed(() => {
    const settings = this.settings.value();
    if (!settings) return true;
    const { form, defaultAccount } = settings;
    return !this.deletedBanks().length && !form.bank && form.account?.Id === defaultAccount?.Id;
  });

  constructor() {
    onBack(() => {
      if (this.changesApplied()) return true;
      // They are on their way to the bank: nobody leaves without them any more.
      if (this.isBusy()) return false;
      return askQuestion(this._modals, 'Выйти без сохранения?', {
        yes: 'Продолжить',
        no: 'Отмена',
        inSheet: true,
      });
    });
  }

  /** Banks may have been allowed, or the phone connected, elsewhere. What is not saved yet stays. */
  ionViewWillEnter(): void {
    if (this.changesApplied()) this._readAnew();
  }

  protected canSave({ form, isOn }: MeToMeSettings): boolean {
    return !!form.account && (!isOn || !this.changesApplied());
  }

  /** Sends nothing: "Сохранить" does. */
  protected create(settings: MeToMeSettings): void {
    this.isCreating.set(true);
    settings.presetAccount();
  }

  protected deleteBank(bank: BankMember): void {
    this.deletedBanks.update((banks) => [...banks, bank]);
  }

  /** One after another, so that nobody is allowed before the code, or in spite of a refusal. */
  protected saveChanges({ phone, form }: MeToMeSettings): void {
    const model = form.toModel();
    const added = model.Bank?.BIC;
    // One that is chosen again keeps its leave all along, also when the code is given up.
    const deleted = bicsOf(this.deletedBanks()).filter((bic) => bic !== added);
    const allowed = added ? [...bicsOf(this.meToMeBanks()), added] : [];
    const permit = (isAllowed: boolean, banks: string[]): Observable<unknown> =>
      banks.length ? this._meToMe.setAliasPermission(phone, isAllowed, banks) : of(true);
    const order = (): Observable<unknown> => {
      // The banks that the client has struck off need no code.
      const isCalledOff = this._leaving.watch(deleted.length ? OnlyDeletedText : undefined);
      return permit(false, deleted).pipe(
        switchMap(() => this._consent.useAccount(model.toDto(phone), isCalledOff)),
        switchMap(() => permit(true, allowed)),
      );
    };
    this._guard
      .send(order, {
        movesMoney: false,
        unknownAdvice: 'Проверьте список банков, прежде чем повторить.',
      })
      .subscribe({
        next: () => this._readAnew(),
        // A code that was given up has changed nothing but the banks struck off: what is chosen stays.
        complete: () => {
          if (this.deletedBanks().length) this._readAnew();
        },
        error: (error: unknown) => {
          this._modals.showError(error);
          this._readAnew();
        },
      });
  }

  private _readAnew(): void {
    this.deletedBanks.set([]);
    this.isCreating.set(false);
    this.settings.loadAnew();
  }

  private _read(): Observable<MeToMeSettings | null> {
    return this._meToMe.getAliasList().pipe(
      switchMap((alias) =>
        (alias ? this._aliases.getPhoneNumber().pipe(orElse('')) : of('')).pipe(
          map((phone) => ({ alias, phone: phone || alias?.Pid?.Id })),
        ),
      ),
      switchMap(({ alias, phone }) => {
        if (!alias || !phone) return of(null);
        return forkJoin([
          this._meToMe.getAliasInfo(phone),
          this._transfers.getServiceMemberList(),
          this._accounts.getAccountsWithoutCards(),
        ]).pipe(
          map(
            ([info, members, accounts]) =>
              new MeToMeSettings(phone, alias, info, members, accounts),
          ),
        );
      }),
    );
  }
}

const bicsOf = (banks: readonly BankMember[]): string[] =>
  banks.flatMap(({ Properties }) => Properties.BIC || []);
