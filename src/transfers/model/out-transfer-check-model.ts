export interface OutTransferReply {
  /** "true" or "false". */
  success?: string;
  responseText?: string;
  responseCode?: string | number;
  tranId?: string | number;
  benefName?: string;
  currRate?: string | number;
  /** Where a code has gone. */
  address?: string;
}

/** What the bank says of a transfer abroad before it is sent. */
export class OutTransferCheckModel {
  readonly success: boolean;
  readonly responseText?: string;
  readonly responseCode?: string | number;
  readonly tranId?: string;
  readonly benefName?: string;
  readonly currRate?: string | number;

  constructor(reply: OutTransferReply) {
    this.success = reply.success === 'true';
    this.responseText = reply.responseText;
    this.responseCode = reply.responseCode;
    this.tranId = reply.tranId?.toString();
    this.benefName = reply.benefName;
    this.currRate = reply.currRate;
  }
}
