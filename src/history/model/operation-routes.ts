/*
 * Decides which screen opens when an operation is repeated or made into a template, and returns
 * Angular router commands without navigating itself. `kindByOperType` translates a statement's
 * operation class into a kind, while `templateRoute` and `repeatRoute` choose by `Type`, so a
 * statement's operation needs its `Type` filled in before it gets there. Both hand vendor payments
 * to `vendorRoute`, which picks the identifier by the operation's source.
 */
import { NavigationExtras } from '@angular/router';
import { TransferType } from '@bank/operations/transfer-type';
import { DetailsTableRow } from './details-table-row';
import { HistoryTokenType } from './history-token-type';
import { StatementStatus } from './operation-status';
import { IBTransactionKind, StatementOperType } from './statement-kinds';
import { RecordDetails } from './statement-record';
import { PaymentRequisite } from './statement-row';

/** What the actions read of an operation: a history row, a statement's item or record, or details. */
export interface ActionOperation {
  Id?: string;
  Type?: string;
  TokenType?: string;
  IBTransactionType?: string;
  OperType?: string;
  AnywayId?: string;
  TransferType?: string;
  Status?: string;
  StatusName?: string;
  Title?: string;
  Amount?: number;
  SourceAccount?: string;
  IssuerFee?: number;
  Sign?: string;
  Currency?: string;
  DocDate?: Date | null;
  PaymentRequisites?: readonly PaymentRequisite[];
  StatementDetails?: RecordDetails;
  VendorRequisites?: DetailsTableRow[];
}

/** Where an action leads, or why the client can't have it now. */
export type ActionRoute =
  { commands: (string | undefined)[]; extras?: NavigationExtras } | { refusal: string };

export const FPS_TRANSFER_PATH = '/cabinet/transfer/phone/fast-payment-system';

type ByName = Partial<Record<string, string>>;

/**
 * Serves two purposes: its keys tell which classes are transfers, and its values fill the transfer
 * type that a statement's operation may lack.
 */
const transferTypes: ByName = {
  [StatementOperType.ownTransfer]: TransferType.ToMyAccount,
  [StatementOperType.accountTransfer]: TransferType.ToAccount,
  [StatementOperType.cardTransfer]: TransferType.ToCard,
};

const paymentKinds: ByName = {
  [IBTransactionKind.common]: HistoryTokenType.payment,
  [IBTransactionKind.paymentVX]: HistoryTokenType.vendorPayment,
};

/** The kind by which a statement's operation is repeated; none for a class that says nothing of it. */
export function kindByOperType({
  OperType = '',
  IBTransactionType,
}: ActionOperation): string | undefined {
  // Checked before the switch, so the three classes of the map need no cases of their own.
  if (transferTypes[OperType]) return HistoryTokenType.transfer;
  switch (OperType) {
    case StatementOperType.sbpTransfer:
      return HistoryTokenType.transfernspk;
    case StatementOperType.sberHub:
      return StatementOperType.sberHub;
    case StatementOperType.payment:
      // A transaction kind outside the map is passed on unchanged, and a missing one gives
      // undefined.
      return paymentKinds[IBTransactionType ?? ''] ?? IBTransactionType;
    default:
      return undefined;
  }
}

/** The screen that makes a template of an operation of this `Type`. */
export function templateRoute(operation: ActionOperation): ActionRoute | undefined {
  // The identifier has to be the last command, so both payment branches append it to this prefix.
  const ofPayment = ['/cabinet/template/create/payment/transaction', 'false'];
  switch (operation.Type) {
    case HistoryTokenType.payment:
      return { commands: [...ofPayment, operation.Id] };
    case HistoryTokenType.vendorPayment:
      return vendorRoute(ofPayment, operation);
    case HistoryTokenType.transfer: {
      // The operation's own transfer type wins. Without one, a class of `ownTransfer`, for
      // example, leads to the `ToMyAccount` screen.
      const type = operation.TransferType || transferTypes[operation.OperType ?? ''];
      return { commands: ['/cabinet/template/create/transfer/transaction', type, operation.Id] };
    }
    case HistoryTokenType.paymentOrder:
      // Only a payment order still in process is refused; with any other status, or none, the
      // route is given.
      return operation.Status === StatementStatus.inProcess
        ? {
            refusal:
              'Создание шаблона по данному платежу временно недоступно. Вы сможете создать шаблон после обработки платежа банком.',
          }
        : { commands: ['/cabinet/template/create/payment-order/new', operation.Id] };
    default:
      return undefined;
  }
}

/** The screen that repeats an operation of this `Type`. */
export function repeatRoute(operation: ActionOperation): ActionRoute | undefined {
  const { Id, OperType } = operation;
  switch (operation.Type) {
    case HistoryTokenType.payment:
      return { commands: ['/cabinet/payment/repeat', Id] };
    // The title travels in the navigation state, so it doesn't show in the address.
    case HistoryTokenType.vendorPayment:
      return vendorRoute(['/cabinet/payment/repeat'], operation, {
        state: { title: operation.Title },
      });
    case HistoryTokenType.transfer:
      return { commands: ['/cabinet/transfer/repeat', Id] };
    case HistoryTokenType.paymentOrder:
      return operation.Status === StatementStatus.inProcess
        ? {
            refusal:
              'Повтор данного перевода временно недоступен. Вы сможете повторить перевод после обработки платежа банком.',
          }
        : { commands: ['/cabinet/transfer/payment-order/repeat/new', Id] };
    // This kind can be repeated but has no case in `templateRoute`.
    case HistoryTokenType.transfernspk:
      return {
        commands: [FPS_TRANSFER_PATH, Id],
        extras: { state: { isRepeat: true }, ...(OperType && { queryParams: { type: OperType } }) },
      };
    default:
      return undefined;
  }
}

/** A statement's payment is known by its identifier in the vendor-payments service, a history row by its own. */
function vendorRoute(
  path: string[],
  operation: ActionOperation,
  extras?: NavigationExtras,
): ActionRoute {
  // `OperType` is what tells a statement's operation from a history row. A row with `Id` 15 gives
  // a path ending in 15 and no query; a statement's payment with `Id` 15 and `AnywayId` 70 gives a
  // path ending in 70 and its transaction kind as `type`.
  if (!operation.OperType) return { commands: [...path, operation.Id], extras };
  return {
    commands: [...path, operation.AnywayId || operation.Id],
    extras: { ...extras, queryParams: { type: operation.IBTransactionType } },
  };
}
