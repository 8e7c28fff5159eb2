import { afterNextRender, DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

/** The time in which a navigation's screen marks its tab, in ms. */
const SETTLE_TIME = 10;

/** Slides a highlight under the active tab: after a navigation by a jump, under a tapped tab at once. */
@Directive({
  selector: '[ElasticTabs]',
  host: { '(click)': 'onClick($event)' },
})
export class ElasticTabsDirective {
  readonly rollingClassName = input.required<string>();
  readonly activeItemClassName = input.required<string>();
  readonly fullWidth = input(false);

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _timers = new Set<ReturnType<typeof setTimeout>>();

  constructor() {
    const ends = inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd));
    const navigations = ends.subscribe(() => this._later());
    // Tabs change their width once their font has arrived.
    const resized = globalThis.ResizeObserver && new ResizeObserver(() => this.renderer());
    afterNextRender(() => {
      this._later();
      if (this._host.firstElementChild) resized?.observe(this._host.firstElementChild);
    });
    inject(DestroyRef).onDestroy(() => {
      navigations.unsubscribe();
      resized?.disconnect();
      this._timers.forEach(clearTimeout);
    });
  }

  /** Places the highlight under the active tab, or under the tab that an event has hit. */
  renderer(event?: Event): void {
    const rolling = this._find(this.rollingClassName());
    const tab = event ? (event.target as HTMLElement) : this._find(this.activeItemClassName());
    if (!rolling || !tab) return;
    rolling.style.transition = event ? '' : 'transform 0.0s ease';
    rolling.style.width = `${tab.offsetWidth}px`;
    rolling.style.transform = `translateX(${tab.offsetLeft}px)`;
  }

  protected onClick(event: Event): void {
    if (event.target !== this._host) this.renderer(event);
  }

  private _later(): void {
    this._timers.add(
      setTimeout(() => {
        this._spread();
        this.renderer();
      }, SETTLE_TIME),
    );
  }

  private _spread(): void {
    if (!this.fullWidth()) return;
    const items = this._host.querySelectorAll<HTMLElement>('.tabs__item');
    items.forEach((item) => (item.style.minWidth = `${100 / items.length}%`));
  }

  private _find(className: string): HTMLElement | null {
    return this._host.querySelector<HTMLElement>(`.${className}`);
  }
}
