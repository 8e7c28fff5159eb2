import { Directive, ElementRef, inject, input, Service, signal } from '@angular/core';
import { LayerHeight } from '@bank/core/navigation/layers';

/** Marks an element in which layers are drawn and tells them how high they lie. */
@Directive({ selector: '[layerSpot]' })
export class LayerSpotDirective {
  readonly height = input.required<LayerHeight>({ alias: 'layerSpot' });
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
}

/** Where sheets of a page are drawn: outside the page, or header and tab bar would cover them. */
@Service()
export class PageSheetSpot {
  readonly spot = signal<LayerSpotDirective | null>(null);
}
