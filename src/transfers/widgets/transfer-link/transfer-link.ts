import { Component, DestroyRef, inject, input, output, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { TransferMenuEntry } from '../../model/transfer-kinds-catalogue';
import { TransferChoiceManagerService } from '../../transfer-choice-manager.service';

/** A kind of transfer in a menu. One with sub-kinds asks which is meant, except among the templates. */
@Component({
  selector: 'transfer-link',
  imports: [SvgComponent],
  template: `
    <button type="button" [class]="'transfer-link ' + model().cssClass" (click)="onClick()">
      <span [class]="'transfer-link__icon page-list__icon_' + model().type"></span>
      <span class="transfer-link__label">{{ model().title }}</span>
      <tv-svg class="transfer-link__arrow" iconPath="sprite.svg#arrow_right" />
    </button>
  `,
  styleUrl: './transfer-link.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TransferLinkComponent {
  readonly model = input.required<TransferMenuEntry>();
  /** The address that the host is to open. */
  readonly navigate = output<string>();

  private readonly _choice = inject(TransferChoiceManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _life = inject(DestroyRef);

  onClick(): void {
    const kind = this.model();
    if (!kind.children?.length || this._router.url.includes('template')) return this._open(kind);
    this._choice
      .chooseSubKind(kind)
      .pipe(takeUntilDestroyed(this._life))
      .subscribe({
        next: (chosen) => this._open(chosen),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  private _open({ routeParams }: TransferMenuEntry): void {
    if (routeParams) this.navigate.emit(routeParams);
  }
}
