import {
  Component,
  createComponent,
  EnvironmentInjector,
  inject,
  ViewEncapsulation,
} from '@angular/core';

/** Styles that only some clients need: who moves by keyboard, or reads with a contrast theme. */
@Component({
  template: '',
  styleUrl: './clear-marks.scss',
  encapsulation: ViewEncapsulation.None,
})
class ClearMarks {}

/** The first load has no room for them. */
export function start(): void {
  createComponent(ClearMarks, { environmentInjector: inject(EnvironmentInjector) });
}
