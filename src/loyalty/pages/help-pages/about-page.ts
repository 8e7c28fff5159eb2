import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { AnalyticsEventCategory, CashbackPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { AdditionalInfoFaqService } from '../../additional-info-faq.service';
import { FaqLoyaltyModel } from '../../model/help-topics';

/** Questions about the programme, its rules and its video. */
@Component({
  imports: [IonContent, LoadComponent, NewHeaderComponent, SanitizeHtmlPipe, SvgComponent],
  template: `
    <new-header label="Подробнее о кешбэке" />
    <ion-content mode="md" [forceOverscroll]="false">
      <tv-load
        page
        class="loyalty-help"
        shape="cards"
        failed="Не удалось загрузить вопросы"
        [of]="info"
      >
        @if (info.value(); as info) {
          <div class="loyalty-rows">
            @for (topic of info[0]; track $index) {
              <button type="button" class="loyalty-row" (click)="toDetail(topic)">
                <span [innerHTML]="topic.description | sanitizeHtml"></span>
                <tv-svg class="loyalty-row__arrow" iconPath="sprite.svg#chevron_right" />
              </button>
            }
            @if (info[1].video_instruction_title; as video) {
              <button type="button" class="loyalty-row" (click)="open(info[1].video_url, video)">
                <span [innerHTML]="video | sanitizeHtml"></span>
                <tv-svg class="loyalty-row__arrow" iconPath="sprite.svg#chevron_right" />
              </button>
            }
          </div>
          @if (info[1].title; as rules) {
            <button
              type="button"
              class="loyalty-help__rules"
              [innerHTML]="rules | sanitizeHtml"
              (click)="open(info[1].url, rules)"
            ></button>
          }
        }
      </tv-load>
    </ion-content>
  `,
  styleUrls: ['../../loyalty.scss', './help-pages.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class LoyaltyAboutPage {
  private readonly _texts = inject(AdditionalInfoFaqService);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _router = inject(Router);

  protected readonly info = new Load(() =>
    forkJoin([this._texts.getFaqLoyaltyList(), this._texts.getPolicyInfo()]),
  );

  constructor() {
    this.info.load();
  }

  protected toDetail(topic: FaqLoyaltyModel): void {
    this._track(topic.description);
    void this._router.navigateByUrl('/cabinet/main/loyalty/additional-info/about/detail-info', {
      state: { topic },
    });
  }

  protected open(address: string | undefined, title: string): void {
    this._track(title);
    this._links.checkLinkAndOpen(address, undefined, { inBrowserView: true });
  }

  private _track(title: string): void {
    this._tracker.trackEvent(
      AnalyticsEventCategory.cashbackPageActions,
      CashbackPageAction.moreAboutItemButtonClick,
      title,
    );
  }
}
