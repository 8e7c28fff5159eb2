/*
 * Shows a dialog whose icon, title and button text depend on the kind of biometrics the opener
 * passes to initialize. The kind is a signal and the texts are looked up from it, so the view
 * follows a single value. Confirming submits that same kind, while cancelling sends undefined.
 */
import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

export enum BiometricOfferType {
  biometric = 'biometric',
  /** The phone could check, but knows no finger or face. */
  notReady = 'notReady',
  touchID = 'touchID',
  faceID = 'faceID',
}

/**
 * The Record type demands an entry for each kind, so a new enum member does not compile until it
 * has one. The parts of an entry are optional: notReady has no iconPath, and its dialog is drawn
 * without the round badge.
 */
const OFFERS: Record<BiometricOfferType, { iconPath?: string; title?: string; action?: string }> = {
  biometric: {
    iconPath: 'sprite.svg#biometric',
    title: 'Использовать биометрические данные для входа в приложение?',
    action: 'Установить',
  },
  notReady: { title: 'Настройте параметры быстрого входа в приложение', action: 'Настроить' },
  touchID: { iconPath: 'sprite.svg#touch_ID' },
  faceID: { iconPath: 'sprite.svg#face_ID' },
};

/** Offers the sign-in by finger or face. It submits its kind, and its opener carries the offer out. */
@Component({
  selector: 'offer-set-biometric',
  imports: [SvgComponent, UiButtonComponent],
  template: `
    <div class="modal__content">
      @if (offer().iconPath; as iconPath) {
        <div class="offer-set-biometric__badge">
          <tv-svg svg_xl without-hover [iconPath]="iconPath" />
        </div>
      }
      <h2 class="modal__title">{{ offer().title }}</h2>
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="submit.next(kind())">{{
        offer().action
      }}</tv-ui-button>
      <tv-ui-button class="modal__controls" type="link" (onClick)="cancel.next(undefined)"
        >Отмена</tv-ui-button
      >
    </div>
  `,
  styles: `
    .offer-set-biometric__badge {
      display: grid;
      place-items: center;
      width: 88px;
      height: 88px;
      margin: -16px auto var(--gap-6);
      border-radius: 50%;
      background: var(--accent-soft);
      color: var(--accent-strong);

      + .modal__title {
        text-align: center;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class OfferSetBiometricComponent extends ModalComponentBase<BiometricOfferType> {
  /**
   * Holds a valid kind from the start, so the lookup below finds an entry even before initialize
   * runs.
   */
  protected readonly kind = signal(BiometricOfferType.biometric);
  protected readonly offer = computed(() => OFFERS[this.kind()]);

  /**
   * Changing the kind is enough: the computed offer follows, and the button submits the new value.
   */
  override initialize(kind: BiometricOfferType): void {
    this.kind.set(kind);
  }
}
