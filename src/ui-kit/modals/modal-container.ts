import {
  Component,
  ComponentRef,
  inject,
  signal,
  Type,
  viewChild,
  ViewContainerRef,
  ViewEncapsulation,
} from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { ModalContainer, ModalHeight, ModalOpenOptions } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { FRAME_TIME } from '../motion/phases';
import { ContainerDirective } from './container.directive';
import { ModalLayoutComponent } from './modal-layout';
import { ModalScope } from './modal-scope';

const sizeClasses: Record<ModalHeight, string> = {
  full: 'modal_full',
  auto: 'modal_auto',
  hint: 'modal_hint',
  'height-95-percent': 'modal_95',
  'modal-close-button-inside': 'modal_close-button-inside',
};

/** The place of one modal at a time: the service puts a component into it, its caller opens and closes it. */
@Component({
  selector: 'modal-container',
  imports: [ContainerDirective, ModalLayoutComponent],
  template: `
    <modal-layout
      [class]="className()"
      [hideClose]="!!options().hideClose"
      [offOverlayClose]="!!options().offOverlayClose"
      [closeButtonInside]="!!options().closeButtonInside"
      [closeName]="options().closeName"
      (onClose)="innerClose()"
      (onComplete)="complete()"
    >
      <div class="modal__place"><ng-container container /></div>
    </modal-layout>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ModalContainerComponent implements ModalContainer {
  readonly className = signal('');
  /** Whether its modal is none of the page beneath; told by whoever loads it. */
  outlastsPage = false;
  protected readonly options = signal<ModalOpenOptions>({});
  private readonly _anchor = viewChild.required(ContainerDirective);
  private readonly _frame = viewChild.required(ModalLayoutComponent);
  private readonly _inner = signal<ComponentRef<AnyModal> | null>(null);
  private readonly _goBack = inject(GoBackEventService, { optional: true });
  private readonly _scope = inject(ModalScope);
  private _leaving: ComponentRef<AnyModal> | null = null;
  private _onClose = new Subject<void>();

  get Visible(): boolean {
    return this._frame().visible();
  }

  /** False for the dialog of a lost connection, which waits for its own end. */
  get closesOnBack(): boolean {
    return this._frame().closesOnBack;
  }

  get InnerComponent(): ComponentRef<AnyModal> | null {
    return this._inner();
  }

  /** False once its modal fades. */
  get isTaken(): boolean {
    return this.InnerComponent !== this._leaving;
  }

  get onClose(): Observable<void> {
    return this._onClose;
  }

  get viewContainerRef(): ViewContainerRef {
    return this._anchor().viewContainerRef;
  }

  /** Creates the component in place of the former one, whose caller hears nothing more. */
  load<T extends AnyModal>(type: Type<T>, closesOnBack = true): ComponentRef<T> {
    this.viewContainerRef.clear();
    this._onClose = new Subject<void>();
    const created = this.viewContainerRef.createComponent(type, {
      environmentInjector: this._scope.injector,
    });
    this._inner.set(created);
    this._frame().closesOnBack = closesOnBack;
    this._frame().renew();
    return created;
  }

  open(options: ModalOpenOptions = {}, className = ''): Promise<void> {
    const height = options.heightModal;
    this.options.set(options);
    this.className.set(height ? (sizeClasses[height] ?? sizeClasses.full) : className);
    this._frame().show();
    return new Promise((resolve) => setTimeout(resolve, FRAME_TIME));
  }

  close(): void {
    this._leaving = this.InnerComponent;
    this._frame().hide();
    this._goBack?.enableGoingBack();
  }

  innerClose(): void {
    const told = this._onClose;
    this._onClose = new Subject<void>();
    this.close();
    setTimeout(() => {
      told.next();
      told.complete();
    });
  }

  protected complete(): void {
    // A modal that was put here during the fade stays for its own opening.
    if (this.InnerComponent === this._leaving) {
      this.viewContainerRef.clear();
      this._inner.set(null);
      this._onClose = new Subject<void>();
    }
    this._leaving = null;
    this._goBack?.enableGoingBack();
  }
}
