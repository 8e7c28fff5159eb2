export interface MobileSecurityRecord {
  pinCodeAttempsRemaining?: number;
  warningPinMessage?: string;
  faceIdEnabled?: boolean;
  touchIdEnabled?: boolean;
}

/** The limits of signing in by PIN and biometrics. */
export class MobileSecurityOptions {
  /** Attempts before the client has to use the password. */
  PinCodeAttempsRemaining = 3;
  /** For a phone without a screen lock. */
  WarningPinMessage =
    'Отсутствует защита от разблокировки телефона, вход в банк по пин-коду недоступен. Задайте способ разблокировки в настройках телефона для входа в банк по коду.';
  FaceIdEnabled = true;
  TouchIdEnabled = true;

  constructor(options?: MobileSecurityRecord) {
    this.setOptions(options);
  }

  /** What the options leave out stays as it was. */
  setOptions(options?: MobileSecurityRecord): void {
    this.PinCodeAttempsRemaining = options?.pinCodeAttempsRemaining || this.PinCodeAttempsRemaining;
    this.WarningPinMessage = options?.warningPinMessage || this.WarningPinMessage;
    this.FaceIdEnabled = options?.faceIdEnabled ?? this.FaceIdEnabled;
    this.TouchIdEnabled = options?.touchIdEnabled ?? this.TouchIdEnabled;
  }
}

/** The application's options of signing in on a phone. */
export class SecurityOptions {
  static readonly Instance = new SecurityOptions();
  readonly Mobile = new MobileSecurityOptions();

  static setOptions(options: { mobile?: MobileSecurityRecord }): void {
    SecurityOptions.Instance.Mobile.setOptions(options.mobile);
  }
}
