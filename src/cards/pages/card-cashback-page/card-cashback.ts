import { Component, computed, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { ShowMoreDirective } from '@bank/ui-kit/directives/show-more.directive';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { ProgressBarComponent } from '@bank/ui-kit/progress-bar/progress-bar';
import { CardCashbackInfoModel } from '../../model/card-cashback-info-model';

@Component({
  selector: 'card-cashback',
  imports: [
    AlertComponent,
    HintComponent,
    ProductSumComponent,
    ProgressBarComponent,
    SanitizeHtmlPipe,
    ShowMoreDirective,
  ],
  templateUrl: './card-cashback.html',
  styleUrls: ['../card-pages.scss', './card-cashback.scss'],
  encapsulation: ViewEncapsulation.None,
  host: { class: 'card-cashback' },
})
export class CardCashbackComponent {
  readonly info = input.required<CardCashbackInfoModel>();

  private readonly _links = inject(OpenLinkService);

  protected readonly site = SettingsLoader.Instance.bankSite;
  protected readonly isShowMore = signal(false);
  /** The description is longer than its four lines. */
  protected readonly isShowMoreVisible = signal(false);
  protected readonly boxes = computed(() => {
    const info = this.info();
    return [
      {
        title: 'Начисленные бонусы за текущий месяц',
        hint: info.BonusRemainHint,
        part: info.BonusRemain,
        whole: info.MaxBonusAmount,
        percent: info.BonusRemainPercent,
      },
      {
        title: 'Сумма покупок за текущий месяц',
        hint: info.CountremainHint,
        part: info.Countremain,
        whole: info.MinCountRemain,
        percent: info.RemainPercent,
      },
    ];
  });

  protected getFullInfo(event: Event): void {
    event.preventDefault();
    this._links.checkLinkAndOpen(this.site);
  }
}
