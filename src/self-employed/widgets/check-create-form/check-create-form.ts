import { Component, inject, input, OnInit, signal, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { goingOn } from '@bank/core/navigation/going-on';
import { HttpError } from '@bank/core/requests/http-error';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { TabOnGoDirective } from '@bank/ui-kit/directives/tab-on-go.directive';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { SelfEmployedCheckDetailService } from '../../check-detail.service';
import { SelfEmployedCheckCreateFormModel } from '../../model/check-create-form-model';
import { SelfEmployedReceiptModel } from '../../model/receipt-model';
import { OwnInn } from '../../own-inn';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';

/** A new receipt, typed by hand or begun with an incoming payment. */
@Component({
  selector: 'self-employed-check-create-form',
  imports: [
    GenericControl,
    LoadComponent,
    LoaderComponent,
    ProductSumComponent,
    SettingsPageCss,
    TabOnGoDirective,
    UiButtonComponent,
  ],
  templateUrl: './check-create-form.html',
  styleUrl: './check-create-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckCreateFormComponent implements OnInit {
  /** The payment that the receipt is for. */
  readonly operation = input<StatementItemModel>();

  private readonly _service = inject(SelfEmployedService);
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);
  private readonly _details = inject(SelfEmployedCheckDetailService);
  private readonly _inn = inject(OwnInn);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);
  private readonly _guard = orderGuard();
  private readonly _goOn = goingOn();

  protected readonly model = new Load(() =>
    this._inn.read().pipe(
      map((inn) => {
        const operation = this.operation();
        if (!operation) return (this._manager.draft ??= new SelfEmployedCheckCreateFormModel(inn));
        const form = new SelfEmployedCheckCreateFormModel(inn);
        form.fillFromStatement(operation);
        return form;
      }),
    ),
  );
  /** From the tap on, and for good once the receipt is registered or may be. */
  protected readonly isLocked = signal(false);

  constructor() {
    onBack(() => !this._guard.isBusy());
  }

  ngOnInit(): void {
    this.model.load();
  }

  create(): void {
    const form = this.model.value();
    if (!form?.postIncomeValid || this.isLocked()) return;
    this.isLocked.set(true);
    // The next form must not begin with a receipt that may be registered.
    this._manager.draft = null;
    let isDone = false;
    this._guard
      .send(() => this._service.postIncome(form.toModel()), {
        movesMoney: false,
        // At first the history shows the sales of one month, and this one may be older.
        unknownAdvice:
          'Прежде чем создавать чек ещё раз, проверьте историю чеков за день продажи: период меняется в фильтре.',
      })
      .subscribe({
        next: (record) => {
          isDone = true;
          // Nothing leads back to the form: a second receipt would be taxed, too.
          this._goOn(() => {
            this._details.incomeModel = new SelfEmployedReceiptModel(record);
            this._navigation.replace(`${SectionMain}/check-detail`);
          }, 'Чек зарегистрирован');
        },
        error: (error: HttpError) => {
          if (error.OutcomeUnknown) {
            return this._goOn(() => this._navigation.backTo(SectionMain));
          }
          this.isLocked.set(false);
          // Refused for certain, it is a draft again.
          if (!this.operation()) this._manager.draft ??= form;
          this._modals.showError(error);
        },
        complete: () => isDone || this.isLocked.set(false),
      });
  }
}
