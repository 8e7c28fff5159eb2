import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import {
  OnboardingPopupModel,
  OnboardingScreen,
} from '@bank/core/onboarding/onboarding-popup-model';
import { ONBOARDING_WAS_SHOWN } from '../../model/prompt-marks';
import { StoriesPreviewComponent } from './stories-preview';

/**
 * Plays the screens of the first entry, and raises `cancel` at every end of its own. Opened with the
 * classes "modal_full modal-onboarding"; marking the entries as viewed is up to the opener.
 */
@Component({
  selector: 'my-app',
  imports: [StoriesPreviewComponent],
  template: `
    @if (slides().length) {
      <app-stories-preview [slides]="slides()" (popupOpen)="cancel.next($event)" />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StoriesModalComponent extends ModalComponentBase {
  protected readonly slides = signal<OnboardingScreen[]>([]);

  override initialize(list: readonly OnboardingPopupModel[] | undefined): void {
    sessionStorage.setItem(ONBOARDING_WAS_SHOWN, 'true');
    const screens = list?.at(0)?.Screen ?? [];
    this.slides.set(screens.filter(({ show, showNew }) => show === 'true' || showNew === 'true'));
    // The opener may begin to listen only after this call.
    if (!this.slides().length) queueMicrotask(() => this.cancel.next(true));
  }
}
