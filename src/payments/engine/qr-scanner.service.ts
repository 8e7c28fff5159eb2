import { inject, Injector, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, from, NEVER, Observable, Subject, Subscription, switchMap } from 'rxjs';
import { takeUntil, tap } from 'rxjs';
import type { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { BANK_SCHEME } from '@bank/core/links/check-link';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet } from '@bank/core/modal/open-modal';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import type { FpsSubscribeManagerService } from '@bank/fps/fps-subscribe-manager.service';
import type { SubscribeService } from '@bank/fps/subscribe.service';
import { QrCodeInfo } from './model/payment-replies';
import { asksForPayment, fixDecodingIfNeeded, kindOfCode } from './payment-code';

const TARGETS_PAGE = '/cabinet/payment/qr-targets';
const MERCHANT_PAGE = '/cabinet/payment/pay-qr';
const SUBSCRIPTION_TYPE = 5;

/** Decides where a scanned code or an opened link leads, and keeps a payment for the page that takes it. */
@Service()
export class QrScannerService {
  static readonly BANK_FPS_ID = BANK_SCHEME;
  /** The `remoteCode` of a till's link that the shop has not activated yet. */
  static readonly ERR_CASH_LINK_INACTIVE = -3;

  qrCode?: string;
  /** What the bank has read in a merchant's code. */
  qrCodeModel?: QrCodeInfo;
  /** Every start is followed by one finish. */
  readonly loadingStart = new Subject<void>();
  readonly loadingFinished = new Subject<void>();
  /** A shop's code waits for the page that pays it, which may be open already. */
  readonly paymentHandedOver = new Subject<void>();
  /** The client has given up on a till's link. */
  readonly fpsInactiveCashLinkClosed = new Subject<void>();

  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  /** The client goes elsewhere. */
  private readonly _leaves$ = this._router.events.pipe(
    filter((event) => event instanceof NavigationStart),
  );
  /** What is under way for the latest code; the next code and the end of the session cut it. */
  private _following = new Subscription();

  constructor() {
    onSessionEnd(() => {
      this._following.unsubscribe();
      this.clear();
    });
  }

  getQrCode(): string | undefined {
    return this.qrCode;
  }

  getQrCodeModel(): QrCodeInfo | undefined {
    return this.qrCodeModel;
  }

  hasParsedQrCode(): boolean {
    return !!this.qrCode;
  }

  clear(): void {
    this.qrCode = this.qrCodeModel = undefined;
  }

  /** Scanner pages pass every text through it before `setQRCode`. */
  fixDecodingIfNeeded(text: string, codePage: string): string {
    return fixDecodingIfNeeded(text, codePage);
  }

  /**
   * Keeps a scanned code and opens what it stands for, unless the client goes elsewhere before the
   * bank has read it. To hand a bill over and open nothing, set `qrCode`.
   */
  setQRCode(code: string): void {
    const kind = kindOfCode(code);
    if (kind === 'payment-link' || kind === 'subscription-link') {
      return this.openShopLink(code, this._leaves$);
    }
    this._begin();
    this.loadingFinished.next();
    this.qrCode = code;
    if (kind === 'outside-link') this.showLeaveAppBottomSheet();
    else if (kind === 'insecure-link') {
      this.clear();
      this._modals.showError('Ссылка содержит ненадежный источник. Переход не будет осуществлен');
    } else if (kind === 'payment-data') this._go(TARGETS_PAGE, true);
    else this.openPayment(code, undefined, true);
  }

  /** Hands a code to the page that pays shops, as it is. That page asks the bank unless `info` is what the bank has read. */
  openPayment(code: string, info?: QrCodeInfo, replaceUrl = false): void {
    this.qrCode = code;
    this.qrCodeModel = info;
    this._go(MERCHANT_PAGE, replaceUrl);
    this.paymentHandedOver.next();
  }

  /**
   * Has the bank say what a link stands for: a payment, the binding of an account, a till that is
   * off. `calledOff$` says that nobody waits for that any more.
   */
  openShopLink(link: string, calledOff$: Observable<unknown> = NEVER): void {
    this._begin();
    this._follow(this._read(link).pipe(takeUntil(calledOff$)), ({ res0, res1 }) =>
      this._open(link, res0, res1),
    );
  }

  /** Asks before the kept link takes the client out of the application. */
  showLeaveAppBottomSheet(): void {
    const link = this.qrCode;
    // Whoever looks for a scanned bill next must not find it.
    this.clear();
    if (!link) return;
    const code = import('@bank/fps/widgets/leave-app-bottom-sheet/leave-app-bottom-sheet');
    this._follow(from(code), ({ LeaveAppBottomSheetComponent }) => {
      const options = { ...AsSheet, className: 'leave-app-bottomsheet' };
      askInModal(this._modals, LeaveAppBottomSheetComponent, [link], options).subscribe();
    });
  }

  /** The code before is forgotten, with whatever it was leading to. */
  private _begin(): void {
    this._following.unsubscribe();
    this._following = new Subscription();
    this.clear();
    this.loadingStart.next();
  }

  private _read(code: string): ReturnType<SubscribeService['test']> {
    let isLoading = true;
    const finish = (): void => {
      if (isLoading) this.loadingFinished.next();
      isLoading = false;
    };
    return from(import('@bank/fps/subscribe.service')).pipe(
      switchMap((file) => this._injector.get(file.SubscribeService).test(code)),
      tap({ next: finish, finalize: finish }),
    );
  }

  private _open(code: string, info: QrCodeInfo | undefined, accounts: AccountModel[]): void {
    if (Number(info?.remoteCode) === QrScannerService.ERR_CASH_LINK_INACTIVE) {
      this._withBindings((bindings) => this._offerRefresh(code, bindings));
    } else if (info?.responseText !== 'success') {
      this._modals.showError('Произошла ошибка. Попробуйте позже');
    } else if (
      kindOfCode(code) === 'subscription-link' ||
      Number(info.qrcType) === SUBSCRIPTION_TYPE
    ) {
      this._withBindings((bindings) => bindings.openFPSSubscriptionModal(info, accounts));
    } else if (asksForPayment(info)) {
      this.openPayment(code, info);
    }
  }

  private _offerRefresh(code: string, bindings: FpsSubscribeManagerService): void {
    const refresh$ = bindings.openInactiveLinkModal(() => this.fpsInactiveCashLinkClosed.next());
    this._follow(refresh$, () => this.openShopLink(code, this._leaves$));
  }

  private _withBindings(open: (bindings: FpsSubscribeManagerService) => void): void {
    this._follow(from(import('@bank/fps/fps-subscribe-manager.service')), (file) =>
      open(this._injector.get(file.FpsSubscribeManagerService)),
    );
  }

  private _follow<Value>(stream: Observable<Value>, next: (value: Value) => void): void {
    const error = (failure: unknown): void => void this._modals.showError(failure);
    this._following.add(stream.subscribe({ next, error }));
  }

  private _go(page: string, replaceUrl: boolean): void {
    void this._router.navigate([page], { replaceUrl, queryParamsHandling: 'preserve' });
  }
}
