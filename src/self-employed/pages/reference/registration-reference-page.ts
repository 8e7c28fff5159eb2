import { Component, ViewEncapsulation } from '@angular/core';
import { Observable } from 'rxjs';
import { SelfEmployedReference } from '../../model/records';
import { YearReferencePageBase } from './year-reference-page-base';
import { YearReferenceParts } from './year-reference-parts';

/** That the client was registered in a year. */
@Component({
  imports: [YearReferenceParts],
  templateUrl: './year-reference-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedRegistrationReferencePageComponent extends YearReferencePageBase {
  protected readonly heading = 'Сформировать справку о постановке на учет в качестве самозанятого';
  protected readonly documentTitle = 'Справка о постановке на учет в качестве самозанятого';

  protected ask(inn: string, year: string): Observable<SelfEmployedReference> {
    return this.service.getRegistrationReference(inn, year);
  }
}
