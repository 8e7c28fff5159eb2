import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';

export function settingsButton(onClick: () => void): ButtonModel {
  return Object.assign(new ButtonModel('Перейти к настройкам'), { onClick });
}

/** Tells the client that the phone forbids notifications, and offers the way to its settings. */
export function askForPermission(modals: ModalService, button: ButtonModel, modifier?: string) {
  return modals.showConfirm(
    'Push-уведомления',
    button,
    null,
    'Для подключения Push-уведомлений включите разрешение уведомлений в настройках Вашего устройства',
    undefined,
    modifier,
  );
}
