import { InjectionToken, Type } from '@angular/core';
import type { MeToMeInvoiceModalComponent } from './widgets/me-to-me-invoice-modal/me-to-me-invoice-modal';
import type { MeToMePermissionModalComponent } from './widgets/me-to-me-permission-modal/me-to-me-permission-modal';

interface ModalOptions<Modal> {
  Component(): Promise<Type<Modal>>;
}

/** The modal that lets a bank take money without asking each time; loaded on use. */
export const ME_TO_ME_MODULE_OPTIONS = new InjectionToken<
  ModalOptions<MeToMePermissionModalComponent>
>('ME_TO_ME_MODULE_OPTIONS', {
  factory: () => ({
    Component: () =>
      import('./widgets/me-to-me-permission-modal/me-to-me-permission-modal').then(
        (file) => file.MeToMePermissionModalComponent,
      ),
  }),
});

/**
 * The modal of another bank's request; loaded on use. The question that follows its payment comes
 * along: fetched only then, it would come late, over whatever the client has gone on to.
 */
export const ME_TO_ME_INVOICE_MODULE_OPTIONS = new InjectionToken<
  ModalOptions<MeToMeInvoiceModalComponent>
>('ME_TO_ME_INVOICE_MODULE_OPTIONS', {
  factory: () => ({
    Component: async () => {
      const [file] = await Promise.all([
        import('./widgets/me-to-me-invoice-modal/me-to-me-invoice-modal'),
        import('./widgets/me-to-me-permission-modal/me-to-me-permission-modal'),
      ]);
      return file.MeToMeInvoiceModalComponent;
    },
  }),
});
