/** Where a code is confirmed. This application is `mobile` everywhere, in a browser too. */
export enum PlatformType {
  mobile = 'mobile',
  desktop = 'desktop',
}
