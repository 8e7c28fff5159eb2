import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, Router } from '@angular/router';
import { KEPT_BASE_INFO } from '@bank/auth/kept-base-info';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { Environment } from '@bank/core/settings/environment';
import { DeviceFacts } from '@bank/device/device-facts';

/** From where a payment was started, for the service's statistics and its handling of codes. */
export type PaymentType =
  '' | 'my-house' | 'payment' | 'history' | 'QR' | 'template' | 'autopayment';

export interface PaymentSituation {
  /** The fixed segments of the route: a vendor's identifier may hold any word. */
  route: string;
  fromHouse?: boolean;
  byQr?: boolean;
  /** Only a check and an execution tell templates apart. */
  request?: { isAutoPayment: boolean };
}

export function paymentTypeOf({ route, fromHouse, byQr, request }: PaymentSituation): PaymentType {
  if (request && route.includes('template/payment')) {
    return request.isAutoPayment ? 'autopayment' : 'template';
  }
  if (byQr || route.includes('qr')) return 'QR';
  if (route.includes('repeat')) return 'history';
  if (route.includes('payment/create')) return 'payment';
  return fromHouse || route.includes('payment/my-house') ? 'my-house' : '';
}

/** What requests to the vendor-payments service say about the client and the situation. */
@Service()
export class PaymentOrigin {
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _device = inject(DeviceFacts);
  private readonly _bank = inject(BankCalls);
  private readonly _baseInfo = inject(KEPT_BASE_INFO);

  /** Whether the client pays reduced fees, as the bank writes it: "true" or "false". */
  get benefit(): string | undefined {
    return this._baseInfo.value?.benefit;
  }

  get hasBenefit(): boolean {
    return this.benefit === 'true';
  }

  /** A phone, or the browser of one. */
  private get _isHandheld(): boolean {
    return this._device.isPhone || /Mobi|Android|iPad/.test(navigator.userAgent);
  }

  /** Whether a navigation is under way that opens a form for a scanned code. */
  get navigatesByQr(): boolean {
    return !!this._router.currentNavigation()?.extras.state?.['byQr'];
  }

  paymentType(byQr: boolean, request?: PaymentSituation['request']): PaymentType {
    const route = fixedSegments(this._router.routerState.snapshot.root).join('/');
    const fromHouse = !!(this._location.getState() as { els?: string } | null)?.els;
    return paymentTypeOf({ route, fromHouse, byQr, request });
  }

  /** The requests about a code know no desktop: they name another `otherwise`. */
  clientInfo(PaymentType: PaymentType, otherwise: 'desktop' | 'mobile' = 'desktop'): object {
    const inBrowser = this._isHandheld ? 'adaptive' : otherwise;
    return {
      ClientID: this._bank.CustomerId,
      ClientVersion: Environment.appVersion,
      Platform: this._device.isPhone ? 'mobile' : inBrowser,
      PaymentType,
    };
  }
}

function fixedSegments({ routeConfig, firstChild }: ActivatedRouteSnapshot): string[] {
  const own = (routeConfig?.path ?? '').split('/').filter(Boolean);
  return [
    ...own.map((segment) => (segment.startsWith(':') ? ':' : segment)),
    ...(firstChild ? fixedSegments(firstChild) : []),
  ];
}
