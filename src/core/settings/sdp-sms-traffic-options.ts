export interface SdpSmsTrafficRecord {
  login?: string;
}

/** The application's account at the provider of push and SMS messages. */
export class SdpSmsTrafficOptions {
  static readonly Instance = new SdpSmsTrafficOptions();

  login?: string;

  static setOptions(options?: SdpSmsTrafficRecord | null): void {
    SdpSmsTrafficOptions.Instance.setOptions(options);
  }

  setOptions(options?: SdpSmsTrafficRecord | null): void {
    if (options && 'login' in options) this.login = options.login;
  }
}
