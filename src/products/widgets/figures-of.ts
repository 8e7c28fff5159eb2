import { effect, Signal } from '@angular/core';
import { Observable } from 'rxjs';
import { Load } from '@bank/ui-kit/load/load';

/** Figures that an item reads for its model, anew for each new model. Made in an injection context. */
export function figuresOf<Model, Figures>(
  model: Signal<Model>,
  read: (model: Model) => Observable<Figures>,
): Load<Figures> {
  const figures = new Load(() => read(model()));
  effect(() => {
    model();
    figures.loadAnew();
  });
  return figures;
}
