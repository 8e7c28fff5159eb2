import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, merge } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { tellInvalidPassport } from './invalid-passport-modal';

const EXPIRED = 1;
const UNDER_REVIEW = 1;
const UnderReviewText =
  'Автоплатеж станет доступен на следующий рабочий день (после обработки паспортных данных)';

/**
 * Keeps a client whose passport has expired from switching an autopayment on. One that is on can
 * always be switched off, and on again until that is saved. Called in a screen's constructor, for the
 * switch of each form, with whether the bank keeps an autopayment.
 */
export function passportGate(): (autopayment: ToggleControlModel, isKept: () => boolean) => void {
  const [user, modals, life] = [inject(UserService), inject(ModalService), inject(DestroyRef)];
  return (autopayment, isKept) => {
    const newFacts$ = user._clientBaseInfo$.pipe(map(() => null));
    merge(newFacts$, autopayment.ValueChanges)
      .pipe(takeUntilDestroyed(life))
      .subscribe((change) => {
        const { exppassport, exppassportstatus } = user.getClientBaseInfoState() ?? {};
        if (exppassport !== EXPIRED) return;
        if (exppassportstatus === UNDER_REVIEW) {
          if (isKept()) return;
          if (autopayment.CurrentValue) autopayment.setValue(false);
          autopayment.Label = UnderReviewText;
          autopayment.Hint = '';
          autopayment.Disabled = autopayment.Readonly = true;
        } else if (change || (autopayment.CurrentValue && !isKept())) {
          // Also for one that was switched on before the passport was known.
          tellInvalidPassport(modals);
          autopayment.setValue(false);
        }
      });
  };
}
