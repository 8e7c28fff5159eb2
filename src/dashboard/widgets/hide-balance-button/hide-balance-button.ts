import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import {
  AnalyticsEventCategory,
  MainPageButtonAction,
} from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { BalanceViewService } from '@bank/products/balance-view.service';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The eye that hides and shows amounts on every page. Its icon says what a tap will do. */
@Component({
  selector: 'hide-balance-button',
  imports: [SvgComponent],
  template: `
    <button
      type="button"
      class="hide-balance-button"
      [attr.aria-label]="isHidden() ? 'Показать суммы' : 'Скрыть суммы'"
      (click)="toggleButton()"
    >
      <tv-svg [iconPath]="iconPath()" />
    </button>
  `,
  styleUrl: './hide-balance-button.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HideBalanceButtonComponent {
  private readonly _hiding = inject(BalanceViewService);
  private readonly _tracker = inject(EventTrackerService);

  protected readonly isHidden = computed(() => this._hiding.getCurrentShowStatus());
  protected readonly iconPath = computed(() =>
    this.isHidden() ? 'sprite.svg#visibility' : 'sprite.svg#visibility_off',
  );

  protected toggleButton(): void {
    this._tracker.trackEvent(
      AnalyticsEventCategory.mainPageActions,
      MainPageButtonAction.hideBalanceButtonClick,
    );
    this._hiding.toggleShowStatus();
  }
}
