import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { ProductAliasFormModel } from '../../model/product-alias-form-model';
import { ProductNameFieldComponent } from './product-name-field';
import { ProductRenaming, Renamed, renamedText } from './product-renaming';

/** Gives a card or an account a name. It answers whether the name is saved, and shows a refusal itself. */
@Component({
  selector: 'product-rename-modal',
  imports: [LoaderComponent, ProductNameFieldComponent, UiButtonComponent],
  template: `
    @if (form(); as form) {
      <h2 class="modal__title">Переименовать</h2>
      <product-name-field
        note="Введите понятное Вам название (от 3 до 30 символов)"
        [form]="form"
        (entered)="editAlias()"
      />
      <div class="modal__footer">
        <tv-ui-button class="modal__controls" [enabled]="form.Valid" (onClick)="editAlias()"
          >Сохранить</tv-ui-button
        >
      </div>
      <loader typeBg="transparent" [loading]="renaming.loading()" />
    }
  `,
  // As the page on which a card is renamed.
  styles: '.modal:has(product-rename-modal) { background: var(--page); }',
  encapsulation: ViewEncapsulation.None,
})
export class ProductRenameModalComponent extends ModalComponentBase<boolean> {
  private readonly _modals = inject(ModalService);
  protected readonly renaming = new ProductRenaming();
  protected readonly form = signal<ProductAliasFormModel | null>(null);
  private _product?: Renamed;

  override initialize(product: Renamed): void {
    const form = new ProductAliasFormModel(product.GroupName ?? '', product.Title);
    form.getControl('Alias')?.replaceOptions({ label: 'Введите новое название', showLabel: false });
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
  const modal = openModal(modals, ProductRenameModalComponent, [product]);
  modal?.content.submit.subscribe((isSaved) => {
    modal.close();
    if (isSaved) modals.showSuccess(renamedText(product));
  });
}
