import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { FormGroupComponent } from '@bank/ui-kit/layout/form-group';
import { FixedOrderFormModel } from '../../model/fixed-order-form-model';

export interface OrderGroup {
  title?: string;
  /** A part of the group above. */
  isInner?: boolean;
  /** Fields under each other; a list of them stands side by side. */
  fields: readonly (string | readonly string[])[];
}

/** The fields of a payment order by their meaning, each group on a card. */
@Component({
  selector: 'order-groups',
  imports: [FormGroupComponent, GenericControl],
  template: `
    @for (group of shown(); track $index) {
      <tv-form-group isFull [disabledParts]="group.title ? [] : ['Title']">
        <h2 form-group-title [class.order-groups__inner]="group.isInner">{{ group.title }}</h2>
        @for (row of group.rows; track $index) {
          <div class="order-groups__row">
            @for (control of row; track control) {
              <generic-control [model]="control" [form]="model().Form" />
            }
          </div>
        }
      </tv-form-group>
    }
  `,
  styleUrl: './order-groups.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OrderGroupsComponent {
  readonly model = input.required<FixedOrderFormModel>();
  readonly groups = input.required<readonly OrderGroup[]>();

  protected readonly shown = computed(() =>
    this.groups().map((group) => ({
      ...group,
      rows: group.fields.map((names) =>
        [names].flat().flatMap((name) => this.model().ControlsMap.get(name) ?? []),
      ),
    })),
  );
}
