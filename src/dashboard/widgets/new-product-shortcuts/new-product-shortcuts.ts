import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { AnalyticsEventCategory } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { inPlaceOfPage } from '../../advertised-link.service';
import {
  NewProductShortcut,
  NewProductShortcutsService,
} from '../../new-product-shortcuts.service';

/** The ways to a new product, under their title. Without any it takes no room. */
@Component({
  selector: 'new-product-shortcuts',
  imports: [SanitizeHtmlPipe],
  templateUrl: './new-product-shortcuts.html',
  styleUrl: './new-product-shortcuts.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NewProductShortcutsComponent {
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _inPlace = inPlaceOfPage();
  private readonly _list = toSignal(inject(NewProductShortcutsService).newProductShortcuts$);

  protected readonly shortcutsLoading = computed(() => this._list() === null);
  protected readonly newProductShortcuts = computed(
    () => this._list()?.filter(({ show }) => show === true) ?? [],
  );

  protected navigateTo({ title, url }: NewProductShortcut): void {
    if (title) this._tracker.trackEvent(AnalyticsEventCategory.mainPageActions, title);
    this._links.checkLinkAndOpen(url, this._inPlace);
  }
}
