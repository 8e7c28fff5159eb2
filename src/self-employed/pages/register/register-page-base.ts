import { Directive, inject, signal } from '@angular/core';
import { catchError, map, Observable, of, switchMap, throwError } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { goingOn } from '@bank/core/navigation/going-on';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { orderGuard } from '@bank/operations/order-guard';
import { Load } from '@bank/ui-kit/load/load';
import { SelfEmployedRegistrationDto } from '../../model/records';
import { SelfEmployedRegisterFormModel } from '../../model/register-form-model';
import { SelfEmployedRegisterFormManagerService } from '../../register-form-manager.service';
import { Section, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';

export type RegisterTab = 'become' | 'already';

/** The page on which a registration ends. */
type Outcome = 'success' | 'info';

/** Registers the client, or binds a registration that the tax service has already: it decides which. */
@Directive()
export abstract class SelfEmployedRegisterPageBase {
  private readonly _manager = inject(SelfEmployedRegisterFormManagerService);
  private readonly _service = inject(SelfEmployedService);
  private readonly _navigation = inject(SectionNavigation);
  private readonly _modals = inject(ModalService);
  private readonly _guard = orderGuard();
  private readonly _goOn = goingOn();

  protected readonly model = new Load(() => this._manager.createBecomeModel());
  /** From the tap on, also while the next page is on its way. */
  protected readonly isLocked = signal(false);

  constructor() {
    onBack(() => !this.isLocked());
    this.model.load();
  }

  register(): void {
    const form = this.model.value();
    if (!form?.Valid || this.isLocked()) return;
    const request = form.toModel();
    this._lock(form, true);
    let outcome: Outcome | undefined;
    this._guard
      .send(() => this._register(request), {
        movesMoney: false,
        unknownAdvice: 'Откройте раздел «Самозанятые» ещё раз, прежде чем повторить.',
      })
      .subscribe({
        next: (page) => (outcome = page),
        error: (error: HttpError) => {
          this._lock(form, false);
          this._refuse(error);
        },
        complete: () => {
          if (!outcome) return this._lock(form, false);
          const page = `${Section}/${outcome}`;
          const told =
            outcome === 'info' ? 'Подтвердите банк в личном кабинете ФНС' : 'Успешная регистрация';
          this._goOn(() => this._navigation.replace(page), told);
        },
      });
  }

  private _register(request: SelfEmployedRegistrationDto): Observable<Outcome> {
    return this._service.getTaxpayerStatus(request.inn).pipe(
      map((): Outcome => 'success'),
      catchError((error: HttpError) => {
        switch (error.ErrorCodeText) {
          case 'TAXPAYER_UNREGISTERED':
            return this._checkAndRegister(request);
          case 'TAXPAYER_UNBOUND':
            return this._service.bindPartnerWithInn(request.inn).pipe(map((): Outcome => 'info'));
          default:
            return throwError(() => error);
        }
      }),
    );
  }

  private _checkAndRegister(request: SelfEmployedRegistrationDto): Observable<Outcome> {
    return this._service.getTaxpayerRestrictions(request.inn).pipe(
      switchMap((restrictions) => {
        if (restrictions?.requestResult === 'ALLOW') return this._service.postRegistration(request);
        const refusal = HttpError.create(EmptyErrorText);
        refusal.ErrorCodeText = restrictions?.rejectionCode;
        return throwError(() => refusal);
      }),
      switchMap(() => of<Outcome>('success')),
    );
  }

  /** The service's reasons have a page that explains them; it opens over the form, which can be mended. */
  private _refuse(error: HttpError): void {
    const reason = error.OutcomeUnknown ? undefined : error.ErrorCodeText;
    const page = `${Section}/error/${encodeURIComponent(reason ?? '')}`;
    if (reason) this._goOn(() => this._navigation.open(page));
    else this._modals.showError(error);
  }

  private _lock(form: SelfEmployedRegisterFormModel, isLocked: boolean): void {
    this.isLocked.set(isLocked);
    form.Loading = isLocked;
    form.setReadOnly(isLocked);
  }
}
