import { Service, Type } from '@angular/core';
import { ControlComponentBase } from './control-component-base';
import { defaultControls } from './default-controls';

// Each control draws a kind of model of its own.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ControlComponent = Type<ControlComponentBase<any>>;

/** Which component draws which type of control. */
@Service()
export class FormControlFactoryService {
  private readonly _registered = new Map<string, ControlComponent>(Object.entries(defaultControls));

  /** A later registration of the same type name takes the place of the earlier one. */
  registerControl(type: string, component: ControlComponent): void {
    this._registered.set(type, component);
  }

  getControl(type: string): ControlComponent | undefined {
    return this._registered.get(type);
  }
}
