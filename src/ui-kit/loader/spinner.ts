import { Component, ViewEncapsulation } from '@angular/core';

/** The small waiting ring that stands in the place of one figure or switch. */
@Component({
  selector: 'tv-spinner',
  template: '',
  styles: `
    @layer kit {
      .spinner-loader {
        display: inline-block;
        flex: none;
        width: 25px;
        height: 25px;
        border: 2.5px solid var(--accent-line);
        border-top-color: var(--accent);
        border-radius: 50%;
        vertical-align: middle;
        animation: spinner-turn 0.9s linear infinite;
      }

      @keyframes spinner-turn {
        to {
          rotate: 1turn;
        }
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'spinner-loader', role: 'img', 'aria-label': 'Загрузка' },
})
export class SpinnerComponent {}
