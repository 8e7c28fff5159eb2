import { Provider } from '@angular/core';
import { CabinetProductActionService } from '@bank/cards/cabinet-product-action.service';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { CabinetProductOptions } from './cabinet-product-options';
import { ProductActionHandler } from './product-action-handler';

/** For the routes of the cabinet: what its screens and pickers ask about products. */
export function provideProducts(): Provider[] {
  return [
    { provide: ProductOptions, useExisting: CabinetProductOptions },
    { provide: ProductActionHandler, useExisting: CabinetProductActionService },
  ];
}
