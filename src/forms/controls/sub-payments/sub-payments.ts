import {
  Component,
  computed,
  effect,
  input,
  output,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { AccordionItemComponent } from '@bank/ui-kit/accordion/accordion-item';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { NumberPipe } from '@bank/ui-kit/amounts/number.pipe';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SubPaymentControlModel } from '../../model/sub-payment-control-model';
import { CheckboxControl } from '../checkbox-control/checkbox-control';
import { SubPayment } from './sub-payment';
import { BillsHeader, groupSubPayments } from './sub-payment-group';

/** The bills found on one personal account, by provider; the client leaves some out and takes them back. */
@Component({
  selector: 'sub-payments',
  imports: [
    AccordionItemComponent,
    CheckboxControl,
    CurrencySignDirective,
    NumberPipe,
    SubPayment,
    SvgComponent,
  ],
  templateUrl: './sub-payments.html',
  styleUrl: './sub-payments.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SubPayments {
  readonly models = input<readonly SubPaymentControlModel[]>([]);
  readonly form = input<FormGroup>();
  /** Off, the bills that are left out are hidden and no choice is offered. */
  readonly displayDeleted = input(true);
  readonly header = input<BillsHeader | null>();
  /** The bills to pay, in the order shown: a turn after the start and after each change of the choice. */
  readonly acceptedModels = output<SubPaymentControlModel[]>();

  protected readonly groups = computed(() => {
    const [models, header] = [this.models(), this.header()];
    return untracked(() => groupSubPayments(models, header));
  });
  protected readonly shownGroups = computed(() =>
    this.groups().filter((group) => this.displayDeleted() || group.accepted.length),
  );

  constructor() {
    effect((onCleanup) => {
      const groups = this.groups();
      const accepted = groups.flatMap((group) => group.accepted);
      untracked(() => groups.forEach((group) => group.followBills()));
      const telling = setTimeout(() => this.acceptedModels.emit(accepted));
      onCleanup(() => clearTimeout(telling));
    });
  }

  /** Between the main service and the further ones. */
  protected showDivider(index: number): boolean {
    const [group, next] = this.shownGroups().slice(index);
    return group.isMain && !!next && !next.isMain;
  }
}
