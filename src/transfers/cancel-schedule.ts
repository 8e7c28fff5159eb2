import { map, Observable } from 'rxjs';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { yesByAnswer } from '@bank/core/requests/order-tests';
import { unscheduledTemplateId } from './model/transfer-order';

/**
 * Cancels a template's schedule, and delivers the identifier under which it is saved from now on.
 * The platform need not add a verdict to its answer.
 */
export function cancelSchedule(bank: BankCalls, TemplateId: string): Observable<string> {
  return bank
    .orderAction(
      ApiModule.Vendors,
      ApiAction.CancelScheduling,
      { TemplateId },
      { test: yesByAnswer },
    )
    .pipe(map(() => unscheduledTemplateId(TemplateId)));
}
