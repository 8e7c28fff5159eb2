import { Component, ViewEncapsulation } from '@angular/core';
import { Observable } from 'rxjs';
import { SelfEmployedReference } from '../../model/records';
import { YearReferencePageBase } from './year-reference-page-base';
import { YearReferenceParts } from './year-reference-parts';

/** What the client has earned in a year. */
@Component({
  imports: [YearReferenceParts],
  templateUrl: './year-reference-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeReferencePageComponent extends YearReferencePageBase {
  protected readonly heading = 'Сформировать справку о доходах';
  protected readonly documentTitle = 'Справка о доходах';

  protected ask(inn: string, year: string): Observable<SelfEmployedReference> {
    return this.service.getIncomeReference(inn, year);
  }
}
