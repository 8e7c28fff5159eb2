import { catchError, defaultIfEmpty, map, Observable, of } from 'rxjs';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { bankAddress } from '../requests/bank-address';
import { OnboardingFile, OnboardingPopupModel } from './onboarding-popup-model';

/** The items that the bank publishes, in its order; none when they can't be read. */
export function readOnboarding(
  requests: AnonymousRequestService,
): Observable<OnboardingPopupModel[]> {
  const address = bankAddress('resources/Popup/popup.json');
  return requests.getLocked<OnboardingFile>(address, { isOptional: true }).pipe(
    map(({ Data }) => OnboardingPopupModel.prepareData(Data) ?? []),
    catchError(() => of([])),
    defaultIfEmpty([]),
  );
}
