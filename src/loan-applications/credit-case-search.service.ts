import { inject, Service } from '@angular/core';
import { forkJoin, Observable, of, switchMap } from 'rxjs';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { CreditService } from '@bank/loans/credit.service';
import { CreditCaseModel } from './model/credit-case-model';

/** Finds an application among those of the client. */
@Service()
export class CreditCaseSearchService {
  private readonly _credits = inject(CreditService);

  /**
   * The case with this identifier, in whichever letters; the contract where there is one, too. The
   * kept lists serve, and the bank is asked about a case that they lack.
   */
  getCreditCase(id: string | null, force = false): Observable<CreditCaseModel | undefined> {
    const wanted = id?.toUpperCase();
    return forkJoin([
      this._credits.getCreditCaseList(force),
      this._credits.getConcludeContractList(force),
    ]).pipe(
      switchMap(([cases, contracts]) => {
        const isWanted = ({ CaseId }: { CaseId?: unknown }): boolean => String(CaseId) === wanted;
        const contract = contracts?.find(isWanted);
        const record = contract ?? cases?.find(isWanted);
        if (record) return of(new CreditCaseModel(record, !!contract));
        if (!force) return this.getCreditCase(id, true);
        // A list without an answer must not read as "there is no such case".
        if (!cases || !contracts) throw HttpError.create(EmptyErrorText);
        return of(undefined);
      }),
    );
  }
}
