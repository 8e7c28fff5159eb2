/**
 * Describes the running application by its type, its clients, its way of signing in and its screen
 * class. A record goes through the constructor, which fills in the defaults and settles a
 * "dynamic" resolution from the window's width at that moment.
 */
export enum AppType {
  Web = 1,
  Mobile = 2,
  Adaptive = 3,
}

export enum ClientType {
  /** A private person. */
  Fl = 1,
  /** A legal entity. */
  Ul = 2,
}

export enum AuthType {
  Cookie = 0,
  Digest = 1,
}

export type DeviceResolution = 'desktop' | 'tablet' | 'mobile';

export interface AppDescriptorRecord {
  appType: AppType;
  clientType: ClientType;
  authType?: AuthType;
  /** "dynamic" chooses one by the window's width, once. */
  deviceResolution?: DeviceResolution | 'dynamic';
  restCustom?: string;
}

/** What kind of application this is, and for whom. */
export class AppDescriptor {
  /**
   * Stands until `init` puts another object in its place; code that kept a reference to the
   * earlier one goes on seeing the old values.
   */
  static Instance = new AppDescriptor({ appType: AppType.Web, clientType: ClientType.Fl });

  readonly AppType: AppType;
  readonly ClientType: ClientType;
  readonly AuthType: AuthType;
  readonly DeviceResolution?: DeviceResolution;
  readonly RestCustom: string;

  constructor(record: AppDescriptorRecord) {
    this.AppType = record.appType;
    this.ClientType = record.clientType;
    this.AuthType = record.authType ?? AuthType.Cookie;
    this.DeviceResolution =
      record.deviceResolution === 'dynamic' ? byWidth(innerWidth) : record.deviceResolution;
    this.RestCustom = record.restCustom ?? '';
  }

  static init(record: AppDescriptorRecord): void {
    AppDescriptor.Instance = new AppDescriptor(record);
  }
}

/**
 * Both bounds belong to the tablet: 767 gives mobile, 768 and 1024 give tablet, 1025 gives
 * desktop.
 */
function byWidth(width: number): DeviceResolution {
  if (width < 768) return 'mobile';
  return width <= 1024 ? 'tablet' : 'desktop';
}
