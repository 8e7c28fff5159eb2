/*
 * Prepares the state for a page that shows form layouts, a footer and skeletons. The constructor
 * raises the shared skeleton flag before the template first renders, while two local signals hold
 * choices that the template can read and change.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FormBodyComponent } from '@bank/ui-kit/layout/form-body';
import { FormGroupComponent } from '@bank/ui-kit/layout/form-group';
import { LayoutFormWrapperComponent } from '@bank/ui-kit/layout/layout-form-wrapper';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { SkeletonComponent } from '@bank/ui-kit/skeleton/skeleton';
import { SkeletonService } from '@bank/ui-kit/skeleton/skeleton.service';
import {
  SkeletonFormComponent,
  SkeletonProductStatementComponent,
} from '@bank/ui-kit/skeleton/skeleton-shapes';
import { FooterComponent } from '@bank/ui-kit/widgets/footer';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { SampleComponent } from '../../widgets/sample';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

@Component({
  imports: [
    FooterComponent,
    FormBodyComponent,
    FormGroupComponent,
    GuideGroupTitleComponent,
    LayoutFormWrapperComponent,
    PageContentComponent,
    SampleComponent,
    ShowcasePageComponent,
    SkeletonComponent,
    SkeletonFormComponent,
    SkeletonProductStatementComponent,
    UiButtonComponent,
  ],
  templateUrl: './layout-showcase-page.html',
  styleUrl: './layout-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LayoutShowcasePage {
  /**
   * Starts true, so the page opens in its loading state. It is separate from the flag in
   * SkeletonService: neither one reads or changes the other here.
   */
  protected readonly isLoading = signal(true);
  protected readonly hasSecondButton = signal(false);

  /**
   * The value goes through an injected service, so whatever else listens to the same instance
   * receives true as well.
   */
  constructor() {
    // The cabinet lowers the common flag; this page may be opened without it.
    inject(SkeletonService).OnInit.next(true);
  }
}
