/*
 * Gathers the facts about the phone into one plain object.
 */
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';
import { DeviceFacts } from '../device-facts';

/** Asks the phone once, before the application starts. */
export async function readDeviceFacts(): Promise<DeviceFacts> {
  // Both questions go out together, and if either fails, the whole reading fails.
  const [{ identifier }, { model, osVersion }] = await Promise.all([
    Device.getId(),
    Device.getInfo(),
  ]);
  // Whatever isn't "ios" counts as Android, even "web".
  const platform = Capacitor.getPlatform() === 'ios' ? 'ios' : 'android';
  return {
    isPhone: true,
    platform,
    id: identifier,
    model,
    system: platform === 'ios' ? 'iOS' : 'Android',
    systemVersion: osVersion,
  };
}
