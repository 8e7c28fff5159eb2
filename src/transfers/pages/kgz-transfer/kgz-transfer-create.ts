import { Component, OnInit, ViewEncapsulation } from '@angular/core';
import { EMPTY, finalize, Observable, switchMap, tap } from 'rxjs';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { HttpError } from '@bank/core/requests/http-error';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { KgzTransferFormModel } from '../../model/kgz-transfer-form-model';
import { TransferFormComponent } from '../../widgets/transfer-form/transfer-form';
import {
  TransferFormBaseDirective,
  UnavailableText,
} from '../../widgets/transfer-form/transfer-form-base.directive';
import { KgzTransferConfirmModalComponent } from './kgz-transfer-confirm-modal';

/** The form of a transfer abroad: the bank checks it, and a dialog of its own takes the code. */
@Component({
  selector: 'kgz-transfer-create',
  imports: [LoadComponent, TransferFormComponent, UiButtonComponent],
  template: `
    @let model = prepared.value();
    <tv-load page shape="fields" [count]="3" [failed]="failure" [of]="prepared">
      @if (model) {
        <transfer-form [model]="model" [attr.inert]="loading() || null" />
      }
    </tv-load>
    @if (model) {
      <div class="transfer-body__footer">
        <tv-ui-button [enabled]="canSend" [loading]="isBusy" (onClick)="sendRequest()"
          >Перевести</tv-ui-button
        >
      </div>
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'transfer-body__form' },
})
export class KgzTransferCreateComponent
  extends TransferFormBaseDirective<KgzTransferFormModel>
  implements OnInit
{
  protected readonly failure = UnavailableText;
  protected readonly prepared = new Load(() => this.init(new KgzTransferFormModel()));

  ngOnInit(): void {
    this.prepared.load();
  }

  protected override road(model: KgzTransferFormModel): Observable<unknown> {
    return this.managerService.checkOutTransfer(model).pipe(
      switchMap((check) => {
        if (!check?.tranId) throw HttpError.create(UnavailableText);
        model.BenefName = check.benefName;
        model.CurrRate = check.currRate;
        model.TransactionId = check.tranId;
        return this._openModal(model);
      }),
    );
  }

  private _openModal(model: KgzTransferFormModel): Observable<unknown> {
    const dialog = openModal(this.modalService, KgzTransferConfirmModalComponent, [model], AsSheet);
    // First at the yes, so that the result takes its place; a failure and a bare end close it, too.
    return dialog ? dialog.content.submit.pipe(tap(dialog.close), finalize(dialog.close)) : EMPTY;
  }
}
