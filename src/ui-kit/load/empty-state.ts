/*
 * Shows a picture, a text, an optional note and whatever its user puts inside. An element marked
 * `picture` replaces the drawing in the template, which is only the slot's fallback; other content
 * lands below the texts, in the area of the offer. The `page` input changes nothing but a class on
 * the host.
 */
import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';

/** Says what could be here. Its content is the button that offers it. */
@Component({
  selector: 'tv-empty-state',
  template: `
    <ng-content select="[picture]">
      <svg picture viewBox="0 0 120 84" aria-hidden="true">
        <ellipse cx="60" cy="77" rx="44" ry="5" fill="#83929b" opacity=".14" />
        <rect x="39" y="8" width="42" height="46" rx="6" fill="#fff" stroke="#cdeefc" />
        <path d="M48 20h24M48 28h15" stroke="#bfeafc" stroke-width="4" stroke-linecap="round" />
        <path
          d="M24 44a5 5 0 0 1 5-5h15c5 0 4 9 10 9h12c6 0 5-9 10-9h15a5 5 0 0 1 5 5v17a9 9 0 0 1-9 9H33a9 9 0 0 1-9-9z"
          fill="#a9dff8"
        />
        <path d="M53 59h14" stroke="#fff" stroke-width="4" stroke-linecap="round" />
        <path d="M97 13q1 5 6 6-5 1-6 6-1-5-6-6 5-1 6-6" fill="#00adef" />
        <circle cx="24" cy="25" r="2.500" fill="#84d5f6" />
      </svg>
    </ng-content>
    <p class="empty-state__text">{{ text() }}</p>
    @if (note()) {
      <p class="empty-state__note">{{ note() }}</p>
    }
    <div class="empty-state__offer"><ng-content /></div>
  `,
  styleUrl: './empty-state.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'empty-state', '[class.empty-state_page]': 'page()' },
})
export class EmptyStateComponent {
  readonly text = input.required<string>();
  /**
   * Empty by default, and then its paragraph is not drawn at all, so no blank line is left between
   * the text and the offer.
   */
  readonly note = input('');
  /** It is all that the page shows. */
  readonly page = input(false, { transform: booleanAttribute });
}
