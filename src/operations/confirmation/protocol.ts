import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';

export interface OtpAddressEntry {
  Pid: { Address: string };
  Properties: { Title: string; Default?: unknown };
}

/** One thing that the bank shows or asks for before it carries an operation out. */
export interface ConfirmDataItem {
  Pid: { Id: string };
  Properties?: {
    /** "Input" for what the client fills in. */
    FieldType?: string;
    /** Numbers travel as text, too. */
    Value?: string;
    FieldLabel?: string;
    Property?: { OTPAddressList?: OtpAddressEntry[] | OtpAddressEntry };
  };
}

/** The client's answer to one confirmation request. */
export type Refinement =
  | { type: 'OTP'; OTP: string }
  | { type: 'OTPAddress'; address: string | undefined }
  | { type: 'CustomerConfirmationState'; CustomerConfirmationState: '1' }
  | { type: 'NeedExternalOtp'; Alias?: string; HostTranId?: string; ExternalOtp: string }
  | Record<string, unknown>;

/** What the bank says to an operation, or to an answer about it: a result or a further question. */
export interface OperationAnswer {
  Result?: string;
  TransactionId?: string;
  /** After a sign-in from a device that the bank did not know. */
  DeviceId?: string;
  OTP?: ConfirmationRequest;
  OTPAddress?: ConfirmationRequest;
  CustomerConfirmation?: ConfirmationRequest;
  /** The code was wrong, and the answer itself is the next request. */
  invalidDynamicPassword?: unknown;
  ThisTranId?: string;
  ConfirmData?: ConfirmDataItem[];
}

export function isApproved(answer: OperationAnswer | null | undefined): boolean {
  return answer?.Result === 'Approved';
}

/** The items of a request; an item that stands alone counts as a list of one. */
export function itemsOf({ ConfirmData }: ConfirmationRequest): ConfirmDataItem[] {
  return ([ConfirmData].flat() as (ConfirmDataItem | undefined)[]).filter(
    (item): item is ConfirmDataItem => !!item?.Pid,
  );
}

/** A refusal may bring an `ActionRs` too: only an error without a code, and with something to ask, is a question. */
export function questionOf(answer: OperationAnswer): ConfirmationRequest | undefined {
  if (answer instanceof HttpError && answer.ErrorCode) return undefined;
  const question = answer.OTPAddress ?? answer.OTP ?? answer.CustomerConfirmation;
  return question && itemsOf(question).length ? question : undefined;
}

/** A request for a code that the application checks by another call than a refinement. */
export function ownCodeRequest(triesLeft: number): ConfirmationRequest<ConfirmDataItem[]> {
  return new ConfirmationRequest(undefined, [
    { Pid: { Id: 'OTP' }, Properties: { FieldType: 'Input' } },
    { Pid: { Id: 'TriesLeft' }, Properties: { FieldType: 'Text', Value: String(triesLeft) } },
  ]);
}
