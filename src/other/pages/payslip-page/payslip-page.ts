import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DateRange } from '@bank/core/dates/date-range';
import { reasonOf } from '@bank/core/requests/reason-of';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { PdfPagesComponent } from '@bank/files/viewer/pdf-pages';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { MonthPeriodFormModel } from '../../model/month-period-form-model';
import { PayslipModel } from '../../model/payslip-model';
import { payslipDefinition } from '../../model/payslip-pdf-document';
import { PayslipService } from '../../payslip.service';
import { PayslipFilterComponent } from '../../widgets/payslip-filter/payslip-filter';
import { ServiceCardComponent } from '../../widgets/service-row/service-card';
import { ServiceRowComponent } from '../../widgets/service-row/service-row';

const LABEL = 'Расчетный листок';
/** The bank has no payslip for the period: an answer, though it comes as an error. */
const NOT_FOUND = '-20602';

/** The payslips of a month. A single one is shown at once. */
@Component({
  imports: [
    AlertComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PayslipFilterComponent,
    PdfPagesComponent,
    ServiceCardComponent,
    ServiceRowComponent,
  ],
  templateUrl: './payslip-page.html',
  styleUrl: './payslip-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PayslipPageComponent {
  private readonly _payslips = inject(PayslipService);
  private readonly _pdf = inject(PdfMobileService);

  protected readonly label = LABEL;
  protected readonly reasonOf = reasonOf;
  protected readonly filter = new MonthPeriodFormModel(undefined, true);
  protected readonly period = signal<DateRange | null>(null);
  protected readonly payslips = new Load(() =>
    this._payslips.getPayslip(this.period()?.From, this.period()?.To),
  );
  protected readonly isNotFound = computed(
    () => String(this.payslips.error()?.ErrorCode) === NOT_FOUND,
  );
  protected readonly document = computed(() => {
    const payslips = this.payslips.items();
    return payslips.length === 1 ? payslipDefinition(payslips[0]) : null;
  });

  protected createPayslip(range: DateRange): void {
    this.period.set(range);
    this.payslips.loadAnew(() => {
      if (this.payslips.hasFailed && !this.isNotFound()) this.filter.enableButton();
    });
  }

  protected toPdf(payslip: PayslipModel): void {
    this._pdf.showPdf(payslipDefinition(payslip), payslip.Name, LABEL);
  }
}
