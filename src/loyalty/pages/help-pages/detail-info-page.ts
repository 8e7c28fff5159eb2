import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { onEntry } from '@bank/core/navigation/on-entry';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { ExtraInfoLoyaltyModel, FaqLoyaltyModel } from '../../model/help-topics';
import { FaqAccordionComponent } from './faq-accordion';

/** One topic of the help, as panels or as cards. */
@Component({
  imports: [FaqAccordionComponent, IonContent, NewHeaderComponent, SanitizeHtmlPipe],
  template: `
    <new-header [isNewLineLabel]="true" [label]="title()" />
    <ion-content mode="md" [forceOverscroll]="false">
      <div class="loyalty-help">
        @for (item of detailInfo()?.data; track $index) {
          @if (isSpoiler()) {
            <faq-accordion [title]="item.title" [text]="item.subtitle" />
          } @else {
            <section class="loyalty-help__card">
              <h2 [innerHTML]="item.title | sanitizeHtml"></h2>
              <div [innerHTML]="item.subtitle | sanitizeHtml"></div>
            </section>
          }
        }
      </div>
    </ion-content>
  `,
  styleUrl: './help-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LoyaltyDetailInfoPage {
  protected readonly detailInfo = signal<FaqLoyaltyModel | ExtraInfoLoyaltyModel | null>(null);

  constructor() {
    const router = inject(Router);
    onEntry<{ topic: FaqLoyaltyModel | ExtraInfoLoyaltyModel }>(({ topic }) => {
      if (topic) this.detailInfo.set(topic);
    });
    if (!this.detailInfo()) {
      void router.navigateByUrl('/cabinet/main/loyalty', { replaceUrl: true });
    }
  }

  protected isSpoiler(): boolean {
    const topic = this.detailInfo();
    return !!topic && 'isSpoiler' in topic && topic.isSpoiler;
  }

  /** The header shows text; the bank's title may hold markup. */
  protected title(): string {
    const markup = this.detailInfo()?.description ?? '';
    return new DOMParser().parseFromString(markup, 'text/html').body.textContent ?? '';
  }
}
