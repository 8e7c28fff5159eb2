/*
 * Loads the card that the address names, offers its title for editing and saves the new one. A new
 * id starts a load, which yields the card and its form as one value, and editAlias reads both back
 * from there. A successful save shows a message and returns to the page before, while a failed one
 * shows the error and leaves the form in place.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { CardManagerService, CardNotFoundText } from '@bank/cards/card-manager.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { ProductAliasFormModel } from '../../model/product-alias-form-model';
import { ProductNameFieldComponent } from '../../widgets/rename/product-name-field';
import { ProductRenaming, Renamed, renamedText } from '../../widgets/rename/product-renaming';

/** Gives the card that the address names a name of the client's own. */
@Component({
  selector: 'product-rename',
  imports: [
    EmptyStateComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductNameFieldComponent,
    UiButtonComponent,
  ],
  templateUrl: './product-rename.html',
  styleUrl: './product-rename.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductRenameComponent {
  private readonly _cards = inject(CardManagerService);
  private readonly _modals = inject(ModalService);
  private readonly _routingState = inject(RoutingState);
  private readonly _isHere = whileHere();
  private _id = '';

  protected readonly notFound = CardNotFoundText;
  protected readonly renaming = new ProductRenaming();
  /**
   * The function reads _id when a load runs, not when the field is set up. As card and form arrive
   * together, the form belongs to the card beside it.
   */
  protected readonly card = new Load(() =>
    this._cards.getProduct(this._id).pipe(map((product) => ({ product, form: formOf(product) }))),
  );

  constructor() {
    inject(ActivatedRoute)
      .params.pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        // Loading anew would replace the form and lose a name that is being typed, so the same id
        // is ignored.
        if (id === this._id) return;
        // Stored before the load, which reads the id from this field.
        this._id = String(id);
        this.card.loadAnew();
      });
  }

  editAlias(): void {
    // Before the card has loaded there is no value; the empty object then leaves both names
    // undefined and nothing is saved.
    const { product, form } = this.card.value() ?? {};
    if (!product || !form?.CanSubmit) return;
    this.renaming.save(product, form).subscribe({
      next: () => {
        // The client may have left while the save was running, and going back would then take them
        // off another page. The message is shown in either case.
        if (this._isHere()) this._routingState.toBack();
        this._modals.showSuccess(renamedText(product));
      },
      error: (error: unknown) => this._modals.showError(error),
    });
  }
}

function formOf({ Title }: Renamed): ProductAliasFormModel {
  const form = new ProductAliasFormModel('card', Title);
  form.getControl('Alias')?.replaceOptions({ label: 'Новое название карты', showLabel: false });
  // The present title is no new name yet, so the form starts as one that cannot be sent, and
  // editAlias checks the same flag.
  form.CanSubmit = false;
  return form;
}
