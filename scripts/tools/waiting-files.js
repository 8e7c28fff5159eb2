/**
 * What no client reaches yet: what it waits for, and its files under `src/`. The layer check keeps
 * the list true, so whatever else is out of reach can be deleted.
 *
 * Not so the public methods that nobody calls in files that clients do reach, such as
 * `AccountService.getAccountInfo`: they belong to what each service and model offers, and stay.
 */
export const waitingFiles = {
  'an entry for signing up with a card and its PIN': [
    'auth/card-registration.service',
    'auth/model/card-registration-form-model',
  ],
  'a screen that asks for the PIN over a page': [
    'auth/widgets/pin-code-login/pin-code-login-modal',
  ],
  'a card ordered in one form, not step by step': [
    'card-issue/model/card-create-form-model',
    'forms/pickers/select/create-card/card-account',
    'forms/pickers/select/create-card/select-card-create-list',
    'forms/pickers/select/create-card/select-create-card',
    'forms/pickers/select/create-card/select-create-card-control',
    'products/widgets/plates/create-card-plates',
  ],
  'the button that puts a card into the wallet': ['cards/google-pay.service'],
  'banners that are the same for all clients': [
    'dashboard/banner-slider.service',
    'dashboard/model/banner-model',
  ],
  "the main page's sum of all loans, and its calendar of what falls due": [
    'dashboard/model/credit-group-summary',
    'dashboard/model/upcoming-events',
    'dashboard/model/upcoming-events-model',
    'dashboard/upcoming-events.service',
  ],
  'receipts and requisites that a browser downloads without a viewer': [
    'files/documents/requisites-pdf-document',
    'files/pdf.service',
    'history/history-manager.service',
  ],
  'lists of payments and of loans that are filtered on the phone': [
    'history/model/history-filter-model',
    'loan-applications/model/credit-program-filter-form-model',
    'loan-applications/model/credit-program-list-model',
    'loan-applications/widgets/program-filter/credit-create-filter-modal',
  ],
  "documents and templates of the bank's REST interface": [
    'operations/documents/document-confirmation',
    'operations/documents/document-details-params',
    'operations/documents/document-info-model',
    'operations/documents/document-model',
    'operations/documents/document-records',
    'operations/documents/document-results',
    'operations/documents/document-storage',
    'operations/documents/document.service',
    'operations/documents/pay-transfer-rur-document-model',
    'operations/documents/payment-document-model',
    'operations/documents/typed-document-models',
    'templates/document-template.service',
    'templates/model/document-template-model',
  ],
  'the setting of which operations need a code': ['settings-profile/model/extra-auth-form-model'],
  'a page about a recent transfer': ['transfers/model/last-transfer-details-model'],
  'pages outside the cabinet, and wide ones': [
    'core/navigation/breadcrumb-link',
    'core/utils/page-scroll',
    'ui-kit/layout/layout-form-wrapper',
    'ui-kit/widgets/back-button-navigation',
    'ui-kit/widgets/footer',
    'ui-kit/widgets/header',
  ],
  'a form that needs such a field': [
    'forms/model/control-group-value',
    'forms/model/product-option-model',
    'ui-kit/amounts/currency-format.directive',
    'ui-kit/directives/blur-text-mask.directive',
    'ui-kit/directives/regexp-replace-mask.directive',
  ],
  'a screen that needs such a piece of the kit': [
    'products/widgets/shared-css/product-row-css',
    'ui-kit/directives/focusable.directive',
    'ui-kit/directives/stop-propagate.directive',
    'ui-kit/modals/dialog',
    'ui-kit/modals/dialog-anchor.directive',
    'ui-kit/pipes/group-by.pipe',
    'ui-kit/pipes/sanitize-url.pipe',
    'ui-kit/toasts/app-color',
    'ui-kit/ui-kit-options',
  ],
};
