import { Component, computed, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { delay } from 'rxjs';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { openerState } from '@bank/core/navigation/opener-state';
import { HttpError } from '@bank/core/requests/http-error';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { CreditDocumentsComponent } from '@bank/loans/widgets/credit-documents/credit-documents';
import { remindOfResult } from '@bank/operations/reminders';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CreditCaseAgreementsFormModel } from '../../model/credit-case-agreements-form-model';
import { WhereCasesAre } from '../../model/credit-case-model';
import { CreditCaseTermsComponent } from '../../widgets/case-terms/credit-case-terms';
import { CreditCreateFormCss } from '../../widgets/shared-css/credit-css';
import { showAssignmentRights } from '../../widgets/signing-modals/assignment-rights-consent-modal';
import { DocumentsSignSuccessModalComponent } from './documents-sign-success-modal';
import { SigningPageBase } from './signing-page-base';

/** The documents of an approved loan, signed together with one code. */
@Component({
  imports: [
    CheckboxControl,
    CreditCaseTermsComponent,
    CreditCreateFormCss,
    CreditDocumentsComponent,
    InAppBrowserDirective,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    UiButtonComponent,
  ],
  templateUrl: './credit-documents-signing-page.html',
  styleUrl: '../../widgets/shared-css/credit-consents.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditDocumentsSigningPageComponent extends SigningPageBase {
  /** The step is counted only after the notice of the debt load. */
  protected readonly showStep = !!openerState<{ fromPdn: boolean }>()().fromPdn;
  protected readonly load = new Load(() => this.search.getCreditCase(this.id, true));
  /** To the assignment of the bank's claims, which the client may withhold. */
  protected readonly agreeAssignment = new CheckboxControlModel('AgreeAssignment', false, {
    hasNoContent: true,
  });
  protected readonly agreeTerms = new CheckboxControlModel('AgreeTerms', false, {
    required: true,
    hasNoContent: true,
  });
  protected readonly unsigned = computed(() => {
    const one = this.load.value();
    return one?.HasDocumentsToSign && !one.ContractSigned ? one : undefined;
  });
  /** The papers that both consents are about. */
  protected readonly agreements = computed(() => {
    const one = this.unsigned();
    return one && untracked(() => new CreditCaseAgreementsFormModel(one));
  });
  /** Of the last code; the next attempt begins with it. */
  private _sendSmsTrying = 0;
  private readonly _isOnDisplay = onDisplay();

  constructor() {
    super();
    this.load.load();
  }

  protected openAssignmentRightsModal(form: CreditCaseAgreementsFormModel): void {
    showAssignmentRights(this.modals, form);
  }

  protected sign(): void {
    const one = this.unsigned();
    if (!one || !this.agreeTerms.CurrentValue) return;
    const count = {
      firstTrying: this._sendSmsTrying,
      onSent: (trying: number) => void (this._sendSmsTrying = trying),
    };
    this.manager.signDocuments(one, this.agreeAssignment.CurrentValue, count).subscribe({
      next: ({ HINT }) => this._showSuccess(HINT),
      error: (error: HttpError) => {
        this.modals.showError(error);
        if (error.OutcomeUnknown) this.load.load();
      },
    });
  }

  /** A client who has gone elsewhere meanwhile stays there, and is only told. */
  private _showSuccess(hint: string | undefined): void {
    const isOnDisplay = this._isOnDisplay();
    const leave = (): void => (isOnDisplay ? this.toMain() : this.load.load());
    const title = 'Документы по кредиту подписаны';
    const modal = openModal(
      this.modals,
      DocumentsSignSuccessModalComponent,
      [title, hint, isOnDisplay ? 'На главную' : 'Ок'],
      AsResult,
    );
    if (!modal) return leave();
    remindOfResult(modal, title, WhereCasesAre);
    modal.end$.pipe(delay(0)).subscribe(leave);
    modal.content.submit.subscribe(modal.close);
  }
}
