/*
 * Shows the text of the consent and, when asked to, the radio buttons that give it, together with
 * the form's error. The form belongs to the opener and is shared, so a choice made here is at once
 * the page's own. The helper function opens the modal for reading only; an opener that wants the
 * choice passes true as the second argument.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { CreditCaseAgreementsFormModel } from '../../model/credit-case-agreements-form-model';

/** The consent to the assignment of the bank's claims in full; with the choice, it is also given here. */
@Component({
  selector: 'assignment-rights-consent-modal',
  imports: [AlertComponent, RadioButtonControl],
  template: `
    @if (formModel(); as form) {
      <h1 class="modal__title">{{ modalTitle }}</h1>
      <div class="modal__content">
        <p class="modal__text">{{ confirmText }}</p>
        @if (showChoice()) {
          <radio-button-control [model]="form.AssignmentRightsConfirm" [form]="form.Form" />
          @if (form.isError) {
            <tv-alert type="error" withIcon [disabledParts]="['Header', 'Aside']">{{
              form.errorText
            }}</tv-alert>
          }
        }
      </div>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AssignmentRightsConsentModalComponent extends ModalComponentBase {
  /** The first letter is a Latin one, as the bank writes it. */
  protected readonly modalTitle =
    'Cогласие на уступку Банком третьим лицам прав (требований) по договору';
  /**
   * Plain text in a single paragraph: the pieces are joined with spaces, so each one but the last
   * has to end with a space.
   */
  protected readonly confirmText =
    'Заемщик предоставляет Банку право передавать свои права (требования) по договору потребительского кредита ' +
    'юридическому лицу, осуществляющему профессиональную деятельность по предоставлению потребительских займов, ' +
    'юридическому лицу, осуществляющему деятельность по возврату просроченной задолженности физических лиц ' +
    'в качестве основного вида деятельности, специализированному финансовому обществу или физическому лицу, ' +
    'указанному в письменном согласии заемщика, полученном Банком после возникновения у заемщика просроченной ' +
    'задолженности. О состоявшейся передаче прав (требований) заемщик уведомляется в течение пяти дней с даты ' +
    'передачи способом, установленным индивидуальными условиями договора, ' +
    'в порядке, установленном требованиями действующего законодательства РФ.';
  /**
   * Null until initialize runs, which keeps the whole template empty and lets it read the form
   * without further checks.
   */
  protected readonly formModel = signal<CreditCaseAgreementsFormModel | null>(null);
  /**
   * Guards the error alert as well as the radio buttons, so without the choice an error on the
   * form is not shown here.
   */
  protected readonly showChoice = signal(false);

  /**
   * The flag is optional and false by default, so an opener that passes the form alone gets the
   * text without the choice.
   */
  override initialize(formModel: CreditCaseAgreementsFormModel, showChoice = false): void {
    // Clears what an earlier attempt left on the shared form, so that the modal does not open with
    // an old error. The page sees the same reset, because it holds the same object.
    formModel.isError = false;
    formModel.errorText = '';
    // Comes after the reset, so the form is handed to the template with its error already cleared.
    this.formModel.set(formModel);
    this.showChoice.set(showChoice);
  }
}

/** The text alone: the consent is given on the page. */
export function showAssignmentRights(
  modals: ModalService,
  form: CreditCaseAgreementsFormModel,
): void {
  // Passes only the form, which leaves showChoice at false. The result of the modal is not used,
  // as there is nothing to answer.
  openModal(modals, AssignmentRightsConsentModalComponent, [form]);
}
