/*
 * Checks what the service reports in its two modes, on a phone with given facts and in a browser.
 * The phone's values come straight from `DeviceFacts`, apart from the version and the sign-in
 * type, which callers write to the service beforehand.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { DeviceAuthType, PlatformMobileService } from './platform-mobile.service';

describe('PlatformMobileService', () => {
  it('describes a phone to the bank', async () => {
    const facts: DeviceFacts = {
      isPhone: true,
      platform: 'android',
      id: 'a1b2',
      model: 'Phone 5',
      system: 'Android',
      systemVersion: '11',
    };
    TestBed.configureTestingModule({ providers: [{ provide: DeviceFacts, useValue: facts }] });
    const platform = TestBed.inject(PlatformMobileService);
    platform.Version = '1.4.85';
    platform.DeviceAuthTypes = DeviceAuthType.MobilePIN;
    // "Android" comes from `system`, not from the lower-case `platform`, and "11" from
    // `systemVersion`.
    expect(platform.getDeviceExtendInfoString()).toBe(
      'Device:PB;AuthType=MobilePIN;Version:1.4.85;Platform:Android;OS:11;ID:a1b2;',
    );
    // `ready()` never completes; `firstValueFrom` settles on the first value and unsubscribes.
    expect(await firstValueFrom(platform.ready())).toEqual({
      deviceName: 'Phone 5',
      deviceId: 'a1b2',
    });
  });

  // No facts are provided here, so the default ones apply, and the first expectation pins them as
  // no phone.
  it('knows a browser by fixed values', async () => {
    const platform = TestBed.inject(PlatformMobileService);
    expect(platform.isMobile()).toBe(false);
    expect(platform.getDeviceExtendInfoString()).toBeUndefined();
    expect(platform.getDeviceInfo().deviceName).toBe('null-device2');
    expect(await firstValueFrom(platform.getDeviceId())).toBe(
      'd24cd75b-1735-248e-8c2c-ae696f4b1415',
    );
  });
});
