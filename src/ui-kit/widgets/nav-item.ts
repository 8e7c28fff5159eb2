import {
  afterNextRender,
  booleanAttribute,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { Router } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IconComponent } from '../icon/icon';
import { SvgComponent } from '../icon/svg';

/** The height from which the icon stands beside the first line, in px. */
const TALL_TITLE = 48;

/**
 * A row of a settings or profile menu. `start`, `end` and `switch-toggle` mark its slots; with
 * `formControl` only the last one is drawn. Screens without a `routerLink` listen to taps themselves.
 */
@Component({
  selector: 'nav-item',
  imports: [IonItem, IconComponent, SvgComponent],
  templateUrl: './nav-item.html',
  styleUrl: './nav-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NavItemComponent {
  readonly label = input<string>();
  /** May hold markup. */
  readonly description = input<string | null>();
  readonly descriptionSuccess = input(false, { transform: booleanAttribute });
  readonly mainIcon = input<string>();
  readonly arrowIcon = input<string>();
  readonly attentionIcon = input(false, { transform: booleanAttribute });
  readonly routerLink = input<string | readonly unknown[] | null>();
  readonly formControl = input(false, { transform: booleanAttribute });

  protected readonly isTall = signal(false);
  private readonly _titleBlock = viewChild<ElementRef<HTMLElement>>('titleBlock');
  private readonly _router = inject(Router);

  constructor() {
    const destroy = inject(DestroyRef);
    afterNextRender(() => {
      const block = this._titleBlock()?.nativeElement;
      if (!block || typeof ResizeObserver === 'undefined') return;
      const observer = new ResizeObserver(() => this.isTall.set(block.offsetHeight > TALL_TITLE));
      observer.observe(block);
      destroy.onDestroy(() => observer.disconnect());
    });
  }

  protected open(): void {
    const route = this.routerLink();
    if (typeof route === 'string') void this._router.navigateByUrl(route);
    else if (route) void this._router.navigate([...route]);
  }
}
