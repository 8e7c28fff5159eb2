/** What the phone's plain store holds about push messages. The extension on iOS reads the same keys. */
export const PUSH_TOKEN = 'PUSH_NOTIFICATION_TOKEN';
export const PUSH_ENABLED = 'PUSH_ENABLED';
export const PUSH_REQUESTED = 'PUSH_REQUESTED';
export const FORCE_PUSH_ENABLED_V1360 = 'FORCE_PUSH_ENABLED_V1360';
export const BEARER = 'BEARER';
export const APP_ID_SD = 'APP_ID_SD';
export const SESSION_ID = 'SESSION_ID';
export const BANK_REST_URL = 'BANK_REST_URL';
export const BANK_HOST = 'BANK_HOST';
export const SDP_URL = 'SDP_URL';
export const USER_CORRECT_PHONE = 'USER_PHONE';

/** Those that the provider has yet to drop. */
export const FORMER_REGISTRATIONS = 'FORMER_REGISTRATIONS';

/** These go with the registration. */
export const REGISTRATION_KEYS = [
  PUSH_TOKEN,
  PUSH_ENABLED,
  BEARER,
  APP_ID_SD,
  SESSION_ID,
  BANK_REST_URL,
  BANK_HOST,
  SDP_URL,
];
