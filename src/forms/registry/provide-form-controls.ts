import { inject, provideAppInitializer, EnvironmentProviders } from '@angular/core';
import { ControlType, ExtraControlType } from '../model/control-type';
import { ControlComponent, FormControlFactoryService } from './form-control-factory.service';

const text = () => import('../controls/text-control/text-control').then((file) => file.TextControl);

/** Each control's code is loaded with the first form that shows one. */
const controls: Record<string, () => Promise<ControlComponent>> = {
  [ControlType.Text]: text,
  [ControlType.Number]: text,
  [ExtraControlType.Phone]: text,
};

/** Lets `generic-control` draw every type name of the application. */
export function provideFormControls(): EnvironmentProviders {
  return provideAppInitializer(() => {
    const factory = inject(FormControlFactoryService);
    for (const [type, load] of Object.entries(controls)) factory.registerLazyControl(type, load);
  });
}
