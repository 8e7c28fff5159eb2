import { HttpError } from '@bank/core/requests/http-error';

/** The two steps of a transfer through the partner bank's hub. */
export enum SberHubOperationKind {
  /** Names the recipient and the fee. */
  Check = 0,
  Payment = 1,
}

export interface SberHubRequest {
  method: 'Check' | 'Payment';
  paymentExtId?: string;
  requestId?: string;
  fee?: number;
  idClient: string;
  account?: string;
  amount?: number;
  message: string;
  phone?: string;
  PAN?: string;
}

export interface SberHubReply {
  /** 0 passes a check; 1 is the yes of the hub's questions. */
  responseCode?: number;
  /** Of a payment: "true" or "false". */
  success?: string;
  responseText?: string;
  userErrorText?: string;
  Fee?: number;
  PaymExtId?: string;
  RequestId?: string;
  TermTime?: string;
  ExtInfo?: { customerName?: string };
}

/** The hub has refused the check: no money has moved, and the transfer may take the ordinary road. */
export class SberHubCheckRefusal extends HttpError {
  constructor(responseCode: unknown) {
    super({ errorCode: String(responseCode), errorText: 'SERVER_ERROR' });
  }
}
