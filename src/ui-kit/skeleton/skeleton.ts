import { Component, inject, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { SkeletonService } from './skeleton.service';

/**
 * Shows the element marked `skeleton-content` while data are awaited, then the one marked
 * `main-content`. `data-full-height`, `data-auto-width` and `data-background` fit it into the page.
 */
@Component({
  selector: 'tv-skeleton',
  template: `
    @if (Loading) {
      <div
        class="skeleton-content"
        [class.skeleton-content_animated]="animated()"
        role="status"
        aria-label="Загрузка"
      >
        <ng-content select="[skeleton-content]" />
      </div>
    } @else {
      <div class="skeleton-frame"><ng-content select="[main-content]" /></div>
    }
  `,
  styleUrl: './skeleton.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SkeletonComponent {
  /** Anything but true and false leaves the state as it was. */
  readonly loading = input<unknown>(false);
  readonly animated = input(true);

  private readonly _service = inject(SkeletonService);
  private readonly _isLoading = linkedSignal<unknown, boolean>({
    source: this.loading,
    computation: (loading, before) =>
      typeof loading === 'boolean' ? loading : (before?.value ?? false),
  });

  get Loading(): boolean {
    return this._service.Loading || this._isLoading();
  }
}
