import { inject, Service } from '@angular/core';
import { defer, EMPTY, filter, finalize, forkJoin, from, map, Observable, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { FpsAliasRecord } from '@bank/auth/model/client-replies';
import { parseDate } from '@bank/core/dates/read-date';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { bankLogo, BankMember } from '@bank/transfers/model/banks';
import { TransferService } from '@bank/transfers/transfer.service';
import { MeToMeService } from './me-to-me.service';
import { ME_TO_ME_MODULE_OPTIONS } from './me-to-me-modals';
import { MeToMeInvoiceFormModel, MeToMeSettingFormModel } from './model/me-to-me-form-models';
import { MeToMeInvoiceOffer, MeToMeSettingModel } from './model/me-to-me-models';
import { MeToMeInvoiceRecord } from './model/me-to-me-records';

/** Finds the one request of another bank that the client is to answer next. */
@Service()
export class MeToMeInvoiceService {
  /** Answered in this session: a list that lags behind must not offer them again. */
  dismissedInvoiceIds: string[] = [];
  /** A check is under way; a second one finds nothing. */
  invoiceRequestPending = false;

  private readonly _meToMe = inject(MeToMeService);
  private readonly _accounts = inject(AccountService);
  private readonly _transfers = inject(TransferService);
  private readonly _modals = inject(ModalService);
  private readonly _options = inject(ME_TO_ME_MODULE_OPTIONS);
  private readonly _untilSessionEnds = untilSessionEnds();

  constructor() {
    onSessionEnd(() => this.clearDismissedInvoices());
  }

  /** Delivers at most one request. The alias is read unless it is given; null says that there is none. */
  checkMeToMeInvoices(alias?: FpsAliasRecord | null): Observable<MeToMeInvoiceOffer> {
    return defer(() => {
      if (this.invoiceRequestPending || alias === null) return EMPTY;
      this.invoiceRequestPending = true;
      const offer$ = alias
        ? this.checkMeToMeInvoicesWithAlias(alias)
        : this.checkMeToMeInvoicesWithoutAlias();
      return offer$.pipe(finalize(() => (this.invoiceRequestPending = false)));
    });
  }

  checkMeToMeInvoicesWithoutAlias(): Observable<MeToMeInvoiceOffer> {
    return this._meToMe
      .getAliasList()
      .pipe(switchMap((alias) => (alias ? this.checkMeToMeInvoicesWithAlias(alias) : EMPTY)));
  }

  checkMeToMeInvoicesWithAlias(alias: FpsAliasRecord): Observable<MeToMeInvoiceOffer> {
    const Phone = alias.Pid?.Id;
    if (!Phone) return EMPTY;
    return this._meToMe.getAliasInfo(Phone).pipe(
      map((info) => info?.Properties?.DefaultAccount || info?.Properties?.AccountNumber),
      filter((account) => !!account),
      switchMap((account) => this._meToMe.getMe2MeInvoiceList(String(account))),
      map((invoices) => this.getAvailableInvoice(invoices)),
      filter((invoice) => !!invoice),
      switchMap((Invoice) =>
        forkJoin([
          this._accounts.getAccountsWithoutCards(),
          // It only names the bank, which is known by its BIC, too.
          this._transfers.getServiceMemberList().pipe(orElse([])),
        ]).pipe(
          map(([AccountList, members]) => ({
            ...named(Invoice, members),
            AccountList,
            Phone,
            DefaultAccount: AccountList.find(({ Id }) => Id === Invoice.Properties.AccountNumber),
            ShowAccept: !!alias.Properties?.Me2Me,
          })),
        ),
      ),
    );
  }

  /** The newest that is still good and not answered yet; of two from the same moment, the first listed. */
  getAvailableInvoice(invoices: readonly MeToMeInvoiceRecord[]): MeToMeInvoiceRecord | undefined {
    const created = ({ Properties }: MeToMeInvoiceRecord) =>
      Number(parseDate(Properties.CreateDate) ?? 0);
    return invoices
      .filter(({ Pid, Properties }) => {
        const isGood = Number(parseDate(Properties.ExpirationDate) ?? 0) > Date.now();
        return isGood && !this.dismissedInvoiceIds.includes(Pid.Id);
      })
      .reduce<MeToMeInvoiceRecord | undefined>(
        (newest, one) => (newest && created(newest) >= created(one) ? newest : one),
        undefined,
      );
  }

  clearDismissedInvoices(): void {
    this.dismissedInvoiceIds = [];
  }

  /** After an approval: offers to let that bank take money without asking each time. */
  openInvoiceSetting(invoiceForm: MeToMeInvoiceFormModel, done: string): void {
    const { AccountList, Bank } = invoiceForm.model.offer;
    const setting = Bank && { AccountList, Bank, DefaultAccount: invoiceForm.account };
    // Without its record there is nobody to allow.
    if (!setting) this._modals.showSuccess(escapeMarkup(done));
    else this.openPermission(new MeToMeSettingModel(setting));
  }

  openPermission(model: MeToMeSettingModel): void {
    from(this._options.Component())
      .pipe(this._untilSessionEnds())
      .subscribe({
        next: (type) => {
          openModal(this._modals, type, [new MeToMeSettingFormModel(model)]);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}

function named(
  Invoice: MeToMeInvoiceRecord,
  members: readonly BankMember[],
): Pick<MeToMeInvoiceOffer, 'Invoice' | 'Bank'> {
  const { Properties } = Invoice;
  const found = members.find((member) => member.Properties.BIC === Properties.BIC);
  if (!found) return { Invoice };
  const ImageSrc = bankLogo(found.Pid.Id);
  return {
    Invoice: { ...Invoice, Properties: { ...Properties, BankTitle: found.Properties.Title } },
    Bank: { ...found, Properties: { ...found.Properties, ImageSrc } },
  };
}
