import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { bankAddress } from '@bank/core/requests/bank-address';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { PromoView } from '../../model/promo-model';
import { GrabberDirective } from '../picture-sheet/grabber.directive';
import { ResizableDirective } from '../picture-sheet/resizable.directive';

/** A campaign of the bank, or its success. The main button submits; its opener closes it. */
@Component({
  selector: 'promo-info-modal',
  imports: [
    GrabberDirective,
    ResizableDirective,
    SanitizeHtmlPipe,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './promo-info-modal.html',
  styleUrl: './promo-info-modal.scss',
  host: { '[class.promo-info-modal__full]': 'model()?.fullSize' },
  encapsulation: ViewEncapsulation.None,
})
export class PromoInfoModalComponent extends ModalComponentBase<void> {
  /** The button of the rules. */
  readonly more$ = new Subject<void>();
  /** True when the cross is tapped. */
  readonly onClose$ = new BehaviorSubject(false);
  /** The client's answer is on its way. */
  readonly isSending = signal(false);

  protected readonly model = signal<PromoView | undefined>(undefined);
  protected readonly picture = computed(() => bankAddress(this.model()?.image));

  override initialize(model: PromoView): void {
    this.model.set(model);
  }

  close(): void {
    this.onClose$.next(true);
  }
}
