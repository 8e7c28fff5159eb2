/*
 * Draws a product's actions as quick buttons under its plate. The items, the handling of a chosen
 * one and the disabled state come from the base class; this subclass adds only an analytics
 * category and a lookup from a title to a tracked action.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { AccountPageAction, AnalyticsEventCategory } from '@bank/core/statistics/analytics-events';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ProductActionMenuBase } from './product-action-menu-base';

const trackedActions = [
  AccountPageAction.topUpButtonClick,
  AccountPageAction.payButtonClick,
  AccountPageAction.requisitesButtonClick,
];

/** The quick actions under a product's plate. Their icons stand in the table of icons with "-direct341" and "-direct341-disabled". */
@Component({
  selector: 'product-single-menu-direct341',
  imports: [EventTrackerDirective, SvgComponent],
  templateUrl: './product-single-menu.html',
  styleUrl: './product-single-menu.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductSingleMenuComponent extends ProductActionMenuBase {
  protected readonly category = AnalyticsEventCategory.accountPageActions;

  /**
   * Compares the title with the enum's values letter for letter; a title outside the three in
   * trackedActions gives undefined.
   */
  translateTitleToActions(title: string): AccountPageAction | undefined {
    return trackedActions.find((action: string) => action === title);
  }
}
