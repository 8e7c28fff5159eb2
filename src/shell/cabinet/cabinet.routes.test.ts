import { Component, createEnvironmentInjector, EnvironmentInjector, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { CabinetProductOptions } from '@bank/products/cabinet-product-options';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { cabinetRoutes } from './cabinet.routes';

@Component({ template: '' })
class PickingModal extends ModalComponentBase {
  readonly products = inject(ProductOptions, { optional: true });
}

it("a modal over the cabinet knows the client's products, as its pages do", async () => {
  const products = {};
  TestBed.configureTestingModule({
    providers: [
      provideUiKit(),
      provideRouter([]),
      { provide: CabinetProductOptions, useValue: products },
    ],
  });
  await TestBed.createComponent(ModalPlacesComponent).whenStable();
  createEnvironmentInjector(cabinetRoutes[0].providers ?? [], TestBed.inject(EnvironmentInjector));

  const modal = TestBed.inject(ModalService).showModal(PickingModal);
  expect(modal?.InnerComponent?.instance.products).toBe(products);
});
