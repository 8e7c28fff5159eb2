import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { onBack } from '@bank/core/navigation/back-hooks';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { whenStillHere } from '@bank/core/navigation/when-still-here';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { readerAhead } from '@bank/files/viewer/reader-ahead';
import { ValidationService } from '@bank/forms/validation/validation.service';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { CreditBase64File, CreditCaseCreationResult } from '@bank/loans/model/credit-case-results';
import { CreditServiceProduct } from '@bank/loans/model/credit-rate-models';
import { remindOfResult } from '@bank/operations/reminders';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { AddressLookupService } from '../../address-lookup.service';
import { CreditCommissionsService } from '../../credit-commissions.service';
import { CreditCreateFormManagerService } from '../../credit-create-form-manager.service';
import { CreditCreateValidationService } from '../../credit-create-validation.service';
import { CreditTermsService } from '../../credit-terms.service';
import { CreditCreateStepTitles } from '../../model/credit-anketa-vocabulary';
import { WhereCasesAre } from '../../model/credit-case-model';
import { CreditCreateAddressesStepModel } from '../../model/credit-create-addresses-step-model';
import { CreditCreateFormModel } from '../../model/credit-create-form-model';
import { CreditCreateProgramStepModel } from '../../model/credit-create-program-step-model';
import { CreditCreateOverallStepModel } from '../../model/credit-create-steps';
import { CreditCreateSuccessModalComponent } from './credit-create-success-modal';
import { CreditFieldsStepComponent } from './credit-fields-step';
import { ScheduleTerms } from './credit-figures';
import { CreditCreateOverallStepComponent } from './credit-overall-step';
import { CreditCreateProgramStepComponent } from './credit-program-step';

/** An application step by step, then its document to be read and signed. */
@Component({
  selector: 'credit-create-form',
  imports: [
    AlertComponent,
    CreditCreateOverallStepComponent,
    CreditCreateProgramStepComponent,
    CreditFieldsStepComponent,
    LoaderComponent,
    PdfPagesComponent,
    UiButtonComponent,
  ],
  templateUrl: './credit-create-form.html',
  encapsulation: ViewEncapsulation.None,
  providers: [
    AddressLookupService,
    CreditCommissionsService,
    CreditTermsService,
    { provide: ValidationService, useClass: CreditCreateValidationService },
  ],
})
export class CreditCreateFormComponent implements OnInit {
  readonly model = input.required<CreditCreateFormModel>();
  readonly stepFormChanged = output();

  private readonly _addresses = inject(AddressLookupService);
  private readonly _commissions = inject(CreditCommissionsService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly _injector = inject(Injector);
  private readonly _manager = inject(CreditCreateFormManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _programs = inject(CreditProgramService);
  private readonly _router = inject(Router);
  private readonly _terms = inject(CreditTermsService);
  private readonly _whenStillHere = whenStillHere();
  private readonly _untilPageLeft = untilPageLeft();

  /** The document to sign; with it, the signing view stands in place of the steps. */
  protected readonly signPdf = signal<CreditBase64File | null>(null);
  /** What could not be read can't be signed. */
  protected readonly documentView = signal<'awaited' | 'shown' | 'failed'>('awaited');
  private readonly _reading = busy();
  protected readonly loading = computed(() => this._reading() || this._manager.isSubmitting());

  protected readonly programStep = computed(() => this._active(CreditCreateProgramStepModel));
  protected readonly overallStep = computed(() => this._active(CreditCreateOverallStepModel));
  /** None or one: each step gets a component of its own. */
  protected readonly fieldsSteps = computed(() =>
    this.programStep() || this.overallStep() ? [] : [this.model().getActiveStep() ?? []].flat(),
  );
  /** Signing is the last step. */
  protected readonly total = computed(() => this.model().steps.length + 1);
  protected readonly number = computed(() =>
    this.signPdf() ? this.total() : this.model().serialNumberOfActiveStep,
  );
  protected readonly title = computed(() => {
    const step = this.model().getActiveStep();
    if (this.signPdf()) return 'Подписание заявления';
    return step && CreditCreateStepTitles[step.stepName];
  });

  constructor() {
    onBack(() => this._stepBack());
    readerAhead();
  }

  ngOnInit(): void {
    const step = this.model().step(CreditCreateProgramStepModel);
    if (step) this._terms.follow(step);
    this._startStep();
  }

  toNextStep(): void {
    const form = this.model();
    const terms = form.getActiveStep();
    if (this.loading() || terms?.loading) return;
    if (terms instanceof CreditCreateProgramStepModel) {
      if (this._terms.load.hasFailed) return;
      form.creditProgramDto = terms.toInfoStepDto();
    }
    if (form.serialNumberOfActiveStep < form.steps.length) {
      this._show(form.serialNumberOfActiveStep + 1);
    } else {
      this._run(this._manager.getSignPdf(form), (document) => {
        this.documentView.set('awaited');
        this.signPdf.set(document);
        this._tellStep();
      });
    }
  }

  submit(): void {
    if (this.documentView() !== 'shown' || this.loading()) return;
    this._manager.submit(this.model()).subscribe({
      next: (created) => this.showCreditCreateSuccessModal(created),
      error: (error: HttpError) => {
        this._modals.showError(error);
        if (error.OutcomeUnknown) this._leaveSent();
      },
    });
  }

  showPaymentSchedule({ sum, term, rate }: ScheduleTerms): void {
    const { programId } = this.model().creditProgram;
    this._run(
      this._programs
        .doGetCreditSchedule(programId, { sum, term, rate })
        .pipe(this._untilPageLeft()),
      ({ base64, filename }) => this._pdf.showPdfBase64(base64, filename),
    );
  }

  showCreditProductServiceInfo({ id }: CreditServiceProduct): void {
    const step = this.model().step(CreditCreateProgramStepModel);
    if (!step) return;
    const rate = step.selectedRateItem?.service?.find((service) => service.id === id)?.rate;
    const service = {
      product: id ?? null,
      productId: id ?? null,
      chosenRate: rate === undefined ? undefined : String(rate),
    };
    const info$ = this._programs
      .getCreditProductServiceInfo(step.wish, service)
      .pipe(this._untilPageLeft());
    this._run(info$, (info) => {
      this._manager.setRateInfoModel(info);
      void this._router.navigate([
        '/cabinet/main/credit-create-list',
        this.model().creditProgram.programId,
        'create-order',
        'choose-rate-info',
      ]);
    });
  }

  /**
   * The finished form goes at once, behind the modal: whatever closes that finds the main page. A
   * client who has gone elsewhere meanwhile stays there.
   */
  showCreditCreateSuccessModal(created: CreditCaseCreationResult): void {
    const modal = openModal(this._modals, CreditCreateSuccessModalComponent, undefined, AsResult);
    if (modal) {
      modal.content.initialize(created, modal.onClose);
      remindOfResult(modal, 'Заявка успешно отправлена', WhereCasesAre);
    }
    this._leaveSent();
  }

  /** The bank has the application, or may have it: nobody may send it again. */
  private _leaveSent(): void {
    this.model().isSent = true;
    this._whenStillHere(() => {
      void this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
    });
  }

  /** One step back; from the first one the client leaves. */
  private _stepBack(): boolean {
    if (this.loading()) return false;
    if (this.signPdf()) {
      this.signPdf.set(null);
      this._tellStep();
      return false;
    }
    const number = this.model().serialNumberOfActiveStep;
    if (number > 1) this._show(number - 1);
    return number <= 1;
  }

  private _show(number: number): void {
    this.model().changeStep(number);
    this._startStep();
    this._tellStep();
  }

  /** The button that had the focus has gone with its step: a screen reader goes on at the new heading. */
  private _tellStep(): void {
    this.stepFormChanged.emit();
    const toHeading = () => this._heading().nativeElement.focus({ preventScroll: true });
    afterNextRender(toHeading, { injector: this._injector });
  }

  private _startStep(): void {
    const form = this.model();
    const step = form.getActiveStep();
    if (step instanceof CreditCreateAddressesStepModel) {
      this._addresses.start(step, form.prefillList);
    }
    if (step instanceof CreditCreateOverallStepModel) this._commissions.show(form, step);
  }

  private _active<Step>(kind: abstract new (...parts: never[]) => Step): Step | undefined {
    const step = this.model().getActiveStep();
    return step instanceof kind ? step : undefined;
  }

  /** A read of the form: its answer is for nobody once the form has gone. */
  private _run<Value>(read$: Observable<Value>, next: (value: Value) => void): void {
    const reading = read$.pipe(this._reading.during()).subscribe({
      next,
      error: (error: unknown) => this._modals.showError(error),
    });
    this._destroyed.onDestroy(() => reading.unsubscribe());
  }
}
