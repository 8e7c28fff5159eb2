import {
  booleanAttribute,
  Component,
  computed,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { UiButtonComponent } from '../button/button';
import { EmptyStateComponent } from './empty-state';

/**
 * Says in its place what could not be loaded, and offers to try again. Its pictures are drawn here,
 * since the connection may be what has failed.
 */
@Component({
  selector: 'tv-load-failure',
  imports: [EmptyStateComponent, UiButtonComponent],
  template: `
    @if (page()) {
      <tv-empty-state page role="alert" [text]="text()" [note]="note() ?? advice()">
        <svg picture viewBox="0 0 120 84" aria-hidden="true">
          <ellipse cx="60" cy="77" rx="44" ry="5" fill="#83929b" opacity=".14" />
          <path
            d="M37 64a17 17 0 0 1-2.300-33.800A24 24 0 0 1 81 25.200 19.500 19.500 0 0 1 82 64z"
            fill="#a9dff8"
          />
          <g fill="none" stroke="#fff" stroke-width="3.500" stroke-linecap="round">
            <path d="M44 30a15 15 0 0 1 11-11" />
            <circle cx="88" cy="59" r="14" fill="#ef7f1a" stroke="none" />
            <path d="M88 52.500v7.500m0 5.500v.1" />
          </g>
        </svg>
        <tv-ui-button (onClick)="retry.emit()">{{ action() }}</tv-ui-button>
      </tv-empty-state>
    } @else {
      <div class="load-failure">
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path
            d="M9.500 5.600a6 6 0 0 1 8.500 5.400 4 4 0 0 1 2.800 6.700M18.500 19h-12a4.500 4.500 0 0 1-.6-9 6 6 0 0 1 .9-2.700M3.500 4l17 17"
          />
        </svg>
        <div class="load-failure__words" role="alert">
          <p class="load-failure__text">{{ text() }}</p>
          @if (note()) {
            <p class="load-failure__note">{{ note() }}</p>
          }
        </div>
        <button type="button" class="load-failure__retry" (click)="retry.emit()">Повторить</button>
      </div>
    }
  `,
  styleUrl: './load-failure.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LoadFailureComponent {
  readonly text = input('Не удалось загрузить данные');
  readonly note = input<string>();
  /** It is all that the page shows. */
  readonly page = input(false, { transform: booleanAttribute });
  /** What the page's button says. */
  readonly action = input('Повторить');
  readonly retry = output();

  /** Unless the text gives advice of its own. */
  protected readonly advice = computed(() =>
    /попробуйте|повторите|обратитесь/i.test(this.text())
      ? ''
      : 'Попробуйте еще раз или вернитесь позже',
  );
}
