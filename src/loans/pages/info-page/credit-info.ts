import { Component, computed, input, signal, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { ShowMoreDirective } from '@bank/ui-kit/directives/show-more.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditViewModel } from '../../model/credit-view-model';
import { CreditDocumentsComponent } from '../../widgets/credit-documents/credit-documents';

/** All facts of a loan or a credit card, with its description and its documents. */
@Component({
  selector: 'credit-info',
  imports: [
    CreditDocumentsComponent,
    HintComponent,
    ProductInfoCss,
    RouterLink,
    SanitizeHtmlPipe,
    ShowMoreDirective,
    SvgComponent,
  ],
  templateUrl: './credit-info.html',
  styles: `
    credit-info {
      a.product-info__item {
        text-decoration: none;
      }

      /* A blank stands before the sign already. */
      .currency {
        padding-left: 0;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditInfoComponent {
  /** With its details. */
  readonly credit = input.required<CreditViewModel>();

  protected readonly rows = computed(() => this.credit().Table?.Items.filter(({ show }) => show));
  protected readonly isDescriptionLong = signal(false);
  protected readonly isDescriptionOpen = signal(false);

  protected showMore(): void {
    this.isDescriptionOpen.update((isOpen) => !isOpen);
  }
}
