import { Component, ViewEncapsulation } from '@angular/core';

/** The body of a page of "Мой дом": fields or cards, and a footer that stays in view. */
@Component({
  selector: '.house-page[house-page-css]',
  template: '<ng-content />',
  styles: `
    .house-page {
      display: flex;
      flex-direction: column;
      gap: var(--gap-4);
      min-height: 100%;
      padding: var(--gap-2) var(--gutter) var(--gap-4);

      &__picture {
        display: block;
        width: 100%;
        border-radius: var(--radius-card);
      }

      &__text {
        margin: 0;
        color: var(--text-soft);
        font: var(--type-body);
      }

      &__card {
        overflow: hidden;
        border-radius: var(--radius-card);
        background: var(--surface);
        box-shadow: var(--shadow-card);
      }

      &__footer {
        position: sticky;
        bottom: 0;
        z-index: 1;
        margin: auto calc(-1 * var(--gutter)) calc(-1 * var(--gap-4));
        padding: var(--gap-3) var(--gutter) var(--gap-4);
        border-top: 1px solid var(--surface-strong);
        background: var(--page);
      }

      /* The keyboard leaves little room. */
      @media (height < 480px) {
        &:focus-within .house-page__footer {
          padding-block: var(--gap-1);
        }
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class HousePageCss {}
