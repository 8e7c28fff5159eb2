/*
 * Shows a title, an optional button and a row of footer actions, all handed over through
 * `initialize`. A tap in the footer comes back as the action's key, which `executeAction` turns
 * into an address, a navigation and a `cancel`. The optional button takes another path: its own
 * `action` runs and nothing here closes the modal for it.
 */
import { Component, inject, OnDestroy, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '../button/button';
import { ActionButtonEntry, OperationAction } from './action-button-entry';
import { StatementItemActionButtonsComponent } from './statement-item-action-buttons';

export interface ResultButton {
  name: string;
  /** It closes the modal by itself before it goes on. */
  action: () => void;
}

/**
 * Keys without an entry give undefined, which `executeAction` checks for.
 */
const addresses: Partial<Record<string, string>> = {
  [OperationAction.toTemplates]: '/cabinet/template/list',
  [OperationAction.toMain]: '/cabinet/main',
};

/** Says that something is done, and offers where to go next. `cancel` tells that it has gone, however it went. */
@Component({
  selector: 'result-modal',
  imports: [StatementItemActionButtonsComponent, UiButtonComponent],
  template: `
    <div class="result-modal__header">
      <span class="result-modal__icon"></span>
      <h2 class="result-modal__title">{{ title }}</h2>
      @if (button; as button) {
        <tv-ui-button type="secondary" (onClick)="button.action()">{{ button.name }}</tv-ui-button>
      }
    </div>
    <statement-item-action-buttons
      class="result-modal__footer"
      [actions]="footerButtons"
      (executeAction)="executeAction($event)"
    />
  `,
  styleUrl: './result-modal.scss',
  host: { class: 'result-modal fade-enter' },
  encapsulation: ViewEncapsulation.None,
})
export class ResultModalComponent extends ModalComponentBase implements OnDestroy {
  private readonly _router = inject(Router);

  @tracked accessor title = '';
  @tracked accessor button: ResultButton | null | undefined;
  @tracked accessor footerButtons: readonly ActionButtonEntry[] = [];

  override initialize(
    title: string,
    button?: ResultButton | null,
    footerButtons: readonly ActionButtonEntry[] = [],
  ): void {
    this.title = title;
    // Null or undefined leaves the button out of the template.
    this.button = button;
    this.footerButtons = footerButtons;
  }

  executeAction(key: string): void {
    const address = addresses[key];
    // An action without an address, such as `repeat`, neither navigates nor closes the modal.
    if (!address) return;
    // The navigation is not awaited: `cancel` goes out at once, whether or not the route changes
    // in the end.
    void this._router.navigateByUrl(address);
    this.cancel.next(undefined);
  }

  ngOnDestroy(): void {
    // Covers a removal without any footer tap, so whoever waits for `cancel` still hears of it.
    this.cancel.next(undefined);
  }
}
