import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';

/** The application-wide waiting flag: a newly opened cabinet always starts with placeholders. */
@Service()
export class SkeletonService {
  /** The time between the wish to lower the flag and the lowering, in ms. */
  readonly FakeLoadingTime = 500;
  /** True lowers the flag after that time, false raises it at once. */
  readonly OnInit = new Subject<boolean>();
  /** Each change of the flag. */
  readonly OnLoading = new Subject<boolean>();

  @tracked accessor Loading = true;

  constructor() {
    const timers = new Set<ReturnType<typeof setTimeout>>();
    this.OnInit.pipe(takeUntilDestroyed()).subscribe((isReady) => {
      if (isReady) timers.add(setTimeout(() => this._lower(), this.FakeLoadingTime));
      else this._raise();
    });
    inject(DestroyRef).onDestroy(() => timers.forEach(clearTimeout));
  }

  private _lower(): void {
    this.OnLoading.next(false);
    this.Loading = false;
  }

  private _raise(): void {
    this.Loading = true;
    this.OnLoading.next(true);
  }
}
