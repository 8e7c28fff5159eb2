/*
 * Keeps the fold state and picks the icon for a notice that starts closed; type, flags and parts
 * come from `AlertBase`.
 */
import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '../icon/svg';
import { AlertBase } from './alert-base';

/**
 * `loading` has no entry, so its icon is undefined even with `withIcon` set.
 */
const icons: Record<string, string | undefined> = {
  default: 'sprite.svg#attention',
  error: 'sprite.svg#attention',
  attention: 'sprite.svg#attention',
  success: 'sprite.svg#success',
};

/** A notice whose text opens and closes under its title, which is marked `alert-header`. */
@Component({
  selector: 'tv-alert-accordion',
  imports: [SvgComponent],
  templateUrl: './alert-accordion.html',
  styleUrl: './alert.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AlertAccordionComponent extends AlertBase {
  protected readonly ShowContent = signal(false);
  protected readonly icon = computed(() => (this.withIcon() ? icons[this.type().Name] : undefined));

  /**
   * Flips local state only; no event tells the caller.
   */
  toggleShowContent(): void {
    this.ShowContent.update((isOpen) => !isOpen);
  }
}
