/*
 * Collects the commissions of the services chosen in the program step, for the last step of an
 * application. `show` remembers the form and its program summary, then starts `load`, whose read
 * asks about the chosen services in parallel and takes the commission out of the HTML in each
 * reply. The remembered summary decides whether a later call reads again.
 */
import { inject, Service } from '@angular/core';
import { defaultIfEmpty, forkJoin, map, Observable, of } from 'rxjs';
import { Fields } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { CreditService } from '@bank/loans/credit.service';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { CreditProductRateInfo } from '@bank/loans/model/credit-rate-models';
import { Load } from '@bank/ui-kit/load/load';
import { CreditCreateFormModel } from './model/credit-create-form-model';
import { CreditCreateProgramStepModel } from './model/credit-create-program-step-model';
import { CreditCreateOverallStepModel } from './model/credit-create-steps';

export interface CommissionInfo {
  name: string;
  value: string;
}

/** What the services that lower an application's rate cost. */
@Service({ autoProvided: false })
export class CreditCommissionsService {
  private readonly _programs = inject(CreditProgramService);
  private readonly _credits = inject(CreditService);
  private _form?: CreditCreateFormModel;
  private _summary?: Fields | null;
  readonly load = new Load(() => this._read());

  /** The last step shows anew what the client has settled on since it was shown last. */
  show(form: CreditCreateFormModel, step: CreditCreateOverallStepModel): void {
    // The comparison is by reference, so a new summary object counts as new even with equal
    // contents. The same object is read again only after a failed load.
    const isNew = form.creditProgramDto !== this._summary;
    if (!isNew && !this.load.hasFailed) return;
    this._form = form;
    this._summary = form.creditProgramDto;
    if (isNew) step.showSummary(form.creditProgramDto ?? {});
    this.load.loadAnew();
  }

  private _read(): Observable<CommissionInfo[]> {
    const step = this._form?.step(CreditCreateProgramStepModel);
    if (!step) return of([]);
    const reads = step.chosenServices.map(({ id = null, rate }) =>
      this._programs
        .getCreditProductServiceInfo(step.wish, {
          product: id,
          productId: id,
          chosenRate: rate === undefined ? undefined : String(rate),
        })
        .pipe(
          map((info) => {
            // A price that did not come must not read as "free".
            if (!info?.rateInfoItems?.length) throw HttpError.create('');
            return this._commissionOf(info);
          }),
        ),
    );
    // One failed read fails the whole list, as forkJoin passes on the first error. With no
    // services chosen it completes without a value, hence the default.
    return forkJoin(reads).pipe(
      map((lines) => lines.flatMap((line) => line ?? [])),
      defaultIfEmpty([]),
    );
  }

  /** The bank writes it into the description of the service. */
  private _commissionOf(info: CreditProductRateInfo): CommissionInfo | null {
    const markup = info.rateInfoItems?.at(0)?.[this._credits.htmlOptionName];
    const value = new DOMParser()
      .parseFromString(markup ?? '', 'text/html')
      .getElementById('commission')
      ?.textContent.trim();
    // A description without a commission, or with a blank one, gives null, which `_read` drops
    // from the list.
    return value ? { name: info.title ?? '', value } : null;
  }
}
