/*
 * Draws one recent recipient as a contact and works out the line under the name. `direction` is
 * the axis of the surrounding list, so a vertical list gets contacts laid out as rows and a
 * horizontal one gets columns.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ContactComponent } from '@bank/ui-kit/widgets/contact';
import { LastTransferContact, LastTransfersDirection } from '../../model/last-transfer-contact';
import { getMaskedPhone } from '../../model/recipient-phone';

@Component({
  selector: 'last-transfer-item',
  imports: [ContactComponent],
  template: `
    <contact
      [direction]="direction() === 'vertical' ? 'row' : 'col'"
      [logoType]="model().logo ?? 'smile'"
      [name]="model().fio"
      [initials]="model().initials"
      [description]="description()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LastTransferItemComponent {
  readonly model = input.required<LastTransferContact>();
  readonly direction = input<`${LastTransfersDirection}`>(LastTransfersDirection.vertical);

  protected readonly description = computed(() => {
    const { phone } = this.model();
    // A missing or empty phone marks a recipient inside the bank; any other is shown only in its
    // masked form.
    return phone ? getMaskedPhone(phone) : 'Внутри банка ЛЮВ';
  });
}
