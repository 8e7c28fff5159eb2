/*
 * Asks the bank for the salary records of a period and turns each into a model. The reply is one
 * object whose members are picked by name, not an array.
 */
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { approvedValue } from '@bank/core/requests/judge-order';
import { isEmpty } from '@bank/core/utils/values';
import { PayslipModel, PayslipRecord } from './model/payslip-model';

/** The payslips that employers file with the bank. */
@Service()
export class PayslipService {
  private readonly _bank = inject(BankCalls);

  /** Those of a period, in the bank's order. */
  getPayslip(begin: Date | undefined, end: Date | undefined): Observable<PayslipModel[]> {
    const period = { BEGINDATE: toIsoDateLocal(begin), ENDDATE: toIsoDateLocal(end) };
    // A filled member whose name contains SALARY becomes a payslip; others, such as ERRORCODE, and
    // empty ones are dropped. Without a match the result is an empty list.
    return this._bank.callWithResult<Record<string, unknown>>('CB_GETSALARYLIST', period).pipe(
      map(approvedValue<Record<string, unknown>>),
      map((value) =>
        Object.entries(value)
          .filter(([name, member]) => name.includes('SALARY') && !isEmpty(member))
          .map(([, member]) => new PayslipModel(member as PayslipRecord)),
      ),
    );
  }
}
