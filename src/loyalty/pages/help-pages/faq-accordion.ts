import { Component, DestroyRef, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AccordeonComponent } from '@bank/ui-kit/accordion/accordeon';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { AdditionalInfoFaqService } from '../../additional-info-faq.service';

/** A question that opens to its answer. The answer's marked words lead to pages or to the rules. */
@Component({
  selector: 'faq-accordion',
  imports: [AccordeonComponent, SanitizeHtmlPipe, SvgComponent],
  template: `
    <tv-accordeon class="faq-accordion" [Opened]="isOpen()" (OpenedChange)="isOpen.set($event)">
      <div tv-accordeon-header class="faq-accordion__header">
        <span [innerHTML]="title() | sanitizeHtml"></span>
        <tv-svg
          class="faq-accordion__arrow"
          iconPath="sprite.svg#chevron_down"
          [class.is-open]="isOpen()"
        />
      </div>
      <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the marked words inside take the keys -->
      <div
        tv-accordeon-content
        class="faq-accordion__text"
        [innerHTML]="text() | sanitizeHtml"
        (click)="follow($event)"
      ></div>
    </tv-accordeon>
  `,
  styleUrl: './help-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FaqAccordionComponent {
  /** Both are markup. */
  readonly title = input<string | undefined>('Заголовок');
  readonly text = input<string | undefined>('Контент');
  private readonly _texts = inject(AdditionalInfoFaqService);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _modals = inject(ModalService);
  private readonly _life = inject(DestroyRef);
  protected readonly isOpen = signal(false);

  protected follow(event: Event): void {
    const mark = (event.target as Element).closest<HTMLElement>('[data-action], [data-link]');
    const { action, link } = mark?.dataset ?? {};
    if (action === 'loyalty-rules') this._toRules();
    else if (link) this._links.checkLinkAndOpen(link);
    else return;
    event.preventDefault();
  }

  private _toRules(): void {
    this._texts
      .getPolicyInfo()
      .pipe(takeUntilDestroyed(this._life))
      .subscribe({
        next: ({ url }) => this._links.checkLinkAndOpen(url),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
