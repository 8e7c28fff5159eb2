import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { AmountControlModel } from '../../model/amount-control-model';
import { amountSign } from './amount-sign';

/** Stands around the input of an amount: the prefix at its left end, the sign at the right one. */
@Component({
  selector: 'amount-box',
  template: `
    <ng-content />
    <span #line class="amount-control__line" aria-hidden="true">
      @if (model().ValuePrefix) {
        <span class="amount-control__prefix">{{ model().ValuePrefix }}</span>
      }
      <span #digits class="amount-control__digits">{{ text() || '0' }}</span>
      @if (sign()) {
        <span
          class="amount-control__currency currency"
          [class.amount-control__currency__readonly]="model().isLocked"
          >{{ sign() }}</span
        >
      }
    </span>
  `,
  styleUrl: './amount-box.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'amount-control__input-container',
    '[style.--prefix-length]': 'model().ValuePrefix.length',
    '[style.--sign-length]': 'sign().length',
  },
})
export class AmountBox {
  readonly model = input.required<AmountControlModel>();
  /** What stands in the input. */
  readonly text = input('');

  protected readonly sign = computed(() => {
    const { Currency } = this.model();
    return Currency === 'month' ? '' : amountSign(Currency);
  });

  private readonly _content = computed(
    () => this.model().ValuePrefix + (this.text() || '0') + this.sign(),
  );
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _line = viewChild.required<ElementRef<HTMLElement>>('line');
  private readonly _digits = viewChild.required<ElementRef<HTMLElement>>('digits');

  constructor() {
    afterRenderEffect(() => {
      if (this._content()) this._fit();
    });
    if (typeof ResizeObserver === 'undefined') return;
    // Also a field that was drawn on a hidden page, or before its typeface came.
    const widths = new ResizeObserver(() => requestAnimationFrame(() => this._fit()));
    widths.observe(this._host);
    afterNextRender(() => widths.observe(this._digits().nativeElement));
    inject(DestroyRef).onDestroy(() => widths.disconnect());
  }

  /** Measured, since styles know nothing of a phone's larger text. */
  private _fit(): void {
    this._host.style.removeProperty('--fit');
    const line = this._line().nativeElement;
    const parts = [...line.children] as HTMLElement[];
    if (!line.clientWidth) return;
    const room = line.clientWidth - 2 * parts[0].offsetLeft;
    const needed = parts.reduce((sum, { offsetWidth }) => sum + offsetWidth, 0);
    if (needed > room) this._host.style.setProperty('--fit', String(room / needed));
  }
}
