import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { PaymentPageState } from '../../../engine/widgets/payment-create-base';

/** The vendor of all of a home's bills. */
const HOUSE_PAYMENT = '/cabinet/payment/create/Direct||CommunalServicesD/Direct||smart_city';

/** The account from whose payments the client may have come to the homes. */
export function payerOfHomes(history: RoutingState): string | null {
  const opener = history.getHistory().findLast((url) => !url.startsWith('/cabinet/template/'));
  return new URLSearchParams(opener?.split('?')[1]).get('srcId');
}

/** Gives, in an injection context, what opens the payment of a home's bills. */
export function housePayment(): (house: Pick<PaymentPageState, 'els' | 'fio'>) => void {
  const router = inject(Router);
  const history = inject(RoutingState);
  return ({ els, fio }) => {
    const queryParams = { srcId: payerOfHomes(history) };
    void router.navigate([HOUSE_PAYMENT], { queryParams, state: { els, fio } });
  };
}
