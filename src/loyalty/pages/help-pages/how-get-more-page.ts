import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { cssUrl } from '@bank/core/utils/css-url';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { AdditionalInfoFaqService } from '../../additional-info-faq.service';
import { ExtraInfoLoyaltyModel } from '../../model/help-topics';

/** Ways to more bonuses. */
@Component({
  imports: [IonContent, LoadComponent, NewHeaderComponent, SanitizeHtmlPipe],
  template: `
    <new-header label="Как получать больше?" />
    <ion-content mode="md" [forceOverscroll]="false">
      <tv-load
        page
        class="loyalty-help"
        shape="cards"
        failed="Не удалось загрузить советы"
        [of]="topics"
      >
        @for (topic of topics.items(); track $index) {
          <button
            type="button"
            class="loyalty-advice"
            [style.background-color]="topic.color"
            (click)="toDetail(topic)"
          >
            <span class="loyalty-advice__texts">
              <span
                class="loyalty-advice__title"
                [innerHTML]="topic.description | sanitizeHtml"
              ></span>
              <span [innerHTML]="topic.shortDescription | sanitizeHtml"></span>
              <span class="loyalty-advice__more">Подробнее</span>
            </span>
            <span
              class="loyalty-advice__picture"
              [style.background-image]="cssUrl(topic.logoBase64)"
            ></span>
          </button>
        }
      </tv-load>
    </ion-content>
  `,
  styleUrls: ['../../loyalty.scss', './help-pages.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class HowGetMorePage {
  private readonly _texts = inject(AdditionalInfoFaqService);
  private readonly _router = inject(Router);

  protected readonly topics = new Load(() => this._texts.getExtraInfoLoyaltyList());
  protected readonly cssUrl = cssUrl;

  constructor() {
    this.topics.load();
  }

  protected toDetail(topic: ExtraInfoLoyaltyModel): void {
    void this._router.navigateByUrl(
      '/cabinet/main/loyalty/additional-info/how-get-more/detail-info',
      { state: { topic } },
    );
  }
}
