import { inject, Service } from '@angular/core';
import { Tracker } from './tracker';

/** For so long the same event counts as one. */
const REPEATS_DROPPED_FOR = 3000;

/** Tells the statistics what clients do. */
@Service()
export class EventTrackerService {
  private readonly _tracker = inject(Tracker);
  private readonly _recent = new Set<string>();

  trackEvent(
    category: string,
    action: string,
    name?: string | null,
    value?: number | boolean,
  ): void {
    if (!category) throw new Error('event category is required');
    if (!action) throw new Error('event action is required');
    this._tracker.trackEvent(category, action, name || null, value);
  }

  /** Drops an event that was sent a moment ago, or that lacks category or action. */
  trackEventWithThrottle(
    category: string,
    action: string,
    name?: string | null,
    value?: number | boolean,
  ): void {
    if (!category || !action) return;
    const key = [category, action, name ?? '', value ?? ''].join('_');
    if (this._recent.has(key)) return;
    this._recent.add(key);
    setTimeout(() => this._recent.delete(key), REPEATS_DROPPED_FOR);
    this.trackEvent(category, action, name, value);
  }
}
