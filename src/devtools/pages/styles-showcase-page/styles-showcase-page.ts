import { Component, ViewEncapsulation } from '@angular/core';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { SampleComponent } from '../../widgets/sample';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

/** The shared classes that need no component: headings, links, amounts, marks and chips. */
@Component({
  imports: [GuideGroupTitleComponent, SampleComponent, ShowcasePageComponent],
  templateUrl: './styles-showcase-page.html',
  styleUrl: './styles-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StylesShowcasePage {
  protected readonly colours = [
    'accent',
    'accent-strong',
    'accent-soft',
    'success',
    'success-strong',
    'success-soft',
    'warning',
    'warning-strong',
    'warning-soft',
    'error',
    'error-soft',
    'title',
    'text',
    'text-soft',
    'text-faint',
    'page',
    'surface',
    'surface-soft',
    'surface-strong',
    'line',
  ];
}
