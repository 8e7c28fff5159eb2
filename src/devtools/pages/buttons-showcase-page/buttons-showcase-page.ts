/*
 * Lists what the page of buttons goes through: button types, sizes and icon names, along with
 * three ready icon settings. The lists are read from their sources when the component is created,
 * so the page needs no edit here when a type, a size or an icon is added.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ButtonSize, ButtonType, UiButtonComponent } from '@bank/ui-kit/button/button';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import iconTable from '../../../../icons/icons.json';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { SampleComponent } from '../../widgets/sample';
import { ShowcasePageComponent } from '../../widgets/showcase-page';

@Component({
  imports: [
    GuideGroupTitleComponent,
    IconComponent,
    SampleComponent,
    ShowcasePageComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './buttons-showcase-page.html',
  styleUrl: './buttons-showcase-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ButtonsShowcasePage {
  protected readonly types = Object.values(ButtonType);
  protected readonly sizes = Object.values(ButtonSize);
  /**
   * Only the keys of the JSON table are used, as icon names; its values are not read here.
   */
  protected readonly icons = Object.keys(iconTable);
  /**
   * The const assertion keeps 'left' a literal type; as a plain string it would not fit an input
   * that accepts only certain positions.
   */
  protected readonly star = { iconName: 'star', iconPosition: 'left' } as const;
  protected readonly next = { iconName: 'arrow-right', iconPosition: 'right' } as const;
  protected readonly plus = { iconName: 'plus', iconPosition: 'center' } as const;
}
