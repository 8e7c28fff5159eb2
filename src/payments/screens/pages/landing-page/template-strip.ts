/*
 * Loads templates and standing authorisations together and turns them into one object for the
 * tiles, with a mark when part is missing. The parent starts the load through the public `tiles`
 * and is asked through `toMyHouse` to open the house. Taps on the other tiles are tracked first,
 * then handed to the route resolver. A failure of the authorisations leaves the strip standing,
 * one of the templates doesn't.
 */
import { Component, inject, output, ViewEncapsulation } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { orElse } from '@bank/core/reactive/or-else';
import { bankAddress } from '@bank/core/requests/bank-address';
import { AnalyticsEventCategory, PaymentsPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';
import { transferKind } from '@bank/operations/transfer-kinds';
import { NonAcceptModel } from '@bank/templates/model/non-accept-model';
import { isAutomatic, TemplateModel } from '@bank/templates/model/template-model';
import { NonAcceptService } from '@bank/templates/non-accept.service';
import { TemplateService } from '@bank/templates/template.service';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { PaymentPictureComponent } from '../../../engine/widgets/payment-picture';

/** The house, standing authorisations and templates of the client, side by side. */
@Component({
  selector: 'template-strip',
  imports: [LoadFailureComponent, PaymentPictureComponent],
  templateUrl: './template-strip.html',
  styleUrl: './template-strip.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TemplateStripComponent {
  readonly toMyHouse = output();

  private readonly _templates = inject(TemplateService);
  private readonly _nonAccepts = inject(NonAcceptService);
  private readonly _tracker = inject(EventTrackerService);

  protected readonly resolver = inject(TemplateRouteResolver);
  protected readonly housePicture = bankAddress('resources/MyHouse/onPayIconShablon.svg');
  /**
   * A template reaches only members of its component, so imported functions are put on the class.
   */
  protected readonly transferKind = transferKind;
  protected readonly isAutomatic = isAutomatic;

  /**
   * `forkJoin` fails when either request does, hence the fallback on the second. Its null tells a
   * failure from a client without authorisations: null gives an empty list marked incomplete,
   * while an empty array alone sets no mark.
   */
  readonly tiles = new Load(() =>
    forkJoin([
      this._templates.getTemplateSimpleList(),
      this._nonAccepts.getNonAccepts(true).pipe(orElse(null)),
    ]).pipe(
      map(([templates, nonAccepts]) => ({
        templates: inStripOrder(templates),
        nonAccepts: nonAccepts ?? [],
        isIncomplete: this._templates.Storage.Incomplete || !nonAccepts,
      })),
    ),
  );

  protected get partlyLoaded(): string {
    return this._templates.Storage.IncompleteText;
  }

  protected toNonAccept(authorisation: NonAcceptModel): void {
    this._track();
    this.resolver.toNonAccept(authorisation);
  }

  protected toTemplate(id: string): void {
    this._track();
    this.resolver.toDetail(id);
  }

  private _track(): void {
    this._tracker.trackEvent(
      AnalyticsEventCategory.paymentsPageActions,
      PaymentsPageAction.myTemplatesButtonClick,
    );
  }
}

/** Vendors, the newest first, then transfers, then payment orders. */
function inStripOrder(templates: readonly TemplateModel[]): TemplateModel[] {
  // `filter` returns a new array, so the in-place `sort` below doesn't touch the caller's list. A
  // template of a type not named below is left out of the strip.
  const ofKind = (kind: string) => templates.filter(({ Type }) => Type === kind);
  // Dates are compared as text, second against first, so '2024-02-01' comes before '2023-12-31'.
  return [
    ...ofKind('payment').sort((first, second) =>
      String(second.CreateDate ?? '').localeCompare(String(first.CreateDate ?? '')),
    ),
    ...ofKind('transfer'),
    ...ofKind('payment-order'),
  ];
}
