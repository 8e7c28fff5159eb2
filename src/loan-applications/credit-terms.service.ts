import { inject, Service } from '@angular/core';
import { finalize, map, merge, Observable, switchMap, tap, timer } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { CreditDirection } from '@bank/loans/model/credit-program-model';
import { CreditMonthlyPaymentInfo } from '@bank/loans/model/credit-rate-models';
import { Load } from '@bank/ui-kit/load/load';
import { CreditAnketaFieldName as Name } from './model/credit-anketa-vocabulary';
import { CreditCreateProgramStepModel } from './model/credit-create-program-step-model';

/** Changes within so many ms are computed together. */
const GATHERING = 100;

const watched = [
  Name.CREDITSUM,
  Name.CREDITPERIOD,
  Name.CARCOST,
  Name.OBJECTCOST,
  Name.DEPOSIT,
  Name.ADDSUM,
  Name.CASHCHECK,
  Name.PAID,
  Name.REFSUM,
];

/** Has the bank compute what one application's wishes come to, at each of their changes. */
@Service({ autoProvided: false })
export class CreditTermsService {
  private readonly _programs = inject(CreditProgramService);
  private _step?: CreditCreateProgramStepModel;
  /** What the bank was asked last. */
  private _asked?: string;
  /** Only the newest wishes count. */
  readonly load = new Load(() => this._compute());

  /** Nobody computes a credit card. */
  follow(step: CreditCreateProgramStepModel): void {
    if (step.creditProgram.directionId === CreditDirection.Card) return;
    this._step = step;
    const names = [...watched, ...step.additionalRateControls.map(({ name }) => name)];
    merge(...names.map((name) => step.valueChanges(name))).subscribe(() => {
      // A field that is merely left tells its value again: the chosen rate must outlive that.
      if (keyOf(step) !== this._asked) this.computeAnew();
    });
    this.computeAnew();
  }

  /** The step is busy from the change on, so that nobody goes on with former figures. */
  computeAnew(): void {
    this.load.load();
    if (this._step) this._step.loading = true;
  }

  private _compute(): Observable<CreditMonthlyPaymentInfo> {
    return timer(GATHERING).pipe(
      map(() => this._step as CreditCreateProgramStepModel),
      tap((step) => (this._asked = keyOf(step))),
      switchMap((step) =>
        this._programs.getMonthlyPayment(step.wish, step.getAdditionalsInfo()).pipe(
          map((answer) => {
            // Without a payment it is a refusal, whatever else it says.
            if (!answer?.payList?.length) throw HttpError.create('');
            return answer;
          }),
          tap((answer) => step.takeAnswer(answer)),
        ),
      ),
      finalize(() => {
        if (this._step) this._step.loading = false;
      }),
    );
  }
}

function keyOf(step: CreditCreateProgramStepModel): string {
  return JSON.stringify([step.wish, step.getAdditionalsInfo()]);
}
