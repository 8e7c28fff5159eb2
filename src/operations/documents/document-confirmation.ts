import { map, Observable, of } from 'rxjs';
import { ConfirmationService } from '../older-confirmation/confirmation.service';
import { DocumentConfirmationModel } from './document-confirmation-model';

/** Ties a created document to its confirmation. */
export class DocumentConfirmation {
  private readonly _model: DocumentConfirmationModel;

  constructor(
    readonly DocumentId: string,
    private readonly _confirmations: ConfirmationService,
  ) {
    this._model = new DocumentConfirmationModel(DocumentId);
  }

  /** The bank is asked unless a description of this very type is still good. */
  confirm(type?: string): Observable<DocumentConfirmationModel> {
    const model = this._model;
    model.updateParamsValidity();
    if (model.ConfirmationParamsValid && (!type || type === model.Type)) return of(model);
    return this._confirmations
      .getConfirmationType(this.DocumentId, type)
      .pipe(map((description) => model.fromDto(description)));
  }
}
