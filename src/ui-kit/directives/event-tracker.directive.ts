import { DestroyRef, Directive, ElementRef, inject, input, OnInit } from '@angular/core';
import { fromEvent, throttleTime } from 'rxjs';
import { Tracker } from '@bank/core/statistics/tracker';

/** Tells the statistics of an event of its element, at most once in two seconds. */
@Directive({ selector: '[eventTracker]' })
export class EventTrackerDirective implements OnInit {
  /** The event's name, such as "click". */
  readonly eventTracker = input.required<string>();
  readonly eventCategory = input<string>();
  readonly eventAction = input<string>();
  readonly eventName = input<string>();
  readonly eventValue = input<number>();
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _tracker = inject(Tracker);
  private readonly _destroyed = inject(DestroyRef);

  ngOnInit(): void {
    const events = fromEvent(this._host, this.eventTracker())
      .pipe(throttleTime(2000))
      .subscribe(() => this._track());
    // On the next turn: the tap that removes the element is still to be counted.
    this._destroyed.onDestroy(() => setTimeout(() => events.unsubscribe()));
  }

  private _track(): void {
    const [category, action] = [this.eventCategory(), this.eventAction()];
    if (category && action) {
      this._tracker.trackEvent(category, action, this.eventName(), this.eventValue());
    }
  }
}
