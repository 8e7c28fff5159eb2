import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { EMPTY, map, Observable, of, switchMap } from 'rxjs';
import { AuthenticatorGuardService } from '@bank/auth/authenticator-guard.service';
import { SignedInService } from '@bank/auth/signed-in.service';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { busy } from '@bank/core/reactive/busy';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { DeviceFacts } from '@bank/device/device-facts';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { provideProducts } from '@bank/products/provide-products';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { TrialForm } from './trial-form';
import { TrialManagerService } from './trial-manager.service';

interface Outcome {
  look: 'success' | 'attention' | 'error' | 'default';
  text: string;
}

/** A real transfer on the stand-in bank, to try every way that a confirmation can take. */
@Component({
  imports: [
    AlertComponent,
    GenericControl,
    LoaderComponent,
    RouterLink,
    ShowcasePageComponent,
    UiButtonComponent,
  ],
  template: `
    <showcase-page title="Пробная операция">
      @if (form(); as form) {
        @if (!form.IsConfirm) {
          <div>
            @for (control of form.Controls; track control) {
              <generic-control [model]="control" [form]="form.Form" />
            }
          </div>
        }
        <div role="status" aria-label="Итог">
          @if (outcome(); as outcome) {
            <tv-alert withIcon [type]="outcome.look" [disabledParts]="['Header', 'Aside']">
              {{ outcome.text }}
            </tv-alert>
          }
        </div>
        @if (form.IsConfirm) {
          <tv-ui-button type="secondary" (onClick)="start()">Новая операция</tv-ui-button>
        } @else {
          <tv-ui-button [loading]="form.Loading" (onClick)="pay(form)">Оплатить</tv-ui-button>
        }
      } @else if (!isLoading()) {
        <tv-alert withIcon [disabledParts]="['Header', 'Aside']">
          Операция идёт по счетам клиента: войдите и вернитесь на эту страницу.
        </tv-alert>
        <tv-ui-button routerLink="/account" tabindex="-1">Войти</tv-ui-button>
      }
      <loader [loading]="isLoading()" />
    </showcase-page>
  `,
  providers: [provideProducts()],
  encapsulation: ViewEncapsulation.None,
})
export class TrialOperationPage {
  protected readonly form = signal<TrialForm | null>(null);
  protected readonly outcome = signal<Outcome | null>(null);
  protected readonly isLoading = busy();
  private readonly _manager = inject(TrialManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _signedIn = inject(SignedInService);
  private readonly _guard = inject(AuthenticatorGuardService);
  private readonly _device = inject(DeviceFacts);

  constructor() {
    onSessionEnd(() => this.form.set(null));
    onBack(() => !this._isBegun() || askQuestion(this._modals, 'Выйти без оплаты?'));
    this.start();
  }

  protected start(): void {
    this._isSignedIn()
      .pipe(
        switchMap((isIn) => (isIn ? this._manager.initialize(new TrialForm()) : EMPTY)),
        this.isLoading.during(),
      )
      .subscribe({
        next: (form) => {
          this.form.set(form);
          this.outcome.set(null);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  protected pay(form: TrialForm): void {
    if (form.IsConfirm || !this._manager.checkValid(form)) return;
    this.outcome.set(null);
    this._manager.send(form).subscribe({
      complete: () => this.outcome.set(outcomeOf(form)),
      error: (error: unknown) =>
        this.outcome.set({
          look: form.OutcomeUnknown ? 'attention' : 'error',
          text: HttpError.safeCast(error).ErrorText ?? '',
        }),
    });
  }

  private _isBegun(): boolean {
    const form = this.form();
    return !!form?.AmountControl?.CurrentValue && !form.IsConfirm;
  }

  /** A browser keeps its client through a reload; a phone asks for the PIN. */
  private _isSignedIn(): Observable<boolean> {
    if (this._signedIn.isSignedIn || this._device.isPhone) return of(this._signedIn.isSignedIn);
    return this._guard.canActivateDebugMode().pipe(map((result) => result === true));
  }
}

function outcomeOf({ IsConfirm, OutcomeUnknown, TransactionId }: TrialForm): Outcome {
  if (IsConfirm) return { look: 'success', text: `Операция выполнена, №\u00a0${TransactionId}` };
  return OutcomeUnknown
    ? { look: 'attention', text: 'Результат неизвестен: проверьте историю операций' }
    : { look: 'default', text: 'Операция не подтверждена' };
}
