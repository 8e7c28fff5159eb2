import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { HousePageCss } from './house-page-css';

/** A page of "Мой дом" that asks for something, and the one button that goes on with it. */
@Component({
  selector: 'house-step',
  imports: [
    EventTrackerDirective,
    HousePageCss,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    UiButtonComponent,
  ],
  template: `
    <new-header [label]="label()" [isNewLineLabel]="isNewLineLabel()" />
    <ion-content>
      <div class="house-page" house-page-css>
        <ng-content />
        @if (hasButton()) {
          <div class="house-page__footer">
            <tv-ui-button
              eventTracker="click"
              [eventCategory]="category"
              [eventAction]="action()"
              [enabled]="enabled() && !busy()"
              (onClick)="goOn.emit()"
              >{{ button() }}</tv-ui-button
            >
          </div>
        }
      </div>
    </ion-content>
    <loader [loading]="busy()" />
  `,
  styles: 'house-step { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class HouseStepComponent {
  readonly label = input<string>();
  readonly isNewLineLabel = input(false);
  readonly button = input('Продолжить');
  /** What the button's tap is counted as. */
  readonly action = input.required<MyHousePageAction>();
  /** Not before the page knows what it asks for. */
  readonly hasButton = input(true);
  readonly enabled = input(false);
  readonly busy = input(false);
  readonly goOn = output();

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
}
