import { Component, ViewEncapsulation } from '@angular/core';

/** The body of a settings page: white cards of rows, texts, fields, and a footer that stays in view. */
@Component({
  selector: '.settings-page[settings-page-shared-css]',
  template: '<ng-content />',
  styleUrl: './settings-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SettingsPageCss {}
