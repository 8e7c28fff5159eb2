import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { PaymentPageState } from '../../../engine/widgets/payment-create-base';

/** The vendor of all of a home's bills. */
const HOUSE_PAYMENT = '/cabinet/payment/create/Direct||CommunalServicesD/Direct||smart_city';

/** Gives, in an injection context, what opens the payment of a home's bills. */
export function housePayment(): (house: Pick<PaymentPageState, 'els' | 'fio'>) => void {
  const router = inject(Router);
  return ({ els, fio }) => void router.navigate([HOUSE_PAYMENT], { state: { els, fio } });
}
