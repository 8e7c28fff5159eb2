import {
  Component,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { amountSign } from '@bank/forms/controls/amount-control/amount-sign';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { CreditCreateSliderControlModel } from '@bank/forms/model/credit-create-slider-control-model';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { CreditCreateAgreementStepModel } from '../../model/credit-create-agreement-step-model';
import { CreditCreateStepModel } from '../../model/credit-create-step-model';
import { TitleWithHintComponent } from '../../widgets/title-with-hint/title-with-hint';

/** The end of a step: its consents, and the way on. */
@Component({
  selector: 'credit-step-actions',
  imports: [AlertComponent, CheckboxControl, TitleWithHintComponent, UiButtonComponent],
  template: `
    @let step = model();
    @if (consents().length) {
      <div class="credit-create-form__action-agreements">
        @for (consent of consents(); track consent) {
          @if (consent.Visible) {
            <checkbox-control
              class="credit-create-form__action-agreements-field"
              data-layout-whole-line
              [model]="consent"
              [form]="step.Form"
            >
              <title-with-hint [title]="consent.title ?? ''" [hint]="consent.hint" />
            </checkbox-control>
          }
        }
      </div>
    }
    <div class="credit-create-form__action">
      <ng-content />
      @if (isShowFormValidationMessage() && !step.isValid) {
        <tv-alert
          class="credit-create-form__validation-message"
          animate.enter="soft-height-enter"
          animate.leave="soft-height-leave"
          type="error"
          withIcon
          [disabledParts]="['Header', 'Aside']"
          >Проверьте правильность заполнения формы</tv-alert
        >
      }
      @if (!enabled() && step.advice; as advice) {
        <p class="credit-create-form__advice">{{ advice }}</p>
      }
      <tv-ui-button
        [enabled]="enabled() || (isPressed() && step.loading)"
        [loading]="isAwaited()"
        (pointerdown)="press()"
        (click)="isPressed.set(false)"
        (onClick)="tap()"
        >Продолжить</tv-ui-button
      >
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditStepActionsComponent {
  readonly model = input.required<CreditCreateStepModel>();
  readonly enabled = input(true);
  readonly nextStepClick = output();
  /** The client wanted to go on, and could not. */
  readonly refused = output();

  protected readonly isShowFormValidationMessage = signal(false);
  /** A button that is disabled between a mouse's press and its release gets no click. */
  protected readonly isPressed = signal(false);
  /** The client has gone on, and the step still waits for the bank. */
  protected readonly isAwaited = signal(false);
  private readonly _toasts = inject(ToastsService);
  /** The sums that the client has before her. A tap that leaves a field may change some. */
  private _seen: readonly string[] = [];

  constructor() {
    effect(() => {
      const sums = this._sums();
      if (!this.isPressed()) this._seen = sums;
    });
    effect(() => {
      if (!this.isAwaited() || this.model().loading) return;
      this.isAwaited.set(false);
      if (this.enabled()) untracked(() => this.toNextStep());
    });
  }

  protected consents() {
    const step = this.model();
    return step instanceof CreditCreateAgreementStepModel ? step.agreementControls : [];
  }

  protected press(): void {
    this.isPressed.set(this.enabled());
    this._seen = this._sums();
  }

  /** Nobody applies for a sum that she has not seen. */
  protected tap(): void {
    const changed = this._sums().filter((sum) => !this._seen.includes(sum));
    if (changed.length)
      this._toasts.showToast(`Изменено по условиям программы. ${changed.join(', ')}`);
    else this.toNextStep();
  }

  toNextStep(): void {
    const step = this.model();
    // The tap that leaves a field has the bank compute the step anew.
    if (step.loading) {
      this.isAwaited.set(true);
      return;
    }
    step.markAsTouched();
    this.isShowFormValidationMessage.set(!step.isValid);
    if (step.isValid) this.nextStepClick.emit();
    else this.refused.emit();
  }

  private _sums(): string[] {
    return this.model().genericControls.flatMap((one) =>
      one instanceof CreditCreateSliderControlModel && one.Visible
        ? `${one.Label}: ${one.getInputValue()} ${amountSign(one.Currency)}`
        : [],
    );
  }
}
