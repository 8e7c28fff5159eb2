import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { EMPTY, from, map, Observable, Subject, Subscription, switchMap, take, tap } from 'rxjs';
import { BANK_SCHEME } from '@bank/core/links/check-link';
import { ModalService } from '@bank/core/modal/modal.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { QrCodeInfo } from './model/payment-replies';
import { fixDecodingIfNeeded, kindOfCode } from './payment-code';

const TARGETS_PAGE = '/cabinet/payment/qr-targets';
const MERCHANT_PAGE = '/cabinet/payment/pay-qr';
const PAYMENT_TYPES = [1, 2];
const SUBSCRIPTION_TYPE = 5;

/** Decides where a scanned code or an opened link leads, and keeps it for the page that takes it. */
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
  /** The client has given up on a till's link. */
  readonly fpsInactiveCashLinkClosed = new Subject<void>();

  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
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

  /** Keeps the code and opens what it stands for. To hand a code over and open nothing, set `qrCode`. */
  setQRCode(code: string): void {
    this._following.unsubscribe();
    this._following = new Subscription();
    this.qrCode = code;
    this.qrCodeModel = undefined;
    this.loadingStart.next();
    const kind = kindOfCode(code);
    if (kind === 'payment-link' || kind === 'subscription-link') {
      this._follow(this._read(code), (info) =>
        this._open(code, info, kind === 'subscription-link'),
      );
      return;
    }
    this.loadingFinished.next();
    if (kind === 'outside-link') this.showLeaveAppBottomSheet();
    else if (kind === 'insecure-link') {
      this._modals.showError('Ссылка содержит ненадежный источник. Переход не будет осуществлен');
    } else this._go(kind === 'payment-data' ? TARGETS_PAGE : MERCHANT_PAGE, true);
  }

  /** Asks before the kept link takes the client out of the application. */
  showLeaveAppBottomSheet(): void {
    const link = this.qrCode;
    if (!link) return;
    const code = import('@bank/fps/widgets/leave-app-bottom-sheet/leave-app-bottom-sheet');
    this._follow(from(code), ({ LeaveAppBottomSheetComponent }) => {
      const container = this._modals.showModal(LeaveAppBottomSheetComponent);
      const sheet = container?.InnerComponent?.instance;
      sheet?.initialize(link);
      sheet?.submit.subscribe(() => container?.close());
      void container?.open({ heightModal: 'auto' }, 'leave-app-bottomsheet');
    });
  }

  private _read(code: string): Observable<QrCodeInfo | undefined> {
    let isLoading = true;
    const finish = (): void => {
      if (isLoading) this.loadingFinished.next();
      isLoading = false;
    };
    return from(import('@bank/fps/subscribe.service')).pipe(
      switchMap(({ SubscribeService }) => this._injector.get(SubscribeService).test(code)),
      map(({ res0 }) => res0),
      tap({ next: finish, finalize: finish }),
    );
  }

  private _open(code: string, info: QrCodeInfo | undefined, isSubscriptionLink: boolean): void {
    if (Number(info?.remoteCode) === QrScannerService.ERR_CASH_LINK_INACTIVE) {
      this._offerRefresh(code);
    } else if (info?.responseText !== 'success') {
      this._modals.showError('Произошла ошибка. Попробуйте позже');
    } else if (isSubscriptionLink || Number(info.qrcType) === SUBSCRIPTION_TYPE) {
      // The screen that binds an account is still to come, with the Faster Payments System.
      this._modals.showError('Привязка счета недоступна');
    } else if (PAYMENT_TYPES.includes(Number(info.qrcType))) {
      this.qrCodeModel = info;
      this._go(MERCHANT_PAGE, false);
    }
  }

  private _offerRefresh(code: string): void {
    const modal = import('@bank/fps/widgets/inactive-cash-link-modal/inactive-cash-link-modal');
    this._follow(from(modal), ({ FpsInactiveCashLinkModalComponent }) => {
      const container = this._modals.showModal(FpsInactiveCashLinkModalComponent);
      const refresh$: Observable<void> = container?.InnerComponent?.instance.submit ?? EMPTY;
      this._follow(refresh$.pipe(take(1)), () => {
        container?.close();
        this.setQRCode(code);
      });
      this._follow(container?.onClose ?? EMPTY, () => this.fpsInactiveCashLinkClosed.next());
      void container?.open();
    });
  }

  private _follow<Value>(stream: Observable<Value>, next: (value: Value) => void): void {
    const error = (failure: unknown): void => void this._modals.showError(failure);
    this._following.add(stream.subscribe({ next, error }));
  }

  private _go(page: string, replaceUrl: boolean): void {
    void this._router.navigate([page], { replaceUrl, queryParamsHandling: 'preserve' });
  }
}
