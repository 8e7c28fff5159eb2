import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { ProductAliasFormModel } from '../../model/product-alias-form-model';
import { ProductRenaming, Renamed, renamedText } from './product-renaming';

/** Gives a card or an account a name. It answers whether the name is saved, and shows a refusal itself. */
@Component({
  selector: 'product-rename-modal',
  imports: [LoaderComponent, TextControl, UiButtonComponent],
  template: `
    @if (form(); as form) {
      <h2 class="modal__title">Переименовать</h2>
      <div class="modal__content">
        <text-control
          [model]="form.getControl('Alias')"
          [form]="form.Form"
          (keydown.enter)="editAlias()"
        />
        <p class="product-rename-modal__advice">{{ form.advice }}</p>
      </div>
      <div class="modal__footer">
        <tv-ui-button class="modal__controls" [enabled]="form.Valid" (onClick)="editAlias()"
          >Сохранить</tv-ui-button
        >
      </div>
      <loader typeBg="transparent" [loading]="renaming.loading()" />
    }
  `,
  styles: '.product-rename-modal__advice { color: var(--text-soft); font: var(--type-note); }',
  encapsulation: ViewEncapsulation.None,
})
export class ProductRenameModalComponent extends ModalComponentBase<boolean> {
  private readonly _modals = inject(ModalService);
  protected readonly renaming = new ProductRenaming();
  protected readonly form = signal<ProductAliasFormModel | null>(null);
  private _product?: Renamed;

  override initialize(product: Renamed): void {
    const form = new ProductAliasFormModel(product.GroupName ?? '', product.Title);
    form.getControl('Alias')?.replaceOptions({
      label: 'Введите новое название',
      showLabel: true,
      hint: 'Введите понятное Вам название (от 3 до 30 символов)',
      hintPosition: 'bottom',
    });
    this._product = product;
    this.form.set(form);
  }

  editAlias(): void {
    const form = this.form();
    if (!form || !this._product) return;
    this.renaming.save(this._product, form).subscribe({
      next: () => this.submit.next(true),
      error: (error: unknown) => {
        this._modals.showError(error);
        this.submit.next(false);
      },
    });
  }
}

/** Opens the modal and tells of a saved name, also when the modal was closed meanwhile. The product's own page hears of it by itself. */
export function openRenameModal(modals: ModalService, product: Renamed): void {
  const modal = modals.showModal(ProductRenameModalComponent);
  const content = modal?.InnerComponent?.instance;
  content?.initialize(product);
  content?.submit.subscribe((isSaved) => {
    if (modal?.InnerComponent?.instance === content) modal.close();
    if (isSaved) modals.showSuccess(renamedText(product));
  });
  void modal?.open();
}
