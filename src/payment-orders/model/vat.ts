import { parseAmount, toKopecks } from '@bank/core/money/kopecks';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { PaymentOrderFormBase } from './payment-order-form-base';

/** A part of a kopeck is kept: amount × rate ÷ 100 as a decimal text. */
export function vatAmount(amount: number, rate: string): string {
  const [whole, fraction = ''] = String(parseAmount(rate)).split('.');
  // In whole numbers throughout: the amount's two digits, the rate's own, and two of the per cent.
  const digits = 4 + fraction.length;
  const tax = BigInt(toKopecks(amount)) * BigInt(whole + fraction);
  const text = tax.toString().padStart(digits + 1, '0');
  return `${text.slice(0, -digits)}.${text.slice(-digits)}`.replace(/\.?0+$/, '');
}

export const vatItem = (rate: string): SelectItemModel<string> =>
  new SelectItemModel(rate, `${rate}%`);

/**
 * What the switch of the tax does: without the tax its rate is nothing. With the tax again, the
 * former rate comes back.
 */
export function ndsControlInit(
  form: PaymentOrderFormBase,
  hidesRate = false,
): (isOn: boolean) => void {
  let former: string | null = null;
  return (isOn) => {
    const rate = form.getControl<SelectControlModel<string>>('Nds');
    if (!rate) return;
    rate.setReadonly(!isOn);
    if (hidesRate) rate.Visible = isOn;
    if (!isOn) {
      if (rate.CurrentValue !== '0') former = rate.CurrentValue;
      rate.setValue('0', true, false);
    } else if (former) {
      rate.setValue(former, true, false);
      former = null;
    }
  };
}
