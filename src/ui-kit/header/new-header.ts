import { Component, computed, inject, input, output, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalService } from '@bank/core/modal/modal.service';
import { ArrowBackButtonComponent } from '../icon/arrow-back-button';

export enum NewHeaderColor {
  white = 'white',
  lightgrey = 'lightgrey',
}

export enum NewHeaderSize {
  small = 'small',
  medium = 'medium',
  modalSmall = 'modal_small',
}

/**
 * The header of a page or modal. Content marked `afterLabel` follows the title, everything else
 * stands at the end as the screen's actions.
 */
@Component({
  selector: 'new-header',
  imports: [IonHeader, IonToolbar, IonButtons, ArrowBackButtonComponent],
  templateUrl: './new-header.html',
  styleUrl: './new-header.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NewHeaderComponent {
  readonly label = input<string | null>();
  /** Puts the title on a line of its own, where it may wrap. */
  readonly isNewLineLabel = input(false);
  readonly isModalHeader = input(false);
  readonly headerBGColor = input(NewHeaderColor.white, {
    transform: (color: `${NewHeaderColor}` | '' | null | undefined) =>
      color || NewHeaderColor.white,
  });
  readonly hideBackArrow = input(false);
  /** The screen decides what back means: the arrow emits `backButtonAction`. */
  readonly disableBackButtonAction = input(false);
  readonly backButtonAction = output();

  private readonly _isCalendarOpen = toSignal(inject(ModalService).isOpenCalendarModel, {
    initialValue: false,
  });
  /** An open calendar takes the page's header away, never the header of its own frame. */
  protected readonly isShown = computed(() => this.isModalHeader() || !this._isCalendarOpen());

  get HeaderSize(): NewHeaderSize {
    if (this.isNewLineLabel()) return NewHeaderSize.medium;
    return this.isModalHeader() ? NewHeaderSize.modalSmall : NewHeaderSize.small;
  }

  protected clickArrowBackButton(): void {
    if (this.disableBackButtonAction()) this.backButtonAction.emit();
  }
}
