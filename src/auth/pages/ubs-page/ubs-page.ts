/*
 * Leads an identified person from the questionnaire to a signed statement. The secret in the query
 * names the person in the requests: it loads the questionnaire, goes into the statement, and
 * accompanies the signature and the completion. The visible step is never set directly but derived
 * from three signals: the loaded questionnaire, the document and the mark of completion. Each
 * stage opens a session first, except a repeated completion after the signature was taken, and
 * submitting and signing both pass through one guard.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, filter, map, Observable, of, switchMap, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { whileShown } from '@bank/core/navigation/while-shown';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { HttpError } from '@bank/core/requests/http-error';
import { reasonOf } from '@bank/core/requests/reason-of';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { orderGuard } from '@bank/operations/order-guard';
import { OtpConfirmationManagerService } from '@bank/operations/otp/otp-confirmation-manager.service';
import { PageLeaving } from '@bank/operations/page-leaving';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { UbsQuestionnaireFormModel } from '../../model/ubs-questionnaire-form-model';
import { UbsQuestionnaireModel } from '../../model/ubs-questionnaire-model';
import { tellSessionEnd } from '../../tell-session-end';
import { UbsRegistrationService } from '../../ubs-registration.service';
import { UserService } from '../../user.service';
import {
  UnifiedBiometricSystemContractComponent,
  UnifiedBiometricSystemSuccessComponent,
} from './ubs-contract';
import { UnifiedBiometricSystemFormComponent } from './ubs-form';

/**
 * `Loading` and `Form` share the template's default branch, where the load view shows the waiting,
 * the failure or the form. Only the other two have branches of their own.
 */
export enum UbsStep {
  Loading = 'Loading',
  Form = 'Form',
  Contract = 'Contract',
  Success = 'Success',
}

const NO_ADDRESS = 'Ошибка получения данных. Необходимо обратиться в отделение Банка';
const UNKNOWN_ADVICE = 'Повторите попытку. Если ошибка повторится, обратитесь в отделение Банка.';

/** Makes a client of a person whom the biometric system has identified. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SettingsPageCss,
    UnifiedBiometricSystemContractComponent,
    UnifiedBiometricSystemFormComponent,
    UnifiedBiometricSystemSuccessComponent,
  ],
  template: `
    <new-header label="Страница подтверждения данных" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        @switch (step()) {
          @case ('Contract') {
            <unified-biometric-system-contract
              [docBase64]="docBase64()"
              (signStatement)="signStatement()"
            />
          }
          @case ('Success') {
            <unified-biometric-system-success />
          }
          @default {
            <tv-load
              page
              class="settings-page__body"
              shape="fields"
              [failed]="reasonOf(questionnaire.error()) || noData"
              [of]="questionnaire"
            >
              @if (questionnaire.value(); as model) {
                <unified-biometric-system-form [model]="model" (submitForm)="submitForm()" />
              }
            </tv-load>
          }
        }
      </div>
    </ion-content>
    <loader typeBg="blur" [loading]="guard.isBusy()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class UnifiedBiometricSystemPageComponent {
  private readonly _route = inject(ActivatedRoute);
  private readonly _location = inject(Location);
  private readonly _user = inject(UserService);
  private readonly _requests = inject(UbsRegistrationService);
  private readonly _codes = inject(OtpConfirmationManagerService);
  private readonly _leaving = inject(PageLeaving);
  private readonly _modals = inject(ModalService);
  private readonly _isShown = whileShown();

  /**
   * Shared by both orders, and its busy state drives the blurred loader over the whole page.
   */
  protected readonly guard = orderGuard();
  protected readonly noData = NoAnswerText;
  protected readonly reasonOf = reasonOf;
  protected readonly questionnaire = new Load(() => this._readQuestionnaire());
  protected readonly docBase64 = signal<string | undefined>(undefined);
  private readonly _isComplete = signal(false);
  /**
   * The latest stage is tested first, because earlier signals keep their values: after completion
   * the document and the questionnaire are still there, and the opposite order would stay on the
   * form.
   */
  protected readonly step = computed(() => {
    if (this._isComplete()) return UbsStep.Success;
    if (this.docBase64()) return UbsStep.Contract;
    return this.questionnaire.value() ? UbsStep.Form : UbsStep.Loading;
  });
  /** The bank has taken the code: the next press must not sign again. */
  private _isSigned = false;

  constructor() {
    tellSessionEnd();
    const navigation = inject(NavController);
    onBack(() => {
      // The page before would identify the new client once more.
      if (this._isComplete()) void navigation.navigateBack('/account/login');
      // Until completion the hook answers true and navigates nowhere itself. Afterwards it answers
      // false, having already started its own way to the sign-in page.
      return !this._isComplete();
    });
    this.questionnaire.load();
  }

  private get _secret(): string {
    // Read from the route each time and not stored. Without the parameter it is an empty string.
    return this._route.snapshot.queryParamMap.get('res_secret') ?? '';
  }

  protected submitForm(): void {
    const form = this.questionnaire.value();
    if (!form) return;
    // Built before the order starts, so the code word that is checked and the statement that is
    // created come from the same snapshot of the form.
    const statement = form.toModel().toDto(this._secret, form.dadataValue);
    // The code word is checked before the statement is created, so a refused word leaves no
    // statement behind. Creation answers with a file identifier, which fetches the document.
    // `present` stands after both, so an empty identifier requests no file and an empty document
    // does not count as success.
    this._send(() =>
      this._user.createSession().pipe(
        switchMap(() => this._requests.checkCodeWord(statement.code_word)),
        switchMap(() => this._requests.createDKBO(statement)),
        map(present),
        switchMap((fileUUID) => this._requests.getFile({ res_secret: this._secret, fileUUID })),
        map(present),
      ),
    ).subscribe({
      // Setting the document is what moves the page on to the contract.
      next: (content) => this.docBase64.set(content),
      error: (error: unknown) => this._modals.showError(error),
    });
  }

  protected signStatement(): void {
    const idClient = String(this.questionnaire.value()?.data.Id);
    const res_secret = this._secret;
    this._send(() =>
      defer(() => (this._isSigned ? of(true) : this._sign(res_secret))).pipe(
        switchMap(() => this._requests.completeClient({ idClient, res_secret })),
      ),
    ).subscribe({
      next: () => {
        this._isComplete.set(true);
        // The success screen belongs to this page, so a client who has gone to another one is told
        // by a message instead.
        if (!this._isShown()) this._modals.showSuccess('Регистрация успешно завершена!');
        // After a reload the secret would bring the form up again.
        if (this._location.path().startsWith('/ubs?')) {
          this._location.replaceState('/ubs', '', this._location.getState());
        }
      },
      error: (error: unknown) => this._modals.showError(error),
    });
  }

  private _send<Value>(order: () => Observable<Value>): Observable<Value> {
    return this.guard.send(order, { movesMoney: false, unknownAdvice: UNKNOWN_ADVICE });
  }

  /** Ends without a value when the client has not confirmed. */
  private _sign(res_secret: string): Observable<unknown> {
    const phone = this.questionnaire.value()?.getFormValue<string>('Phone') ?? '';
    // The watch begins before the session and the code are requested, so leaving during either is
    // noticed. `filter` then drops the answer, and no window for the code opens over another page.
    const isCalledOff = this._leaving.watch();
    // Whoever reads the statement with care takes longer than a silent session lasts.
    return this._user.createSession().pipe(
      switchMap(() => this._requests.sendSigningCode({ res_secret, phone })),
      filter(() => !isCalledOff()),
      switchMap((request) =>
        this._codes.openOtpConfirm(request, { cancelDefaultCheck: true, phoneNo: phone }),
      ),
      switchMap((model) => this._requests.signatureDKBO({ res_secret, code: model.gatherOtp() })),
      tap(() => (this._isSigned = true)),
    );
  }

  /**
   * Runs on each load, in a session of its own. The secret is read once that session is open.
   */
  private _readQuestionnaire(): Observable<UbsQuestionnaireFormModel> {
    return this._user.createSession().pipe(
      switchMap(() => this._requests.getQuestionnaire(this._secret)),
      map((record) => {
        // A record without a single address counts as a failure, with advice to visit a branch,
        // since the form would have nothing to start its addresses from.
        if (!record || !rowsOf(record.addrList).length) throw HttpError.create(NO_ADDRESS);
        return new UbsQuestionnaireFormModel(UbsQuestionnaireModel.prepareData(record));
      }),
    );
  }
}

/** An empty answer is a failure. */
function present(text: string | undefined): string {
  // Undefined and an empty string fail alike, and the throw inside `map` becomes an error of the
  // stream.
  if (!text) throw HttpError.create(NoAnswerText);
  return text;
}
