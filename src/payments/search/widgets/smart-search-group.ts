/*
 * Presents one labelled group of found entries and tells its parent which one was tapped by
 * emitting a number. The entries, the text sought and the label come in as inputs; the two helpers
 * below work out, for one entry, the second line of text and the amount.
 */
import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { HighlightPipe } from '@bank/ui-kit/pipes/highlight.pipe';
import { PaymentPictureComponent } from '../../engine/widgets/payment-picture';
import { SmartSearchItem, TEMPLATE_KEY } from '../model/smart-search-item';

/**
 * Pictures by key. The type is partial, so looking up a key without a picture gives undefined. Two
 * keys share one picture.
 */
const icons: Partial<Record<string, string>> = {
  'transfer-accounts': 'sprite.svg#transfer-accounts',
  'operation-account': 'sprite.svg#operation-account',
  'outgoing-cash': 'sprite.svg#outgoing-cash',
  'payment-order': 'sprite.svg#operation-account',
};

/** One group of a search's results, the match marked in each title. */
@Component({
  selector: 'smart-search-group',
  imports: [HighlightPipe, PaymentPictureComponent],
  templateUrl: './smart-search-group.html',
  styleUrl: './smart-search-group.scss',
  host: { class: 'smart-search-group', role: 'group', '[attr.aria-label]': 'label()' },
  encapsulation: ViewEncapsulation.None,
})
export class SmartSearchGroupComponent {
  readonly label = input.required<string>();
  readonly image = input<string>();
  readonly items = input.required<readonly SmartSearchItem[]>();
  readonly query = input('');
  /** Without the mark of autopayments. */
  readonly plain = input(false);
  /** The place of the tapped entry. */
  readonly choose = output<number>();

  protected readonly TEMPLATE_KEY = TEMPLATE_KEY;
  protected readonly icons = icons;

  /**
   * A transfer falls back to its main attribute when the account number is empty. Types other than
   * transfer and payment get no such line.
   */
  protected info({ Type, AccountNumber, MainAttribute }: SmartSearchItem): string | undefined {
    if (Type === 'transfer') return AccountNumber || MainAttribute;
    return Type === 'payment' ? MainAttribute : undefined;
  }

  /** The lists of transfers don't tell their amounts. */
  protected sum({ Amount, Currency }: SmartSearchItem): string {
    // Zero counts as no amount, the same as a missing one.
    return Amount ? formatMoneyText(Amount, Currency) : '';
  }
}
