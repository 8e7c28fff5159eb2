import { deviceSerialNumber } from '@bank/core/platform/device-serial-number';
import { DeviceKind, UserAgent } from './user-agent';

const deviceTypes: Record<DeviceKind, number> = {
  smartphone: 1,
  tablet: 2,
  wearable: 3,
  desktop: 5,
  other: 5,
};

/** The bank's number for this kind of device. */
export function deviceType({ kind }: UserAgent): number {
  return deviceTypes[kind];
}

/** What a sign-in tells the bank about the device: its identifier when it has one, else all about it. */
export function deviceData(
  agent: UserAgent,
  deviceInfo?: string,
  deviceId?: string,
): Record<string, string | number | undefined> {
  const serialNumber = deviceSerialNumber();
  if (deviceId) return { deviceId, deviceInfo };
  const { kind, device, system, systemVersion, browser } = agent;
  const name =
    kind === 'desktop' ? [system, systemVersion, browser].filter(Boolean).join(' ') : device;
  return {
    deviceName: name.trim() || 'defDevice',
    deviceOS: system || 'defOS',
    deviceOSVersion: systemVersion || undefined,
    deviceApplicationVersion: APP_VERSION,
    deviceType: deviceType(agent),
    deviceInfo,
    deviceSerialNumber: serialNumber,
  };
}
