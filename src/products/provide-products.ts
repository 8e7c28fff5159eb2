import { Provider } from '@angular/core';
import { CabinetProductActionService } from '@bank/cards/cabinet-product-action.service';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { TOGGLE_NOTIFICATION_MODAL } from '@bank/settings-profile/toggle-notification-modal';
import { CabinetProductOptions } from './cabinet-product-options';
import { ProductActionHandler } from './product-action-handler';

const toggleNotificationsModal = () =>
  import('@bank/cards/widgets/notification-modals/toggle-notifications-modal').then(
    (file) => file.ToggleNotificationsModalComponent,
  );

/** For the routes of the cabinet: what its screens and pickers ask about products. */
export function provideProducts(): Provider[] {
  return [
    { provide: ProductOptions, useExisting: CabinetProductOptions },
    { provide: ProductActionHandler, useExisting: CabinetProductActionService },
    { provide: TOGGLE_NOTIFICATION_MODAL, useValue: { component: toggleNotificationsModal } },
  ];
}
