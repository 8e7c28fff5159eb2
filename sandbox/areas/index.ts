import type { Area } from '../calls/area.ts';
import { accessRecovery } from './access-recovery.ts';
import { accountPapers } from './account-papers.ts';
import { accounts } from './accounts.ts';
import { advertising } from './advertising.ts';
import { artwork } from './artwork.ts';
import { beside } from './beside.ts';
import { biometricRegistration } from './biometric-registration.ts';
import { cardCashback } from './card-cashback.ts';
import { cardLimits } from './card-limits.ts';
import { cardOrders } from './card-orders.ts';
import { cardReissue } from './card-reissue.ts';
import { cards } from './cards.ts';
import { loanContracts } from './certificates.ts';
import { chat } from './chat/chat.ts';
import { deposits } from './deposits.ts';
import { documents } from './documents.ts';
import { earlyRepayment } from './early-repayment.ts';
import { events } from './events.ts';
import { fileStore } from './file-store.ts';
import { phoneAliases } from './fps/aliases.ts';
import { invoicesOfOtherBanks } from './fps/invoices.ts';
import { merchants } from './fps/merchants.ts';
import { history } from './history/history.ts';
import { statements } from './history/statements.ts';
import { houses } from './houses/houses.ts';
import { meters } from './houses/meters.ts';
import { housePictures } from './houses/pictures.ts';
import { vendorReceipts } from './houses/receipts.ts';
import { loanApplying } from './loan-applications/applying.ts';
import { loanCases } from './loan-applications/cases.ts';
import { loanOffers } from './loan-applications/offers.ts';
import { programPictures } from './loan-applications/pictures.ts';
import { loanSigning } from './loan-applications/signing.ts';
import { loans } from './loans.ts';
import { loyalty } from './loyalty/loyalty.ts';
import { messaging } from './messaging.ts';
import { papersOfBank } from './papers.ts';
import { passports } from './passports.ts';
import { paymentOrders } from './payment-orders/payment-orders.ts';
import { payslips } from './payslips.ts';
import { pictures } from './pictures.ts';
import { profile } from './profile.ts';
import { push } from './push.ts';
import { rates } from './rates.ts';
import { restructuring } from './restructuring.ts';
import { schoolCards } from './school-cards.ts';
import { security } from './security.ts';
import { securityKeys } from './security-keys.ts';
import { selfEmployed } from './self-employed/self-employed.ts';
import { taxAutopayments } from './self-employed/tax-autopayments.ts';
import { signIn } from './sign-in.ts';
import { smsPackages } from './sms-packages.ts';
import { start } from './start.ts';
import { documentTemplates } from './templates/document-templates.ts';
import { nonAccepts } from './templates/non-accepts.ts';
import { platformTemplateLists } from './templates/platform-templates.ts';
import { vendorTemplates } from './templates/vendor-templates.ts';
import { abroad } from './transfers/abroad.ts';
import { byPhone } from './transfers/by-phone.ts';
import { cardNetwork } from './transfers/card-network.ts';
import { partnerHub } from './transfers/partner-hub.ts';
import { transferTemplateSaves } from './transfers/template-saves.ts';
import { toAccountOrCard } from './transfers/to-account-or-card.ts';
import { trial } from './trial.ts';
import { vendorBrowsing } from './vendors/browsing.ts';
import { vendorChecking } from './vendors/checking.ts';
import { vendorCodes } from './vendors/codes.ts';
import { vendorPaying } from './vendors/paying.ts';

/** Every area of the bank. A new file of handlers is entered here. */
export const areas: readonly Area[] = [
  start,
  signIn,
  accessRecovery,
  biometricRegistration,
  profile,
  security,
  securityKeys,
  passports,
  smsPackages,
  messaging,
  push,
  chat,
  accounts,
  cards,
  cardLimits,
  cardReissue,
  cardCashback,
  cardOrders,
  schoolCards,
  deposits,
  loans,
  earlyRepayment,
  restructuring,
  loanOffers,
  loanApplying,
  loanCases,
  loanSigning,
  statements,
  history,
  loyalty,
  events,
  documents,
  vendorBrowsing,
  vendorChecking,
  vendorCodes,
  vendorPaying,
  houses,
  meters,
  vendorReceipts,
  housePictures,
  vendorTemplates,
  platformTemplateLists,
  nonAccepts,
  documentTemplates,
  abroad,
  byPhone,
  cardNetwork,
  partnerHub,
  phoneAliases,
  invoicesOfOtherBanks,
  merchants,
  transferTemplateSaves,
  toAccountOrCard,
  paymentOrders,
  trial,
  selfEmployed,
  taxAutopayments,
  beside,
  pictures,
  artwork,
  programPictures,
  advertising,
  accountPapers,
  loanContracts,
  payslips,
  rates,
  fileStore,
  papersOfBank,
];
