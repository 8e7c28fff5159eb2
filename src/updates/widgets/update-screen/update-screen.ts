import { Component, input, ViewEncapsulation } from '@angular/core';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

/** The body of every update page: the bank's picture and words above the button put into it. */
@Component({
  selector: 'update-screen',
  imports: [SanitizeHtmlPipe],
  template: `
    <div class="update-screen__message">
      <div class="update-screen__picture" [style.background-image]="picture()"></div>
      @if (note()) {
        <p class="update-screen__note">{{ note() }}</p>
      }
      <h2 class="update-screen__title" [innerHTML]="heading() | sanitizeHtml"></h2>
      <div class="update-screen__text" [innerHTML]="text() | sanitizeHtml"></div>
    </div>
    <div class="update-screen__btn-block"><ng-content /></div>
  `,
  styleUrl: './update-screen.scss',
  host: { class: 'update-screen' },
  encapsulation: ViewEncapsulation.None,
})
export class UpdateScreenComponent {
  readonly picture = input<string>();
  readonly note = input<string>();
  readonly heading = input<string>();
  readonly text = input<string>();
}
