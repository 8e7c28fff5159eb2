import { AsyncPipe } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { formatPhone } from '@bank/core/money/text-format-utils';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

export interface OperationFact {
  Name: string;
  Value?: string | null;
  /** Of one of several bills. */
  state?: keyof typeof states;
  /** Why the bank has refused it. */
  reason?: string;
}

const states = {
  done: { label: 'Оплачено', picture: 'sprite.svg#check-boxing' },
  waiting: { label: 'В обработке', picture: 'sprite.svg#clock' },
  failed: { label: 'Не оплачено', picture: 'sprite.svg#canceled' },
};

/** Not where the number itself is told. A deposit is also named by the end of its number. */
const isAccount = (name: string, value: string): boolean =>
  /(?<!номер )сч[её]т|источник/i.test(name) && /^(\d{11}|\d{20})$/.test(value);

/** Not what a vendor calls "Лицевой счёт (номер телефона)": such digits stay as they were entered. */
const isPhone = (name: string): boolean => /телефон/i.test(name) && !/сч[её]т|договор/i.test(name);

/**
 * What a client reads of an operation, before it is sent and once it is done: titles above their
 * values, in the order of the rows, and then what is put into it. The client's own accounts bear
 * their names, phones are written alike.
 */
@Component({
  selector: 'operation-facts',
  imports: [AsyncPipe, SvgComponent],
  template: `
    <dl class="operation-facts__rows">
      @for (fact of facts(); track $index) {
        @let name = fact.ownName$ | async;
        <div [class]="'operation-facts__row ' + (fact.state ? 'is-' + fact.state : '')">
          <dt>{{ fact.Name }}</dt>
          <dd>
            <span>{{ name || fact.Value }}</span>
            @if (name) {
              <small>{{ fact.Value }}</small>
            }
            @if (fact.state; as state) {
              <tv-svg
                without-hover
                role="img"
                [attr.aria-label]="states[state].label"
                [iconPath]="states[state].picture"
              />
            }
          </dd>
          @if (fact.reason) {
            <dd class="operation-facts__reason">{{ fact.reason }}</dd>
          }
        </div>
      }
      <ng-content />
    </dl>
  `,
  styleUrl: './operation-facts.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OperationFactsComponent {
  readonly rows = input<readonly OperationFact[]>();
  /** Also shows the rows that have no value: the client sees that there is none. */
  readonly withEmptyRows = input(false, { transform: booleanAttribute });

  /** Absent before sign-in. */
  private readonly _products = inject(ProductOptions, { optional: true });
  protected readonly states = states;
  protected readonly facts = computed(() =>
    (this.rows() ?? [])
      .filter(({ Value }) => Value || this.withEmptyRows())
      .map(({ Value, ...row }) => ({
        ...row,
        Value: (isPhone(row.Name) && formatPhone(Value)) || Value,
        ownName$: isAccount(row.Name, Value ?? '')
          ? this._products?.nameOf(Value ?? '')
          : undefined,
      })),
  );
}
