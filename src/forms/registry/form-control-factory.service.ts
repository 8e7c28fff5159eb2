import { ErrorHandler, inject, Service, signal, Type, WritableSignal } from '@angular/core';
import { ControlComponentBase } from './control-component-base';

// Each control draws a kind of model of its own.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ControlComponent = Type<ControlComponentBase<any>>;

interface Registration {
  component: WritableSignal<ControlComponent | undefined>;
  load?: () => Promise<ControlComponent>;
}

/** Which component draws which type of control. */
@Service()
export class FormControlFactoryService {
  private readonly _errors = inject(ErrorHandler);
  private readonly _registered = new Map<string, Registration>();

  /** A later registration of the same type name takes the place of the earlier one. */
  registerControl(type: string, component: ControlComponent): void {
    this._registered.set(type, { component: signal<ControlComponent | undefined>(component) });
  }

  /** Registers a control whose code is fetched when the first one is drawn. */
  registerLazyControl(type: string, load: () => Promise<ControlComponent>): void {
    this._registered.set(type, { component: signal(undefined), load });
  }

  isRegistered(type: string): boolean {
    return this._registered.has(type);
  }

  /** The component for a type name. While its code is on the way there is none: views that asked are drawn again. */
  getControl(type: string): ControlComponent | undefined {
    const registration = this._registered.get(type);
    if (!registration) return undefined;
    const { component, load } = registration;
    if (load) {
      registration.load = undefined;
      load().then(
        (loaded) => component.set(loaded),
        (error: unknown) => {
          registration.load = load;
          this._errors.handleError(error);
        },
      );
    }
    return component();
  }
}
