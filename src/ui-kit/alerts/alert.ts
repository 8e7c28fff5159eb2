/*
 * Keeps the closed state of a framed notice and picks its icon by type, on top of the inputs and
 * parts from `AlertBase`. Closing goes one way: nothing here sets `HideAlert` back to false.
 */
import {
  booleanAttribute,
  Component,
  computed,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { SvgComponent } from '../icon/svg';
import { AlertBase } from './alert-base';

/**
 * A type without an entry, here `loading`, gets no icon even when `withIcon` is set.
 */
const icons: Record<string, string | undefined> = {
  default: 'sprite.svg#attention',
  error: 'sprite.svg#error-new',
  success: 'sprite.svg#success',
  attention: 'sprite.svg#attention-alert',
};

/** A framed notice. Content marked `alert-header` is its title, `alert-aside` stands at the right. */
@Component({
  selector: 'tv-alert',
  imports: [SvgComponent],
  templateUrl: './alert.html',
  styleUrl: './alert.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AlertComponent extends AlertBase {
  readonly withClose = input(false, { transform: booleanAttribute });
  readonly withMarginBottom = input(false, { transform: booleanAttribute });
  readonly withMarginTop = input(false, { transform: booleanAttribute });
  /** The client closed the alert; it stays away. */
  readonly closeAlert = output<true>();

  protected readonly HideAlert = signal(false);
  protected readonly icon = computed(() => (this.withIcon() ? icons[this.type().Name] : undefined));

  /**
   * The flag is set before the event goes out, so it already holds when a listener runs.
   */
  hideAlert(): void {
    this.HideAlert.set(true);
    this.closeAlert.emit(true);
  }
}
