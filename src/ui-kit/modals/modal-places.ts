import {
  AfterViewInit,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  viewChild,
  viewChildren,
  ViewEncapsulation,
} from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { LayerHeight, Layers } from '@bank/core/navigation/layers';
import { ConfirmModalComponent } from '../dialogs/confirm-modal';
import { ConfirmNewModalComponent } from '../dialogs/confirm-new-modal';
import { AppMessageModalComponent } from '../dialogs/message-dialog';
import { ToastsComponent } from '../toasts/toasts';
import { ContainerDirective } from './container.directive';
import { followKeyboard } from './follow-keyboard';
import { LayerSpotDirective, PageSheetSpot } from './layer-spot.directive';
import { ModalContainerComponent } from './modal-container';
import type { ModalPlaces } from './ui-kit-modal.service';

/** Everything that lies over the page, from below: sheets of the page, modals, hints, dialogs, toasts. */
@Component({
  selector: 'modal-places',
  imports: [ContainerDirective, LayerSpotDirective, ModalContainerComponent, ToastsComponent],
  template: `
    <div [layerSpot]="Height.Page"></div>
    <modal-container [layerSpot]="Height.Modal" />
    <modal-container [layerSpot]="Height.ControlModal" />
    <modal-container [layerSpot]="Height.Hint" />
    <div id="Dialog" [layerSpot]="Height.Dialog"><ng-container container /></div>
    <tv-toasts />
  `,
  host: { '(document:keydown.escape)': 'onEscape($event)' },
  encapsulation: ViewEncapsulation.None,
})
export class ModalPlacesComponent implements AfterViewInit, ModalPlaces {
  protected readonly Height = LayerHeight;
  private readonly _containers = viewChildren(ModalContainerComponent);
  private readonly _dialogAnchor = viewChild.required(ContainerDirective);
  private readonly _pageSpot = viewChild.required(LayerSpotDirective);
  private readonly _sheets = inject(PageSheetSpot);
  private readonly _service = inject(ModalService);
  private readonly _layers = inject(Layers);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    inject(DestroyRef).onDestroy(followKeyboard(host));
  }

  get dialogAncor(): ContainerDirective {
    return this._dialogAnchor();
  }

  get modalContainer(): ModalContainerComponent {
    return this._containers()[0];
  }

  get modalControlContainer(): ModalContainerComponent {
    return this._containers()[1];
  }

  get modalHintContainer(): ModalContainerComponent {
    return this._containers()[2];
  }

  ngAfterViewInit(): void {
    this._sheets.spot.set(this._pageSpot());
    this._service.initialize(
      AppMessageModalComponent,
      ConfirmModalComponent,
      this,
      false,
      ConfirmNewModalComponent,
    );
  }

  protected onEscape(event: Event): void {
    if (!event.defaultPrevented) this._layers.goBack();
  }
}
