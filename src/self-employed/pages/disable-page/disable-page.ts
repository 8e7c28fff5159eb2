/*
 * Sends one of two orders, depending on the chosen type: leaving the tax regime or only unbinding
 * this bank as partner. While the order is out, the form gives way to a progress view and the back
 * hook answers false. Success replaces the page with the result, whereas an error or an end
 * without an answer brings the form back. The loading signal ties these together, as it also stops
 * a second order.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { goingOn } from '@bank/core/navigation/going-on';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { orderGuard } from '@bank/operations/order-guard';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SelfEmployedDisableFormModel } from '../../model/disable-form-model';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { SelfEmployedStateComponent } from '../../widgets/state-frame/state-frame';

/** Ends the service at this bank, or the tax regime with it. */
@Component({
  imports: [
    IonContent,
    NewHeaderComponent,
    RadioButtonControl,
    SelfEmployedStateComponent,
    SettingsPageCss,
    UiButtonComponent,
  ],
  template: `
    @if (loading()) {
      <ion-content class="white-page">
        <self-employed-state kind="process" heading="Операция выполняется">
          <p class="self-employed-state__text" role="status">
            В данный момент ФНС выполняет операцию.
          </p>
        </self-employed-state>
      </ion-content>
    } @else {
      <new-header label="Отключить сервис" [isNewLineLabel]="true" />
      <ion-content>
        <div class="settings-page" settings-page-shared-css>
          <div class="settings-page__card self-employed-disable">
            <radio-button-control
              disable-margin
              [model]="form.getControl('Type')"
              [form]="form.Form"
            />
          </div>
          <div class="settings-page__footer">
            <tv-ui-button [enabled]="form.Valid" (onClick)="apply()">Применить</tv-ui-button>
          </div>
        </div>
      </ion-content>
    }
  `,
  styles: '.self-employed-disable { padding: var(--gap-3) var(--gap-4); }',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedDisablePageComponent {
  private readonly _service = inject(SelfEmployedService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);
  private readonly _guard = orderGuard();
  private readonly _goOn = goingOn();

  protected readonly form = new SelfEmployedDisableFormModel();
  /** Until the result takes this page's place. */
  protected readonly loading = signal(false);

  /**
   * Registered once, but the callback reads loading() at each call, so its answer follows the
   * state of the order.
   */
  constructor() {
    onBack(() => !this.loading());
  }

  protected apply(): void {
    // The loading check comes before anything is sent, so a second tap during an order does
    // nothing.
    if (!this.form.Valid || this.loading()) return;
    // Only 'unregistration' ends the tax regime; any other valid type goes to postUnbindPartner().
    const isAll = this.form.toModel().Type === 'unregistration';
    this.loading.set(true);
    // Tells an order that was answered from a stream that completed without a value; both end in
    // complete.
    let isDone = false;
    this._guard
      .send(
        () => (isAll ? this._service.postUnRegistration() : this._service.postUnbindPartner()),
        {
          movesMoney: false,
          unknownAdvice: 'Откройте раздел «Самозанятые» ещё раз, прежде чем повторить.',
        },
      )
      .subscribe({
        // Loading is left on here, so the form does not flash up before the result takes the
        // page's place.
        next: () => {
          isDone = true;
          const result = `${SectionMain}/disable-success`;
          this._goOn(() => this._navigation.replace(result), 'Сервис отключён');
        },
        // No complete follows an error in RxJS, so the form has to be brought back here as well.
        error: (error: unknown) => {
          this.loading.set(false);
          this._modals.showError(error);
        },
        // After an answer isDone is true and the right side is skipped. Without one it is false,
        // so loading goes off and the client can try again.
        complete: () => isDone || this.loading.set(false),
      });
  }
}
