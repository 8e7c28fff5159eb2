/*
 * Shows the facts of an operation and guards the step that lets it go. `confirm` emits `apply` at
 * most once in the life of the component, and Enter, heard on the whole document, ends there too.
 * The component sends and closes nothing itself: the modal around it passes the answer on.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { LayerHeight, Layers } from '@bank/core/navigation/layers';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckFooterComponent } from '@bank/operations/check/check-footer';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { TransferType } from '@bank/operations/transfer-type';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { TransferConfirmationModel } from '../../model/transfer-confirmation-model';

/** What a client checks before money leaves. It is answered once, by its buttons or by Enter. */
@Component({
  selector: 'transfer-confirmation',
  imports: [
    AlertComponent,
    CheckFooterComponent,
    InAppBrowserDirective,
    NgTemplateOutlet,
    OperationFactsComponent,
    SanitizeHtmlPipe,
    UiButtonComponent,
  ],
  templateUrl: './transfer-confirmation.html',
  styleUrl: './transfer-confirmation.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '(document:keydown.enter)': 'onEnter($event)' },
})
export class TransferConfirmationComponent {
  readonly model = input.required<TransferConfirmationModel>();
  readonly showTariffsOnTop = input(false);
  readonly apply = output();
  readonly dismiss = output();

  protected readonly ratesUrl = bankAddress('resources/Documents/Tariff.pdf');
  protected readonly bare = ['Header', 'Aside'];
  /**
   * Only transfers to a card or an account have tariffs below, and never together with those on
   * top.
   */
  protected readonly hasTariffsBelow = computed(() => {
    const kind = this.model().TransferType;
    return (
      !this.showTariffsOnTop() && (kind === TransferType.ToCard || kind === TransferType.ToAccount)
    );
  });
  /**
   * `_isButtonClicked` is set up further down, which works because a computed runs only when it is
   * first read.
   */
  protected readonly canConfirm = computed(
    () => !this.model().MoneyIsTight && !this._isButtonClicked(),
  );

  private readonly _isButtonClicked = signal(false);
  private readonly _layers = inject(Layers);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected confirm(): void {
    // Enter arrives here without going through a button, so the check can't be left to a disabled
    // one.
    if (!this.canConfirm()) return;
    // Set before the emit and never set back: a second tap finds `canConfirm` false, and another
    // try needs a new component.
    this._isButtonClicked.set(true);
    this.apply.emit();
  }

  protected onEnter(event: Event): void {
    // With no layer of modal height on top, Enter belongs to something else.
    const isTopmost = this._layers.top()?.height === LayerHeight.Modal;
    // On a focused button or link the browser makes its own click of Enter. Confirming here as
    // well could send a transfer while the client is pressing the button that cancels it.
    const isOnControl = event.target instanceof Element && event.target.closest('button, a');
    // The second half of a double Enter in the amount field must not confirm what nobody has read.
    const isOpening = this._element.closest('.is-opening');
    // A key held down sends repeated events, which are no answer. An Enter that is passed over
    // keeps its default action; only one that is taken is stopped.
    if ((event as KeyboardEvent).repeat || !isTopmost || isOnControl || isOpening) return;
    event.preventDefault();
    event.stopPropagation();
    this.confirm();
  }
}
