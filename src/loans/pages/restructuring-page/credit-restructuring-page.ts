import { Component, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { finalize, Observable, of } from 'rxjs';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsResult, openModal } from '@bank/core/modal/open-modal';
import { onBack } from '@bank/core/navigation/back-hooks';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { readerAhead } from '@bank/files/viewer/reader-ahead';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { remindOfResult } from '@bank/operations/reminders';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { stepFocus } from '@bank/ui-kit/header/step-focus';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CreditRestructuringFormModel } from '../../model/credit-restructuring-form-model';
import {
  RestructuringDocument,
  RestructuringManagerService,
} from '../../restructuring-manager.service';
import { CreditPageBase } from '../credit-page-base';
import { RestructuringSuccessModalComponent } from './restructuring-success-modal';

type Step = 'INIT_STEP' | 'EDIT_STEP' | 'CONFIRM_STEP';

/** An application to change a loan's terms: where to read of them, the form, the statement to send. */
@Component({
  imports: [
    AlertComponent,
    GenericControl,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    PdfPagesComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './credit-restructuring-page.html',
  styleUrls: ['../credit-form.scss', './credit-restructuring-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class CreditRestructuringPageComponent extends CreditPageBase {
  private readonly _manager = inject(RestructuringManagerService);
  private readonly _history = inject(RoutingState);
  private readonly _links = inject(OpenLinkService);
  private readonly _modals = inject(ModalService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _content = viewChild.required(IonContent);
  private readonly _isOnDisplay = onDisplay();

  protected readonly step = signal<Step>('INIT_STEP');
  protected readonly isBusy = signal(false);
  /** Outlives the steps, with whatever has been typed and attached. */
  protected readonly model = signal<CreditRestructuringFormModel | undefined>(undefined);
  protected readonly restructuringDocument = signal<RestructuringDocument | undefined>(undefined);
  /** Only a statement that the client could read may be sent. */
  protected readonly statementView = signal<'awaited' | 'shown' | 'failed'>('awaited');
  private readonly _toHeading = stepFocus();
  private _isSent = false;

  constructor() {
    super();
    readerAhead();
    onBack(() => {
      if (this._isSent || this.step() === 'INIT_STEP') return true;
      if (!this.isBusy()) this._show(this.step() === 'CONFIRM_STEP' ? 'EDIT_STEP' : 'INIT_STEP');
      return false;
    });
  }

  protected nextStep(): void {
    const credit = this.product()?.Model;
    const [model, statement] = [this.model(), this.restructuringDocument()];
    if (!credit || this.isBusy() || this._isSent) return;
    if (this.step() === 'INIT_STEP') {
      const form$ = model ? of(model) : this._manager.loadForm(credit);
      this._run(form$.pipe(takeUntilDestroyed(this.destroyed)), (form) => {
        this.model.set(form);
        this._show('EDIT_STEP');
      });
    } else if (this.step() === 'EDIT_STEP' && model?.Valid) {
      this._run(this._manager.drawUp(model), (document) => {
        this.restructuringDocument.set(document);
        this.statementView.set('awaited');
        this._show('CONFIRM_STEP');
      });
    } else if (this.step() === 'CONFIRM_STEP' && model && statement) {
      this._run(this._manager.send(model, credit, statement), () => this._showSuccess());
    }
  }

  protected downloadDocument({ base64, fileName }: RestructuringDocument): void {
    this._pdf.downloadBase64(base64, `${fileName}.pdf`);
  }

  protected openConditionLink(): void {
    const { restructuringLink, bankSite } = SettingsLoader.Instance;
    this._links.checkLinkAndOpen(restructuringLink || bankSite);
  }

  /** Follows a step to its end, also when the page has gone: the client must learn of the sending. */
  private _run<Value>(step$: Observable<Value>, next: (value: Value) => void): void {
    this.isBusy.set(true);
    step$.pipe(finalize(() => this.isBusy.set(false))).subscribe({
      next,
      error: (error: HttpError) => {
        this._modals.showError(error);
        if (error.OutcomeUnknown) this._leave();
      },
    });
  }

  private _show(step: Step): void {
    if (this.destroyed.destroyed) return;
    this.step.set(step);
    if (this._isOnDisplay()) this._toHeading();
    void this._content().scrollToTop();
  }

  private _showSuccess(): void {
    this._isSent = true;
    const result = openModal(this._modals, RestructuringSuccessModalComponent, undefined, AsResult);
    const note = 'Специалисты Банка свяжутся с Вами в течение 10 дней.';
    if (result) remindOfResult(result, 'Заявка успешно отправлена', note);
    // Behind the result: whatever closes that finds no form.
    void (result?.opened ?? Promise.resolve()).finally(() => this._leave());
  }

  /**
   * Only the page steps back: what the client is told stays open. Whoever has gone elsewhere meanwhile
   * stays there, and finds the page as it was opened.
   */
  private _leave(): void {
    const credit = this.product()?.Model;
    if (credit) this._manager.forgetForm(credit);
    if (this._isOnDisplay()) return this._history.toBack();
    this._isSent = false;
    this.model.set(undefined);
    this._show('INIT_STEP');
  }
}
