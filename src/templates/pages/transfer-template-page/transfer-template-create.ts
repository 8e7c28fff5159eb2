import { Component, ViewEncapsulation } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Observable, Subject } from 'rxjs';
import { onBack } from '@bank/core/navigation/back-hooks';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { PlannedTransferFormModel } from '@bank/transfers/model/planned-transfer-form-model';
import { TransferFormComponent } from '@bank/transfers/widgets/transfer-form/transfer-form';
import {
  TransferFormBaseDirective,
  UnavailableText,
} from '@bank/transfers/widgets/transfer-form/transfer-form-base.directive';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FormBodyComponent } from '@bank/ui-kit/layout/form-body';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { pressOnEnter } from '../../widgets/press-on-enter';
import { askBeforeLeaving } from '../../widgets/save-dialogs';
import { ScheduleWarningsComponent } from '../../widgets/schedule-warnings';
import { savedTemplateNotice } from '../../widgets/tell-saved';
import { TemplateScheduleComponent } from '../../widgets/template-schedule';

/** The form of a transfer's template: to pay, to change, or to create one. */
@Component({
  selector: 'tv-transfer-template-create',
  imports: [
    FormBodyComponent,
    LoadComponent,
    LoaderComponent,
    ScheduleWarningsComponent,
    TemplateScheduleComponent,
    TextareaControl,
    TransferFormComponent,
    UiButtonComponent,
  ],
  templateUrl: './transfer-template-create.html',
  styleUrl: '../template-form.scss',
  host: { class: 'template-form' },
  encapsulation: ViewEncapsulation.None,
})
export class TransferTemplateCreateComponent extends TransferFormBaseDirective<PlannedTransferFormModel> {
  private readonly _edited$ = new Subject<void>();
  private readonly _toList$ = new Subject<void>();
  private readonly _tellSaved = savedTemplateNotice();

  /** The changes are saved, and the client is done. */
  readonly successEdit = outputFromObservable(this._edited$);
  /** The template has a new identifier, and is found in the list. */
  readonly toTemplates = outputFromObservable(this._toList$);
  protected readonly prepared = new Load(() => this.init(new PlannedTransferFormModel()));
  protected readonly failure = UnavailableText;

  constructor() {
    super();
    onBack(() => this.onBack());
    pressOnEnter(() => this.actionToEnterKey());
    this.prepared.load();
  }

  get canPay(): boolean {
    return this.canSend && !!this.Model?.planAllowsTransfer;
  }

  get canSave(): boolean {
    return !!this.Model?.IsChange && this.Model.editModeFormValid;
  }

  /** A schedule that the bank has stopped is saved again without a change. */
  get canResume(): boolean {
    return !!this.Model?.PlanForm?.isStopped && this.Model.editModeFormValid;
  }

  editTemplate(): void {
    this.sendRequest('edit');
  }

  createTemplate(): void {
    // What the client checks next is what is saved.
    this.Model?.keepAmount();
    this.sendRequest('create');
  }

  /** Whether the screen may be left. Closing the question leaves without saving. */
  onBack(): boolean | Observable<boolean> {
    const form = this.Model;
    form?.checkSaving();
    if (!form?.TemplateId || this.loading() || !this.canSave) return true;
    return askBeforeLeaving(this.modalService, form.TemplateName, () => this.editTemplate());
  }

  /** Presses the main button. */
  actionToEnterKey(): void {
    const form = this.Model;
    if (!form || this.loading()) return;
    if (!form.TemplateId) {
      if (form.editModeFormValid) this.createTemplate();
    } else if (this.canPay) {
      this.pay();
    }
  }

  protected override toSuccessEdit(): void {
    // A schedule that has come or gone gives the template another identifier.
    const isSame = !!this.Model?.PlanForm === this.wasDefPlan;
    this._tellSaved({
      name: isSame ? 'Перейти к переводу' : 'Перейти к шаблонам',
      go: () => (isSame ? this.sendRequest('pay') : this._toList$.next()),
      leave: () => this._edited$.next(),
    });
  }
}
