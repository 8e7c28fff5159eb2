import { booleanAttribute, Component, input, output, ViewEncapsulation } from '@angular/core';
import { EmptyStateComponent } from './empty-state';
import { Load } from './load';
import { LoadFailureComponent } from './load-failure';
import { LoadPlaceholderComponent, PlaceholderShape } from './load-placeholder';

type Shown = Pick<Load<unknown>, 'needsPlaceholder' | 'hasFailed' | 'isEmpty' | 'load'>;

/**
 * The view of a `Load`: a placeholder, the content put into it, what is said of an empty answer, or
 * the failure with "Повторить". An element marked `load-placeholder`, `load-empty` or `load-failed`
 * takes the place of the usual one. It brings no gutters.
 */
@Component({
  selector: 'tv-load',
  imports: [EmptyStateComponent, LoadFailureComponent, LoadPlaceholderComponent],
  template: `
    @if (of().needsPlaceholder) {
      <ng-content select="[load-placeholder]">
        <tv-load-placeholder [shape]="shape()" [count]="count()" />
      </ng-content>
    } @else if (of().hasFailed) {
      <ng-content select="[load-failed]">
        <tv-load-failure [text]="failed()" [page]="page()" (retry)="askAgain()" />
      </ng-content>
    } @else if (of().isEmpty) {
      <ng-content select="[load-empty]">
        <tv-empty-state [text]="empty()" [note]="emptyNote()" [page]="page()" />
      </ng-content>
    } @else {
      <ng-content />
    }
  `,
  styles: '@layer kit { tv-load { display: block; } }',
  encapsulation: ViewEncapsulation.None,
})
export class LoadComponent {
  readonly of = input.required<Shown>();
  /** The shape of what is coming, and how many of it. */
  readonly shape = input<PlaceholderShape>('rows');
  readonly count = input<number>();
  /** Names what is missing: "Не удалось загрузить вклады". */
  readonly failed = input('Не удалось загрузить данные');
  readonly empty = input('Здесь пока ничего нет');
  readonly emptyNote = input('');
  /** It is all that the page shows, so failure and emptiness stand in the page's middle. */
  readonly page = input(false, { transform: booleanAttribute });

  /** Comes before "Повторить" loads again: the moment to drop a kept reply. */
  readonly retry = output();

  protected askAgain(): void {
    this.retry.emit();
    // Whoever heard of the retry may have loaded already.
    if (this.of().hasFailed) this.of().load();
  }
}
