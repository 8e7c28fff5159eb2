import { Component, inject, output, signal, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { HttpError } from '@bank/core/requests/http-error';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { SelfEmployedCheckDetailService } from '../../check-detail.service';
import { SelfEmployedCheckCreateFormModel } from '../../model/check-create-form-model';
import { SelfEmployedReceiptModel } from '../../model/receipt-model';
import { OwnInn } from '../../own-inn';
import { SelfEmployedService } from '../../self-employed.service';

/** How a receipt form is over: its receipt is registered, or may be. */
export type ReceiptFormEnd = 'registered' | 'unknown';

/** A new receipt, typed by hand or begun with an incoming payment. */
@Component({
  selector: 'self-employed-check-create-form',
  imports: [
    GenericControl,
    LoadComponent,
    LoaderComponent,
    ProductSumComponent,
    SettingsPageCss,
    UiButtonComponent,
  ],
  templateUrl: './check-create-form.html',
  styleUrl: './check-create-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckCreateFormComponent {
  /** The page has to leave then: a second receipt would be taxed, too. */
  readonly ended = output<ReceiptFormEnd>();

  private readonly _service = inject(SelfEmployedService);
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);
  private readonly _details = inject(SelfEmployedCheckDetailService);
  private readonly _inn = inject(OwnInn);
  private readonly _modals = inject(ModalService);
  private readonly _guard = orderGuard();
  /** The operation is this form's alone: the next one begins without. */
  private readonly _operation = this._manager.statementForCheck;

  protected readonly model = new Load(() =>
    this._inn.read().pipe(
      map((inn) => {
        const form = new SelfEmployedCheckCreateFormModel(inn);
        if (this._operation) form.fillFromStatement(this._operation);
        return form;
      }),
    ),
  );
  /** From the tap on, and for good once the receipt is registered or may be. */
  protected readonly isLocked = signal(false);

  constructor() {
    this._manager.statementForCheck = null;
    onBack(() => !this._guard.isBusy());
    this.model.load();
  }

  create(): void {
    const form = this.model.value();
    if (!form?.postIncomeValid || this.isLocked()) return;
    this.isLocked.set(true);
    let end: ReceiptFormEnd | undefined;
    this._guard
      .send(() => this._service.postIncome(form.toModel()), {
        movesMoney: false,
        unknownAdvice: 'Проверьте историю чеков, прежде чем создавать чек ещё раз.',
      })
      .subscribe({
        next: (record) => {
          end = 'registered';
          this._details.incomeModel = new SelfEmployedReceiptModel(record);
          void this._modals.closeAll();
          this.ended.emit(end);
        },
        error: (error: HttpError) => {
          if (error.OutcomeUnknown) return this.ended.emit('unknown');
          this.isLocked.set(false);
          this._modals.showError(error);
        },
        complete: () => end ?? this.isLocked.set(false),
      });
  }

  /** In a field that is typed in; the others open their lists. */
  protected createByKey({ target }: Event): void {
    if (target instanceof HTMLInputElement && !target.readOnly) this.create();
  }
}
