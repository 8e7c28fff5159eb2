/*
 * Lists the steps by which the client confirms the bank at the tax service, and meanwhile keeps
 * asking whether that has happened. Polling starts when the page is entered and ends when it has
 * been left, when it is destroyed, or with the first answer that arrives while the page is on
 * display; that answer leads to the success page. One subscription field holds the current poll,
 * so a new one has to end the old one first.
 */
import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, EMPTY, exhaustMap, filter, interval, Subscription, take } from 'rxjs';
import { onDisplay } from '@bank/core/navigation/on-display';
import { AppOptions } from '@bank/core/settings/app-options';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { Section, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { SelfEmployedStateComponent } from '../../widgets/state-frame/state-frame';

/** How often the bank is asked whether the client has confirmed it, in ms. */
const PERIOD = 5000;

/** Tells how to confirm the bank in the tax service's own cabinet, and waits for that while it is shown. */
@Component({
  imports: [InAppBrowserDirective, IonContent, SelfEmployedStateComponent],
  template: `
    <ion-content class="white-page">
      <self-employed-state
        kind="process"
        heading="Для завершения регистрации"
        button="На главную"
        (goOn)="navigation.toCabinet()"
      >
        <ol class="self-employed-info__steps">
          @for (step of steps; track step) {
            <li>{{ step }}</li>
          }
        </ol>
        <p class="self-employed-state__text">
          После этого регистрация будет<br />успешно завершена
        </p>
        @if (linkFns; as link) {
          <p class="self-employed-info__link">
            Перейти в
            <a regime="pureUrl" [href]="link" [inAppBrowser]="link">Личный кабинет ФНС</a>
          </p>
        }
      </self-employed-state>
    </ion-content>
  `,
  styles: `
    .self-employed-info__steps {
      display: grid;
      gap: var(--gap-3);
      margin: var(--gap-6) 0 0;
      padding: var(--gap-4);
      border-radius: var(--radius-card);
      background: var(--page);
      font: var(--type-row);
      list-style: none;
      text-align: left;
    }

    .self-employed-info__link {
      margin: var(--gap-3) 0 0;
      font: var(--type-row);

      a {
        display: inline-block;
        padding-block: 11px;
        color: var(--accent-strong);
        font: inherit;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedRegisterInfoPageComponent {
  private readonly _service = inject(SelfEmployedService);
  protected readonly navigation = inject(SectionNavigation);
  /**
   * The paragraph with the link is left out if the options hold none.
   */
  protected readonly linkFns = AppOptions.Instance.linkFns;
  private readonly _isOnDisplay = onDisplay();
  /**
   * An empty subscription to begin with, so that unsubscribe can be called before any poll has
   * started.
   */
  private _poll = new Subscription();

  /**
   * The template tracks the steps by their text, so no two of them should be the same.
   */
  protected readonly steps = [
    '1. Перейдите в личный кабинет ФНС.',
    '2. Выберите способ входа по номеру телефона, введите свой номер.',
    '3. Вам будет отправлено SMS с кодом для входа в личный кабинет ФНС.',
    '4. В личном кабинете ФНС перейдите в «Настройки», выберите «Партнеры».',
    '5. Выберите партнера «Тавида|Банк», нажмите «Подтвердить».',
  ];

  constructor() {
    // The arrow function reads the field only at destruction and so ends the latest poll, not the
    // one that stood there at the start.
    inject(DestroyRef).onDestroy(() => this._poll.unsubscribe());
  }

  ionViewWillEnter(): void {
    // Entering can happen again without a completed leave, for instance after a swipe back that
    // was broken off; without this two polls would run side by side.
    this._poll.unsubscribe();
    // The first question goes out after 5 seconds, not at once. exhaustMap ignores ticks while a
    // request is open: one sent at 5 s and answered at 12 s swallows the tick at 10 s, and the
    // next goes out at 15 s. catchError sits on the inner request, so a failure ends that request
    // and not the interval. The filter stands before take(1), so an answer that comes while the
    // page is hidden is not used up.
    this._poll = interval(PERIOD)
      .pipe(
        // A failure means "not yet".
        exhaustMap(() =>
          this._service.checkStatusbindPartnerWithInn().pipe(catchError(() => EMPTY)),
        ),
        filter(() => this._isOnDisplay()),
        take(1),
      )
      .subscribe(() => this.navigation.replace(`${Section}/success`));
  }

  /** Not earlier: a swipe back may be broken off. */
  ionViewDidLeave(): void {
    this._poll.unsubscribe();
  }
}
