import { EndpointConfig } from '../requests/endpoint-config';

export interface TransferRecord {
  paymentOrder?: { urlPaymentOrderInstruction?: string };
  enableKgzTransfer?: boolean;
}

export class PaymentOrderOptions {
  private _instruction = '';

  /** The instruction sheet for payment orders; the bank's own one unless a setting names another. */
  get urlPaymentOrderInstruction(): string {
    return (
      this._instruction ||
      `${EndpointConfig.BasePathWithoutJson}resources/Documents/Pamyatka_PP_new.pdf`
    );
  }

  setOptions(options: TransferRecord['paymentOrder']): void {
    this._instruction = options?.urlPaymentOrderInstruction || this._instruction;
  }
}

/** What the settings say about transfers and payment orders. */
export class PaymentOptions {
  static readonly Instance = new PaymentOptions();

  readonly paymentOrder = new PaymentOrderOptions();
  /** Transfers to Kyrgyzstan. */
  isKgzTransferEnable = false;

  static setOptions(options?: TransferRecord | null): void {
    PaymentOptions.Instance.setOptions(options);
  }

  setOptions(options?: TransferRecord | null): void {
    this.paymentOrder.setOptions(options?.paymentOrder);
    if (options?.enableKgzTransfer === true) this.isKgzTransferEnable = true;
  }
}
