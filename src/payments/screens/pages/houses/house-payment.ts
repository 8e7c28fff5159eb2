import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { PaymentPageState } from '../../../engine/widgets/payment-create-base';

/** The vendor of all of a home's bills. */
const HOUSE_PAYMENT = '/cabinet/payment/create/Direct||CommunalServicesD/Direct||smart_city';

/** Gives, in an injection context, what opens the payment of a home's bills. */
export function housePayment(): (house: Pick<PaymentPageState, 'els' | 'fio'>) => void {
  const router = inject(Router);
  const history = inject(RoutingState);
  return ({ els, fio }) => {
    // The client may have come to the homes from the payments of one account.
    const opener = history.getHistory().findLast((url) => !url.startsWith('/cabinet/template/'));
    const srcId = new URLSearchParams(opener?.split('?')[1]).get('srcId');
    void router.navigate([HOUSE_PAYMENT], { queryParams: { srcId }, state: { els, fio } });
  };
}
