/*
 * Supplies the values for a page of amounts, currency signs, timers and progress samples. The
 * amounts and currencies are fixed lists, while two signals hold what may change on the page. The
 * timers are models created with the component and started in its constructor; one of them is
 * started again whenever it reports a reset.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { AccordeonComponent } from '@bank/ui-kit/accordion/accordeon';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { NumberFormatDirective } from '@bank/ui-kit/amounts/number-format.directive';
import { TvTextAutoSizeDynamicDirective } from '@bank/ui-kit/directives/text-auto-size-dynamic.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ProgressBarComponent } from '@bank/ui-kit/progress-bar/progress-bar';
import { CircleTimer } from '@bank/ui-kit/timers/circle-timer';
import { TimerComponent } from '@bank/ui-kit/timers/timer';
import { TimerModel } from '@bank/ui-kit/timers/timer-model';
import { GuideGroupTitleComponent } from '../widgets/guide-group-title';
import { SampleComponent } from '../widgets/sample';
import { ShowcasePageComponent } from '../widgets/showcase-page';

@Component({
  imports: [
    AccordeonComponent,
    BalanceFormatDirective,
    CurrencySignDirective,
    GuideGroupTitleComponent,
    NumberFormatDirective,
    ProgressBarComponent,
    SampleComponent,
    ShowcasePageComponent,
    SvgComponent,
    TimerComponent,
    TvTextAutoSizeDynamicDirective,
  ],
  templateUrl: './amounts-showcase-page.html',
  styleUrl: './amounts-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AmountsShowcasePage {
  /**
   * Chosen to cover different cases: zero, a value with thousands and kopecks, a negative one, one
   * below a rouble, a whole number, and a string with a decimal comma instead of a number.
   */
  protected readonly amounts = [0, 1234567.89, -9876.5, 0.05, '1500,5', 100];
  protected readonly currencies = ['810', '840', '978', 'AirMiles', 'A98', 'A99', 'A76', '392'];
  protected readonly resend = new TimerModel();
  protected readonly warning = new CircleTimer();
  protected readonly areLimitsOpen = signal(false);
  protected readonly message = signal('');

  /**
   * The 60 given here covers only the first run; the OnReset handler sets the same 60 for later
   * ones, so change the two together. The other timer gets 180 once and has no such handler.
   */
  constructor() {
    this.resend.setTimeOut(60);
    this.warning.setTimeOut(180);
    this.resend.OnReset.subscribe(() => this.resend.setTimeOut(60));
  }
}
