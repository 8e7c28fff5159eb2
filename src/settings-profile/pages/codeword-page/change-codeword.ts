/*
 * Collects a new code word in two fields and hands it to the parent through an output, without
 * calling the bank. The form model holds both fields and their checks; canSave joins those checks
 * with the isDKBO input and governs the button as well as submit. A validation service provided by
 * the component replaces one error text for the controls in its template.
 */
import { Component, inject, Injectable, input, output, ViewEncapsulation } from '@angular/core';
import { AnalyticsEventCategory, SecurityPageAction } from '@bank/core/statistics/analytics-events';
import { Tracker } from '@bank/core/statistics/tracker';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { ValidationService } from '@bank/forms/validation/validation.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewCodewordFormModel } from '../../model/codeword-form-models';

/**
 * Takes the place of ValidationService for this component and its children only. The length is
 * written into the text and not read from the error, so the message does not follow a changed
 * limit by itself.
 */
@Injectable()
class CodewordValidationMessageService extends ValidationService {
  override getValidatorErrorMessage(label: string, key: string, error: unknown): string {
    return key === 'minlength'
      ? 'Минимальная длина 3 символа'
      : super.getValidatorErrorMessage(label, key, error);
  }
}

/** Asks for a new code word; its page sends it. */
@Component({
  selector: 'change-codeword',
  imports: [TextControl, UiButtonComponent],
  providers: [{ provide: ValidationService, useClass: CodewordValidationMessageService }],
  template: `
    <div>
      <text-control size="l" [model]="form.NewCodeword" [form]="form.Form" />
      <text-control
        size="l"
        [model]="form.RepeatNewCodeword"
        [form]="form.Form"
        (keydown.enter)="submit()"
      />
    </div>
    <div class="settings-page__footer">
      <tv-ui-button [enabled]="canSave" (onClick)="submit()">Установить</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class ChangeCodewordComponent {
  /**
   * Defaults to true, so a parent that leaves the input out does not block saving.
   */
  readonly isDKBO = input(true);
  readonly chosen = output<string>();

  private readonly _tracker = inject(Tracker);
  protected readonly form = new NewCodewordFormModel();

  /**
   * The separate look at the value keeps an empty word out, whatever the other two checks say of
   * empty fields.
   */
  protected get canSave(): boolean {
    const { Valid, equalCodewords, NewCodeword } = this.form;
    return Valid && equalCodewords && !!NewCodeword.getValue() && this.isDKBO();
  }

  /**
   * Enter in the second field comes here without passing through the button, so the check is made
   * again.
   */
  protected submit(): void {
    if (!this.canSave) return;
    this._tracker.trackEvent(
      AnalyticsEventCategory.securityPageActions,
      SecurityPageAction.addCodewordButtonClick,
    );
    this.chosen.emit(this.form.toModel().NewCodeword);
  }
}
