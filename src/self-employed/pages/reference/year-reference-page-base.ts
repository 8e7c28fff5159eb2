import { Directive, inject, signal } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { reasonOf } from '@bank/core/requests/reason-of';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { Load } from '@bank/ui-kit/load/load';
import { FirstTaxYear } from '../../model/income-period-form-model';
import { SelfEmployedReference } from '../../model/records';
import { OwnInn } from '../../own-inn';
import { SelfEmployedService } from '../../self-employed.service';

/** A reference for one year, as a PDF file. */
@Directive()
export abstract class YearReferencePageBase {
  protected readonly service = inject(SelfEmployedService);
  private readonly _inn = inject(OwnInn);
  private readonly _pdf = inject(PdfMobileService);

  /** Of the page, and of the document's own view. */
  protected abstract readonly heading: string;
  protected abstract readonly documentTitle: string;

  protected readonly minYear = FirstTaxYear;
  protected readonly reasonOf = reasonOf;
  protected readonly selectYear = this._makeSelect();
  protected readonly isAsked = signal(false);
  protected readonly reference = new Load(() => {
    const year = this.selectYear.getValue() ?? '';
    return this._inn.read().pipe(switchMap((inn) => this.ask(inn, year)));
  });

  protected request(): void {
    this.isAsked.set(true);
    this.reference.loadAnew();
  }

  protected download({ data, fileName }: SelfEmployedReference): void {
    this._pdf.showPdfBase64(data, fileName, this.documentTitle);
  }

  protected abstract ask(inn: string, year: string): Observable<SelfEmployedReference>;

  private _makeSelect(): SelectControlModel<string> {
    const now = new Date().getFullYear();
    const years = Array.from({ length: now - this.minYear + 1 }, (_, ago) => String(now - ago));
    const items = years.map((year) => new SelectItemModel(year, year));
    return new SelectControlModel('Year', years[0], items, { label: 'Выберите год' });
  }
}
