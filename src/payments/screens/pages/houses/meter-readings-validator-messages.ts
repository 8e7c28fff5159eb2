import { Service } from '@angular/core';
import { ValidationService } from '@bank/forms/validation/validation.service';

/** The bounds of a reading are plain numbers, no sums. */
@Service({ autoProvided: false })
export class MeterReadingsValidatorMessages extends ValidationService {
  override getValidatorErrorMessage(
    label: string,
    key: string,
    error: unknown,
    controlName = '',
  ): string {
    const { minValue, maxValue } = (error ?? {}) as { minValue?: number; maxValue?: number };
    const isReading = controlName.includes('MeterReadings');
    if (isReading && key === 'minValue') return `Минимум ${minValue}`;
    if (isReading && key === 'maxValue') return `Максимум ${maxValue}`;
    return super.getValidatorErrorMessage(label, key, error, controlName);
  }
}
