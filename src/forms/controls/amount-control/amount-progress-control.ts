import {
  Component,
  computed,
  ElementRef,
  input,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { addAmounts } from '@bank/core/money/kopecks';
import { MoneyFormatPipe } from '@bank/ui-kit/amounts/money-format.pipe';
import { AmountControlModel } from '../../model/amount-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';
import { AmountBox } from './amount-box';
import { AmountField } from './amount-field.directive';
import { amountSign } from './amount-sign';

/** An amount, such as a limit, and a bar of what remains of it. The model's `Focus` brings the focus here. */
@Component({
  selector: 'amount-progress-control',
  imports: [AmountBox, AmountField, ControlField, ControlFrame, MoneyFormatPipe],
  templateUrl: './amount-progress-control.html',
  styleUrl: './amount-progress-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AmountProgressControl extends FormControlComponentBase<AmountControlModel> {
  /** What is taken away from the amount. */
  readonly value = input(0);

  protected readonly amountSign = amountSign;
  private readonly _amount = computed(() => this.model()?.CurrentValue ?? 0);
  protected readonly remainder = computed(() => addAmounts(this._amount(), -this.value()));
  protected readonly percent = computed(() => {
    const share = this._amount() > 0 ? (this.remainder() / this._amount()) * 100 : 0;
    return Math.min(100, Math.max(0, share));
  });
  private readonly _input = viewChild<ElementRef<HTMLInputElement>>('input');

  protected override onSetModel(model: AmountControlModel): void {
    this.listen(model.Focus, () => this._input()?.nativeElement.focus());
  }
}
