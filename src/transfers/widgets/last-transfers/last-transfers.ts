/*
 * Shows the recent recipients and hands a tapped one to `LastTransfersService`, which also
 * supplies the list. While `list` is null the strip holds its place with six placeholders, and the
 * vertical form draws nothing. Once the list has come, `isShown` decides between the buttons and
 * an empty place.
 */
import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LastTransfersService } from '../../last-transfers.service';
import { LastTransfersDirection } from '../../model/last-transfer-contact';
import { LastTransferItemComponent } from './last-transfer-item';

/** Recent recipients as rows or as a strip. A tap is told on `lastTransferContactSelected$`. */
@Component({
  selector: 'last-transfers',
  imports: [LastTransferItemComponent],
  template: `
    @if (list() === null) {
      @if (direction() === 'horizontal') {
        <div class="last-transfers last-transfers_horizontal" aria-hidden="true">
          @for (place of [1, 2, 3, 4, 5, 6]; track place) {
            <span class="last-transfers__placeholder"></span>
          }
        </div>
      }
    } @else if (isShown()) {
      <div
        role="group"
        aria-label="Недавние получатели"
        [class]="'last-transfers last-transfers_' + direction()"
      >
        @for (contact of list(); track $index) {
          <button
            type="button"
            class="last-transfers__item"
            (click)="service.selectContact(contact)"
          >
            <last-transfer-item [model]="contact" [direction]="direction()" />
          </button>
        }
      </div>
    }
  `,
  styleUrl: './last-transfers.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LastTransfersComponent {
  readonly direction = input<`${LastTransfersDirection}`>(LastTransfersDirection.vertical);
  /** Shows nothing when the list holds nobody but the client. */
  readonly hideOnEmptyLastContacts = input(false, { transform: booleanAttribute });

  /**
   * Must stay above the two signals: fields are set in order, and both read `service` while they
   * are being set.
   */
  protected readonly service = inject(LastTransfersService);
  /** Null until the answer has come. */
  protected readonly list = toSignal(this.service.getLastTransfer(), { initialValue: null });
  /**
   * Undefined until the stream gives a value, which counts as no: a list that has come earlier is
   * shown meanwhile.
   */
  private readonly _isSelfOnly = toSignal(this.service.selfPhoneOnly$);

  /**
   * An empty list is hidden in any case. With one contact and `_isSelfOnly` true, the block is
   * shown by default and hidden when `hideOnEmptyLastContacts` is set.
   */
  protected readonly isShown = computed(
    () => !!this.list()?.length && !(this.hideOnEmptyLastContacts() && this._isSelfOnly()),
  );
}
