import { Component, ViewEncapsulation } from '@angular/core';

/** The look of a settings block that folds; the `tv-accordeon` inside it does the folding. */
@Component({
  selector: '.settings-accordion[settings-accordion-shared-css]',
  template: '<ng-content />',
  styleUrl: './settings-accordion.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SettingsAccordionComponent {}
