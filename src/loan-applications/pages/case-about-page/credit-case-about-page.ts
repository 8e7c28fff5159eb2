import {
  Component,
  computed,
  inject,
  linkedSignal,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Observable } from 'rxjs';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { HttpError } from '@bank/core/requests/http-error';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { CreditDocumentsComponent } from '@bank/loans/widgets/credit-documents/credit-documents';
import { remindOfResult } from '@bank/operations/reminders';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditCaseSearchService } from '../../credit-case-search.service';
import { CreditSigningManagerService } from '../../credit-signing-manager.service';
import { CreditCaseAgreementsFormModel } from '../../model/credit-case-agreements-form-model';
import { CreditCaseModel, WhereCasesAre } from '../../model/credit-case-model';
import { CreditCaseTermsComponent } from '../../widgets/case-terms/credit-case-terms';
import { CreditDetailsCss } from '../../widgets/shared-css/credit-css';
import { showAssignmentRights } from '../../widgets/signing-modals/assignment-rights-consent-modal';
import { CreditSignResultModalComponent } from '../../widgets/signing-modals/credit-sign-result-modal';

/** The documents of an application; of a contract that the bank offers, also its conclusion. */
@Component({
  imports: [
    AlertComponent,
    CheckboxControl,
    CreditCaseTermsComponent,
    CreditDetailsCss,
    CreditDocumentsComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    UiButtonComponent,
  ],
  templateUrl: './credit-case-about-page.html',
  styleUrls: ['../../widgets/shared-css/credit-consents.scss', './credit-case-about-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class CreditCaseAboutPageComponent {
  private readonly _manager = inject(CreditSigningManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _search = inject(CreditCaseSearchService);
  /** How many codes have gone out; the next attempt counts on. */
  private _sendSmsTrying = 0;

  private _hasEntered = false;

  protected readonly load = new Load(() => this._read());
  protected readonly creditCase = this.load.value;
  /** One for the whole page: the case may come anew while the client is ticking its boxes. */
  protected readonly formModel = linkedSignal<
    CreditCaseModel | undefined,
    CreditCaseAgreementsFormModel | undefined
  >({
    source: this.creditCase,
    computation: (one, before) =>
      before?.value ?? (one && untracked(() => new CreditCaseAgreementsFormModel(one))),
  });
  protected readonly loading = this._manager.isBusy;
  /** The bank has taken the signature, whatever its lists say yet. */
  protected readonly isCreditCaseSigned = signal(false);
  protected readonly isSigned = computed(
    () => this.isCreditCaseSigned() || !!this.creditCase()?.ContractSigned,
  );
  protected readonly showFormWithButton = computed(
    () => !!this.creditCase()?.IsContract && !this.isSigned(),
  );
  /** The bank has turned the application down: nothing more comes of it. */
  protected readonly isRefused = computed(() => {
    const one = this.creditCase();
    return !!one && !one.IsContract && one.StatusCss === 'error';
  });
  protected readonly notice = computed(() => {
    const { IsContract, ExpDate, Status } = this.creditCase() ?? {};
    if (this.isRefused()) return Status;
    if (this.isSigned()) {
      return IsContract
        ? 'Подписанные Вами индивидуальные условия договора потребительского кредита направлены в Банк. Денежные средства будут предоставлены Вам не позднее следующего рабочего дня.'
        : 'Заявка успешно подписана';
    }
    if (!IsContract) {
      return 'Заявка принята. После обработки заявки кредитным специалистом в данном разделе можно будет подтвердить с помощью смс кредитный договор, либо с Вами свяжется специалист Банка для уточнения деталей заявки';
    }
    return ExpDate
      ? `Банк «ЛЮВ» (АО) (далее – Банк) предлагает Вам заключить договор потребительского кредита на условиях, указанных в настоящих Индивидуальных условиях договора потребительского кредита. Предложение Банка (оферта) заключить договор на указанных условиях действительно в течение 5 рабочих дней – до ${formatDateDots(ExpDate)} г. включительно`
      : '';
  });

  constructor() {
    this.load.load();
  }

  /** The bank may have drawn the papers up anew, perhaps at the client's wish. */
  ionViewWillEnter(): void {
    if (this._hasEntered && !this.loading()) this.load.load();
    this._hasEntered = true;
  }

  openAssignmentRightsModal(form: CreditCaseAgreementsFormModel): void {
    showAssignmentRights(this._modals, form);
  }

  submit(): void {
    const [one, form] = [this.creditCase(), this.formModel()];
    if (!one || !form?.isAgreeRules || !this.showFormWithButton()) return;
    const count = {
      firstTrying: this._sendSmsTrying + 1,
      onSent: (trying: number) => void (this._sendSmsTrying = trying),
    };
    this._manager.concludeContract(one, form.AssignmentRights.CurrentValue, count).subscribe({
      next: () => {
        this.isCreditCaseSigned.set(true);
        this.load.load();
        this.showResultModal(true, one.IsContract);
      },
      error: (error: HttpError) => {
        this._modals.showError(error);
        if (error.OutcomeUnknown) this.load.load();
      },
    });
  }

  showResultModal(isSuccess: boolean, isContract: boolean): void {
    const given: [boolean, boolean] = [isSuccess, isContract];
    const result = openModal(this._modals, CreditSignResultModalComponent, given, AsResult);
    if (!result) return;
    result.content.submit.subscribe(result.close);
    remindOfResult(result, 'Документы успешно подписаны', WhereCasesAre);
  }

  /** The kept lists serve once: a later reading is about what has changed. */
  private _read(): Observable<CreditCaseModel | undefined> {
    return this._search.getCreditCase(this._route.snapshot.paramMap.get('id'), this.load.hasEnded);
  }
}
