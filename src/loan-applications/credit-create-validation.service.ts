/*
 * Replaces the error text of one form field, `AGREE3CHECKBOX`, whichever validator key has failed.
 * Other fields, and calls without a field name, get the message of the base `ValidationService`.
 */
import { Service } from '@angular/core';
import { ValidationService } from '@bank/forms/validation/validation.service';
import { CreditAnketaFieldName } from './model/credit-anketa-vocabulary';

/** Says what a refused look at the credit history means. */
@Service({ autoProvided: false })
export class CreditCreateValidationService extends ValidationService {
  override getValidatorErrorMessage(
    label: string,
    key: string,
    error: unknown,
    field?: string,
  ): string {
    return field === (CreditAnketaFieldName.AGREE3CHECKBOX as string)
      ? 'При отсутствии согласия банк не может оценить Вашу кредитоспособность'
      : super.getValidatorErrorMessage(label, key, error, field);
  }
}
