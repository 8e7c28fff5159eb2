import { effect, inject, Signal } from '@angular/core';
import { Observable } from 'rxjs';
import { Load } from '@bank/ui-kit/load/load';
import { ProductCache } from '../product-cache';

/**
 * What a screen reads of the client's products: at first, and after every change of what the cache
 * keeps. The last answer stays meanwhile. Beneath another page, where nothing is drawn, it sleeps,
 * and catches up when its own is shown. Made in an injection context.
 */
export function productLoad<Value>(read: () => Observable<Value>): Load<Value> {
  const [load, { revision }] = [new Load(read), inject(ProductCache)];
  effect(() => {
    revision();
    load.load();
  });
  return load;
}

/**
 * The figures of one product, read just as often. What is kept comes at once; what is no longer kept
 * is out of date, and gives way to the placeholder.
 */
export function figuresOf<Model, Figures>(
  model: Signal<Model>,
  read: (model: Model) => Observable<Figures>,
): Load<Figures> {
  const [figures, { revision }] = [new Load(() => read(model())), inject(ProductCache)];
  effect(() => {
    revision();
    model();
    figures.loadAnew();
  });
  return figures;
}
