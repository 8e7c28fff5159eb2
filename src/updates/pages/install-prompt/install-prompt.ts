/*
 * Shows a sheet that announces the system's next screen and runs the matching step on each tap of
 * its button. The sheet itself only emits submit; showInstallPrompt listens, keeps the current
 * step and calls the functions its caller supplied. Starting at "openSettings", it switches the
 * same sheet to "install" once permission is given, so that path takes two taps.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { EMPTY, exhaustMap, mergeMap, Observable, take, takeUntil, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

const texts = {
  openSettings: {
    title: 'Разрешите установку',
    subtitle: 'На следующем шаге разрешите установку из другого источника',
  },
  install: { title: 'Установка', subtitle: 'Нажмите установить на следующем экране' },
};

/**
 * A further key in the texts would also need its own branch in showInstallPrompt, where everything
 * but "install" asks for permission.
 */
export type InstallPromptKind = keyof typeof texts;

/** Prepares the client for the system's screen that comes next. */
@Component({
  imports: [UiButtonComponent],
  template: `
    <div class="prompt-modal" aria-live="polite">
      <h2 class="prompt-modal__title">{{ title }}</h2>
      <p class="prompt-modal__subtitle">{{ subtitle }}</p>
    </div>
    <div class="prompt-modal__btn-block">
      <tv-ui-button [model]="{ Title: 'Понятно' }" (onClick)="executeAction()" />
    </div>
  `,
  styleUrl: './install-prompt.scss',
  encapsulation: ViewEncapsulation.None,
})
export class InstallPromptModalComponent extends ModalComponentBase<void> {
  @tracked accessor title = '';
  @tracked accessor subtitle = '';

  /**
   * Called again on the open sheet when the permission has been given, to replace the words.
   */
  override initialize(kind: InstallPromptKind): void {
    this.title = texts[kind].title;
    this.subtitle = texts[kind].subtitle;
  }

  protected executeAction(): void {
    this.submit.next();
  }
}

/** What "Понятно" does; each step answers whether it succeeded. */
interface InstallSteps {
  allow(): Observable<boolean>;
  install(): Observable<boolean>;
}

/** Asks for the permission until it is given, then announces the installer and answers whether it has started. */
export function showInstallPrompt(
  modals: ModalService,
  kind: InstallPromptKind,
  steps: InstallSteps,
): Observable<boolean> {
  const modal = openModal(modals, InstallPromptModalComponent, [kind], AsSheet);
  // Completing without a value, not failing, is what the caller expects when no prompt is shown.
  if (!modal) return EMPTY;
  const prompt = modal.content;

  let step = kind;
  const allow = (): Observable<never> =>
    steps.allow().pipe(
      mergeMap((isAllowed) => {
        // Moves the step and the words together. A refusal changes neither, so the next tap asks
        // again.
        if (isAllowed) prompt.initialize((step = 'install'));
        return EMPTY;
      }),
    );
  // Taps are ignored while a step is still running. The permission step emits nothing and so does
  // not use up take(1); the first answer of the install step, true or false, closes the sheet. If
  // the sheet ends earlier, the stream completes without a value.
  return prompt.submit.pipe(
    exhaustMap(() => (step === 'install' ? steps.install() : allow())),
    takeUntil(modal.end$),
    take(1),
    tap(modal.close),
  );
}
