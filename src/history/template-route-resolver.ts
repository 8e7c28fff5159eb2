import { inject, InjectionToken } from '@angular/core';
import { CabinetTemplateRouteResolver } from './cabinet-template-route-resolver';

export type TemplateRouteResolver = CabinetTemplateRouteResolver;

/** What screens ask for the actions of templates and of past operations. */
export const TemplateRouteResolver = new InjectionToken<TemplateRouteResolver>(
  'TemplateRouteResolver',
  {
    factory: () => inject(CabinetTemplateRouteResolver),
  },
);
