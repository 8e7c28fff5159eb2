import { Provider } from '@angular/core';
import { EmulatedPhone, PhoneKind } from './emulated-phone';
import { PhoneScreen } from './phone-screen';
import { provideEmulatedDevice } from './provide-emulated-device';
import { receiveFromBank } from './sms-from-bank';
import { hasRoomForStand, showStand } from './stand';

declare global {
  interface Window {
    /** The emulated phone, for journeys and the panel beside the screen. */
    phone?: EmulatedPhone;
  }
}

/** Switches the phone on. A wide window shows it on a stand, where the application runs inside the phone's screen. */
export async function start(kind: PhoneKind): Promise<Provider[]> {
  if (window === window.top && hasRoomForStand()) {
    showStand(kind);
    // This page is the desk that the phone stands on: no application starts here.
    return new Promise<never>(() => undefined);
  }
  const phone = new EmulatedPhone(kind, new PhoneScreen());
  await phone.switchOn();
  window.phone = phone;
  window.parent.dispatchEvent(new CustomEvent('phone-switched-on', { detail: phone }));
  void receiveFromBank(phone);
  return provideEmulatedDevice(phone);
}
