import { Component, computed, output, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { busy } from '@bank/core/reactive/busy';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { ControlFrame } from '../../../controls/control-frame/control-frame';
import {
  AnyProduct,
  MissingOptions,
  SelectProductControlModel,
} from '../../../model/select-product-control-model';
import { FormControlComponentBase } from '../../../registry/form-control-component-base';
import { ProductOption } from '../product-facts';
import { ProductAmount } from './product-amount';
import { SelectProduct } from './select-product';

/** The source or target of a payment, or the recipient's bank. */
@Component({
  selector: 'select-product-control',
  imports: [ControlFrame, LoadFailureComponent, ProductAmount, ReactiveFormsModule, SelectProduct],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <tv-select-product
          form-control
          [formControl]="model.Control"
          [controlName]="model.ControlOptions.isTarget ? 'TgtProduct' : model.Name"
          [placeholder]="invitation()"
          [readonly]="model.isLocked"
          [options]="model.ListItems"
          [searchMode]="model.ControlOptions.searchMode"
          [size]="size()"
          (selectedValueChanged)="selectedValueChanged.emit($event)"
        />
      </tv-form-control-container>
      @if (limited(); as product) {
        <div class="form__control-limit form__after-note is-active">
          Доступно к списанию
          <product-amount [amount]="product.BalanceWithoutLimit" [currency]="product.Currency" />
          (неснижаемый остаток
          <product-amount [amount]="product.Limit" [currency]="product.Currency" />)
        </div>
      }
      @if (model.Missing; as missing) {
        @if (missing.text) {
          <tv-load-failure
            class="form__missing"
            [attr.inert]="isAsking() ? '' : null"
            [text]="missing.text"
            (retry)="ask(missing)"
          />
        }
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectProductControl extends FormControlComponentBase<
  SelectProductControlModel<AnyProduct>
> {
  /** The chosen option, also one that the form has written; null for none. */
  readonly selectedValueChanged = output<ProductOption | null>();

  /** A field that has nothing to choose from says so by itself, not only when asked. */
  protected readonly invitation = computed(() => {
    const model = this.model();
    return (!model?.ListItems.length && model?.Hint) || model?.Placeholder || '';
  });

  protected readonly isAsking = busy();

  /** The chosen product, when part of its balance has to stay and the form wants that told. */
  protected readonly limited = computed<ProductOption | null>(() => {
    const model = this.model();
    return model?.ShowLimit && model.CurrentValue?.Limit ? model.CurrentValue : null;
  });

  protected ask({ retry$ }: MissingOptions): void {
    retry$.pipe(this.isAsking.during()).subscribe({ error: () => undefined });
  }
}
