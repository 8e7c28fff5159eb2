import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, of, switchMap } from 'rxjs';
import { ClientBaseInfoReply } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { MonthNames } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { orderGuard } from '@bank/operations/order-guard';
import { MonthPeriodFormModel } from '@bank/other/model/month-period-form-model';
import { PayslipFilterComponent } from '@bank/other/widgets/payslip-filter/payslip-filter';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { PaymentFormModel } from '../../../engine/model/payment-form-model';
import { PaymentNavigationService } from '../../../engine/payment-navigation.service';
import { swipeLikeArrow } from '../../../engine/swipe-like-arrow';
import { ReceiptReply, VendorReceiptService } from '../../../engine/vendor-receipt.service';

/** What has become of the refusal of paper receipts. */
type Refusal = 'none' | 'done' | 'declined' | 'failed';

class ConsentFormModel extends FormModel {
  constructor() {
    super();
    this.initialize();
  }

  get isGiven(): boolean {
    return !!this.getFormValue<boolean>('Accept');
  }

  protected override getControls(): ControlModel[] {
    return [
      new CheckboxControlModel('Accept', true, {
        label:
          'Я даю согласие на получение электронной квитанции и отказываюсь от бумажных квитанций',
        notShowLabel: true,
        required: true,
      }),
    ];
  }
}

/** The electronic receipts of the vendor whose payment waits beneath this page. */
@Component({
  selector: 'payment-receipt',
  imports: [
    AlertComponent,
    CheckboxControl,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    PayslipFilterComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './payment-receipt-page.html',
  styleUrl: './payment-receipt-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentReceiptPageComponent {
  private readonly _receipts = inject(VendorReceiptService);
  private readonly _navigation = inject(PaymentNavigationService);
  private readonly _user = inject(UserService);
  private readonly _pdf = inject(PdfMobileService);
  private readonly _back = inject(GoBackEventService);
  private readonly _route = inject(ActivatedRoute);
  private _form?: PaymentFormModel;
  private _payer = { vendorId: '', account: '', name: '' };

  protected readonly company = SettingsLoader.Instance.utilityCompany || 'поставщик услуг';
  protected readonly bare = ['Header', 'Aside'];
  protected readonly guard = orderGuard();
  protected readonly filter = signal(new MonthPeriodFormModel());
  protected readonly consent = new ConsentFormModel();
  protected readonly refusal = signal<Refusal>('none');
  /** Whether this client may give up paper: it is their account, and they still get paper. */
  protected readonly mayRefuse = new Load(() =>
    this._receipts
      .checkReject(this._payer.vendorId, this._payer.account)
      .pipe(
        switchMap((hasRefused) =>
          hasRefused
            ? of(false)
            : this._user.getClientBaseInfo().pipe(map((info) => isLike(this._payer.name, info))),
        ),
      ),
  );
  /** The month that has been asked for; none yet for this account. */
  private readonly _month = signal<Date | null>(null);
  protected readonly isAsking = busy();
  protected readonly receipt = new Load<ReceiptReply>(() =>
    this._receipts
      .getReceipt(this._payer.vendorId, this._payer.account, this._month() ?? new Date())
      .pipe(this.isAsking.during()),
  );
  protected readonly receiptName = computed(() => {
    const month = this._month();
    if (!month || !this.receipt.value()?.result) return '';
    return `Электронная квитанция за ${MonthNames[month.getMonth()].toLowerCase()}`;
  });
  protected readonly receiptError = computed(() => {
    if (!this._month()) return '';
    if (this.receipt.hasFailed) return 'Сервис временно не доступен';
    const reply = this.receipt.value();
    return reply && !reply.result ? reply.description || 'Квитанции за этот месяц нет' : '';
  });

  constructor() {
    swipeLikeArrow();
  }

  /** The page may have lived on beside the stack, and be opened for another account now. */
  ionViewWillEnter(): void {
    this._navigation.setRouteParams(this._route, false, true);
    this._navigation.setBreadcrumbs();
    const form = this._navigation.getSavedModel();
    if (!form || form.TargetId !== this._route.snapshot.params['targetId']) this._back.leave();
    // The client may have stepped back in the same form and typed another account.
    else if (form !== this._form || payerOf(form).account !== this._payer.account)
      this._begin(form);
  }

  protected getReceipt({ From }: DateRange): void {
    if (!From) return;
    this._month.set(From);
    this.receipt.loadAnew(() => this.receipt.hasFailed && this.filter().enableButton());
  }

  protected openReceipt(): void {
    const name = this.receiptName();
    this._pdf.showPdfBase64(this.receipt.value()?.file, `${name}.pdf`, name);
  }

  protected refusePaper(): void {
    if (!this.consent.isGiven) return;
    const { vendorId, account } = this._payer;
    this.guard
      .send(() => this._receipts.setReject(vendorId, account), {
        movesMoney: false,
        unknownAdvice:
          'Если страница ещё предлагает отказаться от бумажных квитанций, подтвердите отказ снова.',
      })
      .subscribe({
        next: () => this.refusal.set('done'),
        error: ({ OutcomeUnknown, OriginError }: HttpError) => {
          // The consent is offered for as long as it can still be given.
          if (OutcomeUnknown) {
            this.mayRefuse.load();
            return;
          }
          // The vendor's own no may be tried again, a service that is out of order not.
          const isAnswered = (OriginError as ReceiptReply | undefined)?.result === false;
          this.refusal.set(isAnswered ? 'declined' : 'failed');
        },
      });
  }

  private _begin(form: PaymentFormModel): void {
    this._form = form;
    this._payer = payerOf(form);
    this._month.set(null);
    this.refusal.set('none');
    this.filter.set(new MonthPeriodFormModel());
    this.mayRefuse.loadAnew();
  }
}

function payerOf(form: PaymentFormModel) {
  const { vendorId, fields } = form.toVXModel();
  return {
    vendorId,
    account: fields[0]?.FIELDVALUE ?? '',
    name: fields.find(({ FIELDNAME }) => FIELDNAME === 'FIO')?.FIELDVALUE ?? '',
  };
}

/** Vendors write a payer's name as initials: "И П С" or "И.П.С.". */
function isLike(payer: string, info: Partial<ClientBaseInfoReply>): boolean {
  const initials = [info.surname, info.name, info.middlename]
    .flatMap((part) => part?.[0] ?? [])
    .join(' ');
  return !!payer && (payer === initials || (payer[0] === initials[0] && payer[2] === initials[2]));
}
