import { InjectionToken, Type } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';

export interface UserModuleOptions {
  /** Loads the dialog that warns of the session's end; its `initialize` takes the seconds left. */
  sessionWarningComponent: () => Promise<Type<ModalComponentBase<void>>>;
}

export const USER_MODULE_OPTIONS = new InjectionToken<UserModuleOptions>('USER_MODULE_OPTIONS', {
  factory: () => ({
    sessionWarningComponent: () =>
      import('./widgets/session-warning/session-warning').then(
        (file) => file.SessionWarningModalComponent,
      ),
  }),
});
