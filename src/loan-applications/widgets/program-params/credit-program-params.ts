/*
 * Sorts the extra parameters of a programme into two groups, an informational one with a heading
 * and a flagged one without, and draws those that are not empty. Names and values may hold markup,
 * so they pass through the sanitizing pipe before they are set as inner HTML. A parameter with a
 * link becomes a button whose click goes to the link service.
 */
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { CreditProgramModel } from '@bank/loans/model/credit-program-model';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

/** What the bank adds about a programme, in groups for `credit-details`. */
@Component({
  selector: 'credit-program-params',
  imports: [HintComponent, SanitizeHtmlPipe],
  template: `
    @for (group of groups(); track group.kind) {
      <div class="credit-details__group">
        @if (group.title) {
          <h2 class="credit-details__subtitle">{{ group.title }}</h2>
        }
        @for (param of group.params; track $index) {
          <div class="credit-details__params-item">
            <span
              class="credit-details__params-icon credit-details__params-icon_{{ group.kind }}"
            ></span>
            <div class="credit-details__params-wrapper">
              <h3 class="credit-details__params-title">
                <span [innerHTML]="param.NAME | sanitizeHtml"></span>
                <tv-hint [hint]="param.HINT" />
              </h3>
              @if (param.LINK) {
                <button
                  type="button"
                  class="credit-details__params-link"
                  [innerHTML]="param.VALUE | sanitizeHtml"
                  (click)="toLink(param.LINK)"
                ></button>
              } @else {
                <p class="credit-details__params-text" [innerHTML]="param.VALUE | sanitizeHtml"></p>
              }
            </div>
          </div>
        }
      </div>
    }
  `,
  styles: 'credit-program-params { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class CreditProgramParamsComponent {
  /**
   * Has to be bound, but may be undefined, for instance while a programme is not there yet; then
   * both groups are empty and nothing is drawn.
   */
  readonly program = input.required<CreditProgramModel | undefined>();
  /**
   * Only completes the heading of the first group; without it the heading ends after the general
   * words.
   */
  readonly programTitle = input<string>();

  private readonly _links = inject(OpenLinkService);

  /**
   * The kind does two jobs: it is the key that the template tracks groups by, so it has to be
   * unique, and it is the ending of the icon's class. With no addParams and two directParams, only
   * the 'flag' group remains, and its empty title leaves the heading out.
   */
  protected readonly groups = computed(() =>
    [
      {
        kind: 'info',
        title: `Информация о потребительском кредите ${this.programTitle() ?? ''}`,
        params: this.program()?.addParams ?? [],
      },
      { kind: 'flag', title: '', params: this.program()?.directParams ?? [] },
    ].filter(({ params }) => params.length),
  );

  /**
   * Reached only from parameters whose LINK is not empty. The link is left to the service, which
   * checks it before opening, instead of being put into an anchor.
   */
  toLink(link: string | undefined): void {
    this._links.checkLinkAndOpen(link);
  }
}
