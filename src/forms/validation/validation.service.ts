import { Service } from '@angular/core';
import { getValidatorErrorMessage } from './validator-messages';

@Service()
export class ValidationService {
  /** The text that the client reads for an error of a field. */
  getValidatorErrorMessage(label: string, key: string, error: unknown, _field?: string): string {
    const text = getValidatorErrorMessage(label, key, error) ?? '';
    return text && label === 'E-mail' ? 'Проверьте правильность введённых данных' : text;
  }
}
