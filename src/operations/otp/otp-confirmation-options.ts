import { InjectionToken, Type } from '@angular/core';
import type { OtpConfirmationComponent } from './otp-confirmation';
import type { OtpErrorModalComponent } from './otp-error-modal';
import { PlatformType } from './platform-type';

/** The two modals of the code flow, each loaded on first use. */
export interface OtpConfirmationModuleOptions {
  Component(): Promise<Type<OtpConfirmationComponent>>;
  Error(): Promise<Type<OtpErrorModalComponent>>;
  platformType: PlatformType.mobile;
}

// One file brings both: a lost connection must not keep the client from learning about it.
const modals = () => import('./otp-modals');

export const OTP_CONFIRMATION_MODULE_OPTIONS = new InjectionToken<OtpConfirmationModuleOptions>(
  'OTP_CONFIRMATION_MODULE_OPTIONS',
  {
    factory: () => ({
      Component: () => modals().then((file) => file.OtpConfirmationComponent),
      Error: () => modals().then((file) => file.OtpErrorModalComponent),
      platformType: PlatformType.mobile,
    }),
  },
);
