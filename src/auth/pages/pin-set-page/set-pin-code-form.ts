import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, concatMap, filter, of } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CreatePinManagerService } from '../../create-pin-manager.service';
import { PinCheckResult } from '../../model/pin-check-result';
import { PinCodeEntryModel } from '../../model/pin-code-entry-model';
import { SecurityService } from '../../security.service';
import { UserService } from '../../user.service';
import { PinCodeKeyboardComponent } from '../../widgets/pin-code-keyboard/pin-code-keyboard';
import { PinScreen } from '../../widgets/pin-screen/pin-screen';

export const AUTH_METHODS_PAGE = '/cabinet/settings/auth-methods';

const WRONG = 'Код введен неверно';

/** Asks for the current PIN if there is one, then twice for the new one, and saves it. */
@Component({
  selector: 'set-pin-code-form',
  imports: [LoaderComponent, PinCodeKeyboardComponent, PinScreen, ReactiveFormsModule],
  template: `
    @if (step(); as step) {
      <pin-screen
        [heading]="step.model.IsError ? step.errorText : step.text"
        [digits]="step.digits"
        [isError]="step.model.IsError"
        [isAccepted]="Loading()"
      >
        <pin-code-keyboard
          [formControl]="step.model.Form.controls[step.name]"
          [modalShown]="!Loading() && !step.digits.Complete"
          [isReset]="step.name !== 'Pin'"
          (resetEvent)="step.name === 'CurrentPin' ? signOut() : step.model.reset()"
        />
      </pin-screen>
    }
    <loader typeBg="transparent" [loading]="Loading()" />
  `,
  styleUrl: './set-pin-code-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SetPinCodeFormComponent {
  /** Any text: the PIN is being changed. */
  readonly edit = input<string | null>();
  /** The PIN is saved: "editMode" for a changed one, else an empty text. */
  readonly success = output<string>();

  protected readonly viewModel = signal<PinCodeEntryModel | undefined>(undefined);
  /** Stays raised after the saving, until the page has been left. */
  protected readonly Loading = signal(false);
  protected readonly step = computed(() => {
    const model = this.viewModel();
    return model && { model, ...this._stepOf(model) };
  });

  private readonly _manager = inject(CreatePinManagerService);
  private readonly _security = inject(SecurityService);
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _events = inject(GlobalEventService);
  private readonly _navigation = inject(NavController);
  private readonly _destroy = inject(DestroyRef);

  constructor() {
    this._manager
      .initialize()
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: (model) => this._show(model),
        error: (error: unknown) => this._modals.showError(error),
      });
    // The first step back drops the new PIN, the next one leaves.
    onBack(() => {
      const model = this.viewModel();
      const hasBegun = !!model?.Pin.getValue();
      if (!this.Loading()) model?.reset();
      return of(!hasBegun);
    });
  }

  protected signOut(): void {
    this._user.logout();
  }

  private _stepOf({ CurrentPin, CurrentPinRequired, Pin, RepeatPin }: PinCodeEntryModel) {
    if (CurrentPin && CurrentPinRequired) {
      const text = 'Введите старый код доступа к приложению';
      return { name: 'CurrentPin', digits: CurrentPin, text, errorText: WRONG } as const;
    }
    if (Pin.Complete) {
      const text = 'Повторите код доступа';
      return { name: 'RepeatPin', digits: RepeatPin, text, errorText: WRONG } as const;
    }
    const text = this.edit()
      ? 'Введите новый код доступа к приложению'
      : 'Придумайте код доступа к приложению';
    return { name: 'Pin', digits: Pin, text, errorText: 'Коды доступа не совпадают' } as const;
  }

  private _show(model: PinCodeEntryModel): void {
    this.viewModel.set(model);
    // Tries count as those of a sign-in do, so opening the page anew brings no new ones.
    model.OnCurrentPin.pipe(
      concatMap((pin) => this._security.checkPinCode(pin)),
      catchError(() => of(PinCheckResult.fail())),
    ).subscribe(({ Success, AttemptsRemaining }) => {
      model.answerCurrentPin(Success);
      if (!Success && !AttemptsRemaining) this.signOut();
    });
    model.OnComplete.pipe(filter(Boolean), takeUntilDestroyed(this._destroy)).subscribe(() =>
      this._save(model),
    );
  }

  private _save(model: PinCodeEntryModel): void {
    this.Loading.set(true);
    this._manager
      .submit(model)
      .pipe(takeUntilDestroyed(this._destroy))
      .subscribe({
        next: () => {
          this._events.authorizationEvent();
          this.success.emit(this.edit() ? 'editMode' : '');
        },
        error: (error: unknown) => {
          this.Loading.set(false);
          model.reset();
          // Without a PIN the cabinet is shut: a first one is tried again here.
          if (model.CurrentPin) void this._navigation.navigateRoot(AUTH_METHODS_PAGE);
          this._modals.showError(error);
        },
      });
  }
}
