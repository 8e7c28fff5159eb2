import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { forkJoin, map, Observable, of, switchMap, take, tap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AdLinkService } from '@bank/communication/links/ad-link.service';
import { leadsIntoCabinet, LOYALTY } from '@bank/communication/links/cabinet-path';
import { readAdPath } from '@bank/core/links/ad-path';
import { BANK_SCHEME, checkLink } from '@bank/core/links/check-link';
import { ModalService } from '@bank/core/modal/modal.service';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { Layers } from '@bank/core/navigation/layers';
import { orElse } from '@bank/core/reactive/or-else';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { writePlainKey } from '@bank/core/storage/plain-keys';
import { PromptStage } from '@bank/dashboard/prompts/prompt-stage';
import { DeepLink } from '@bank/device/deep-links';
import { kindOfCode } from '@bank/payments/engine/payment-code';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { isOwnBank } from '@bank/transfers/model/banks';
import { TransferService } from '@bank/transfers/transfer.service';
import { MeToMeService } from './me-to-me.service';
import { MeToMeInvoiceService } from './me-to-me-invoice.service';
import { MeToMeSettingModel } from './model/me-to-me-models';

const CABINET = /^\/cabinet/;

const UnknownBankText =
  'Банк, который просит разрешение на переводы, не найден среди участников Системы быстрых платежей';
const NoAccountText = 'У Вас нет счета, с которого другой банк мог бы запрашивать переводы';

/** Where the links from outside the application lead. Nothing is paid, bound or allowed here: the client does that there. */
@Service()
export class OutsideLinksManagerService {
  private readonly _links = inject(DeeplinkService);
  private readonly _stage = inject(PromptStage);
  private readonly _layers = inject(Layers);
  private readonly _codes = inject(QrScannerService);
  private readonly _adLinks = inject(AdLinkService);
  private readonly _accounts = inject(AccountService);
  private readonly _transfers = inject(TransferService);
  private readonly _meToMe = inject(MeToMeService);
  private readonly _invoices = inject(MeToMeInvoiceService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _untilSessionEnds = untilSessionEnds();

  /** Acts on the waiting link as soon as nothing lies over the page, such as the code of a payment. */
  follow(link: DeepLink): Observable<unknown> {
    return this._stage.whenFree(CABINET).pipe(tap(() => this.matchDeepLinks(link)));
  }

  /** The first rule that fits counts; the link does not wait any longer. */
  matchDeepLinks({ $link }: DeepLink): void {
    const { url, scheme, pathname, queryString } = $link;
    this._links.deepLink = null;
    const kind = kindOfCode(url);
    if (queryString.includes('adPath')) {
      const path = readAdPath(queryString);
      if (path) this.handleAdLink(path);
    } else if (url.includes('tokenIntent')) {
      const tokenIntentId = url.split(/[?#]/)[0].split('/').at(-1);
      void this._router.navigate(['/cabinet/main/settings/fps-connection'], {
        queryParams: { tokenIntentId },
      });
    } else if (kind === 'payment-link' || kind === 'subscription-link' || isQrLink(url)) {
      this.handleQrLink(checkLink(url)?.webAddress ?? url);
    } else if (scheme.toLowerCase() !== BANK_SCHEME) {
      if (queryString || !['', '/'].includes(pathname)) this._codes.openPayment(url);
    } else {
      this._offerPermission(url.slice(url.lastIndexOf('bank') + 'bank'.length).replace(/\/$/, ''));
    }
  }

  /** A shop's link, which the bank reads. */
  handleQrLink(link: string): void {
    this._codes.loadingFinished
      .pipe(take(1), this._links.isFollowed.during(), this._untilSessionEnds())
      .subscribe();
    this._codes.openShopLink(link);
  }

  /** The way of an advertisement: the loyalty programme or a page of the cabinet, and nothing else. */
  handleAdLink(path: string): void {
    writePlainKey('adPath', null);
    if (path !== LOYALTY && !leadsIntoCabinet(path)) return;
    this._adLinks
      .openPath(path)
      .pipe(this._links.isFollowed.during(), this._untilSessionEnds())
      .subscribe({ error: (error: unknown) => this._modals.showError(error) });
  }

  /** Another bank asks to take the client's money without a question each time. */
  private _offerPermission(memberId: string): void {
    if (!/^\d{12}$/.test(memberId) || isOwnBank(memberId)) return;
    forkJoin([
      this._accounts.getAccountsWithoutCards(),
      this._transfers.getServiceMemberList(),
      // It only names the account to begin with.
      this._meToMe.getAliasList().pipe(orElse(undefined)),
    ])
      .pipe(
        // Nor may it replace what the client has opened meanwhile.
        switchMap((found) =>
          this._layers.top() ? this._stage.whenFree(CABINET).pipe(map(() => found)) : of(found),
        ),
        this._links.isFollowed.during(),
        this._untilSessionEnds(),
      )
      .subscribe({
        next: ([AccountList, members, alias]) => {
          const Bank = members.find(({ Pid }) => Pid.Id === memberId);
          const bound = alias?.Properties?.AccountNumber;
          const DefaultAccount = AccountList.find(({ Id }) => Id === bound);
          if (!Bank) return void this._modals.showError(UnknownBankText);
          if (!AccountList.length) return void this._modals.showError(NoAccountText);
          const permission = { AccountList, Bank, DefaultAccount, HideSuccess: true };
          this._invoices.openPermission(new MeToMeSettingModel(permission));
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}

/** An address on the bank's own server that stands for a shop's code: "/mobile/" and 32 characters. */
export function isQrLink(text: string): boolean {
  return /^\/mobile\/[^/]{32}$/.test(checkLink(text)?.path ?? '');
}
