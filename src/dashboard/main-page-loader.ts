import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mergeMap, Observable, take } from 'rxjs';
import { busy } from '@bank/core/reactive/busy';

export interface LoadingSource {
  readonly loadingStart: Observable<unknown>;
  readonly loadingFinished: Observable<unknown>;
}

/** The loader over the main page, which provides it. It stays for as long as anybody needs it. */
@Injectable()
export class MainPageLoader {
  readonly subLoad = busy();

  private readonly _life = inject(DestroyRef);
  private readonly _followed = new WeakSet<LoadingSource>();

  /** From now on it shows between each start and finish of this source. Sources join when their code has come. */
  follow(source: LoadingSource): void {
    if (this._followed.has(source)) return;
    this._followed.add(source);
    source.loadingStart
      .pipe(
        mergeMap(() => source.loadingFinished.pipe(take(1), this.subLoad.during())),
        takeUntilDestroyed(this._life),
      )
      .subscribe();
  }
}
