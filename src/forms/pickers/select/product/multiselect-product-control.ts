import { Component, ViewEncapsulation } from '@angular/core';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import {
  AnyProduct,
  SelectProductListControlModel,
} from '../../../model/select-product-control-model';
import { FormControlComponentBase } from '../../../registry/form-control-component-base';
import { MultiselectProduct } from './multiselect-product';

/** Several accounts and deposits. Screens place it themselves: its model's type name draws the single select. */
@Component({
  selector: 'multiselect-product-control',
  imports: [ControlFrame, MultiselectProduct],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <tv-multiselect-product
          form-control
          [model]="model"
          [products]="model.ListItems"
          [placeholder]="model.Placeholder"
          [size]="size()"
        />
      </tv-form-control-container>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MultiselectProductControl extends FormControlComponentBase<
  SelectProductListControlModel<AnyProduct>
> {}
