import { Service } from '@angular/core';
import { OrderGuard } from '@bank/operations/order-guard';

/** One payment of a shop's code at a time, also when its page has been left and the code is scanned anew. */
@Service()
export class ShopPaymentGuard extends OrderGuard {}
