import { inject, Service } from '@angular/core';
import { concatWith, from, map, NEVER, Observable, take } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';

/** How a sign-in on the device is made. */
export enum DeviceAuthType {
  Login = 'Login',
  MobilePIN = 'MobilePIN',
  Fingerprint = 'Fingerprint',
}

export interface DeviceInfo {
  deviceName: string;
  deviceId: string;
}

export interface DeviceExtendInfo {
  AuthType: DeviceAuthType | undefined;
  Version: string;
  Platform: string;
  OS: string;
  ID: string;
}

/** The bank knows every browser by these values. */
const BROWSER: DeviceInfo = {
  deviceName: 'null-device2',
  deviceId: 'd24cd75b-1735-248e-8c2c-ae696f4b1415',
};

/** Facts of the device that screens and the sign-in need. */
@Service()
export class PlatformMobileService {
  /** The application's version, known once the platform is ready. */
  Version = '';
  /** The way of the sign-in under way; set just before its request is sent. */
  DeviceAuthTypes?: DeviceAuthType;
  private readonly _facts = inject(DeviceFacts);

  /** True in the phone's own shell, false in a web browser. */
  isMobile(): boolean {
    return this._facts.isPhone;
  }

  /** Tells the device's name and identifier once the platform is ready; does not end. */
  ready(): Observable<DeviceInfo> {
    return from(Promise.resolve()).pipe(
      map(() => this.getDeviceInfo()),
      concatWith(NEVER),
    );
  }

  getDeviceInfo(): DeviceInfo {
    return this.isMobile()
      ? { deviceName: this._facts.model, deviceId: this._facts.id }
      : { ...BROWSER };
  }

  getDeviceUUID(): string {
    return this._facts.id;
  }

  /** "Android" or "iOS"; empty in a browser. */
  getDeviceOsName(): string {
    return this._facts.system;
  }

  getDeviceOSVersion(): string {
    return this._facts.systemVersion;
  }

  getDeviceId(): Observable<string> {
    return this.ready().pipe(
      take(1),
      map(({ deviceId }) => deviceId),
    );
  }

  /** What the sign-in request tells the bank about a phone; nothing in a browser. */
  getDeviceExtendInfoString(): string | undefined {
    if (!this.isMobile()) return undefined;
    const { AuthType, Version, Platform, OS, ID } = this.getDeviceExtendInfo();
    return `Device:PB;AuthType=${AuthType ?? ''};Version:${Version};Platform:${Platform};OS:${OS};ID:${ID};`;
  }

  getDeviceExtendInfo(): DeviceExtendInfo {
    const isMobile = this.isMobile();
    return {
      AuthType: isMobile ? this.DeviceAuthTypes : DeviceAuthType.MobilePIN,
      Version: this.Version,
      Platform: isMobile ? this.getDeviceOsName() : 'Android',
      OS: this.getDeviceOSVersion(),
      ID: this.getDeviceInfo().deviceId,
    };
  }
}
