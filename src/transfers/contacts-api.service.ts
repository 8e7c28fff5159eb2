import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { OnboardingFile, OnboardingPopupModel } from '@bank/core/onboarding/onboarding-popup-model';
import { bankAddress } from '@bank/core/requests/bank-address';
import { BankCalls } from '@bank/core/requests/bank-calls';

/** The guide to switching on Safari's contact picker. What cannot be read is empty. */
@Service()
export class ContactsApiService {
  private readonly _bank = inject(BankCalls);

  /** `Text` is markup. */
  getSettingsText(): Observable<{ Text?: string }> {
    return this._read<{ Text?: string }>('Settings.json').pipe(map((file) => file ?? {}));
  }

  getDetailSettingsGuide(): Observable<OnboardingPopupModel[]> {
    return this._read<OnboardingFile>('popup.json').pipe(
      map((file) => OnboardingPopupModel.prepareData(file) ?? []),
    );
  }

  private _read<File>(name: string): Observable<File | null> {
    return this._bank
      .getPath<File>(bankAddress(`resources/ContactPicker/${name}`), undefined, { anonymous: true })
      .pipe(catchError(() => of(null)));
  }
}
