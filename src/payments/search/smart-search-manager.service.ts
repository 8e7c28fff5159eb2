import { inject, Service } from '@angular/core';
import { defer, Observable, shareReplay, throwIfEmpty, timeout } from 'rxjs';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { tracked } from '@bank/core/reactive/tracked';
import { TemplateService } from '@bank/templates/template.service';
import { templateMenu } from '@bank/transfers/model/transfer-kinds-catalogue';
import { VendorGroupRecord } from '../engine/model/vendor-records';
import { VendorCatalogueService } from '../engine/vendor-catalogue.service';
import { SmartSearchSubjectType as Subject } from './model/smart-search-item';
import { SmartSearchModel } from './model/smart-search-model';
import { VendorSource } from './model/vendor-search';

/** Builds the search for the subjects that a screen asks for. */
@Service()
export class SmartSearchManagerService {
  /** A vendor of a scanned code is being opened. */
  @tracked accessor loading = false;

  private readonly _catalogue = inject(VendorCatalogueService);
  private readonly _templates = inject(TemplateService);

  /** Templates join the model later. The service searches all groups, whatever `_parentId` names. */
  initOperation(
    subjects: readonly string[],
    _parentId?: string,
    templateMode = false,
    searchTemplate = true,
  ): SmartSearchModel {
    // Letter after letter finds vendors of the same groups: only the first answer waits for their names.
    const groups = new Map<string, Observable<VendorGroupRecord>>();
    const vendors: VendorSource = {
      search: (text, regionId) => this._catalogue.searchVendors(text, regionId, templateMode),
      group: (id) => {
        const group$ =
          groups.get(id) ??
          defer(() => this._catalogue.getVendorGroupData(id)).pipe(
            // Only an error has the next search ask anew.
            timeout({ first: GIVE_UP_AFTER }),
            throwIfEmpty(),
            shareReplay(1),
          );
        groups.set(id, group$);
        return group$;
      },
    };
    const hasVendors = subjects.includes(Subject.Vendor) || subjects.includes(Subject.VendorChild);
    const model = new SmartSearchModel(hasVendors ? vendors : undefined);
    if (subjects.includes(Subject.Transfer)) model.setTransfer(templateMenu(), templateMode);
    if (subjects.length ? subjects.includes(Subject.Templates) : searchTemplate) {
      this.getTemplatesWithVendors(model);
    }
    return model;
  }

  /** What the client reads when not all templates have come. */
  get partlyLoaded(): string {
    return this._templates.Storage.IncompleteText;
  }

  /** Without them the rest of the search works. Also for another try. */
  getTemplatesWithVendors(model: SmartSearchModel): void {
    model.TemplateState = 'awaited';
    model.following.add(
      this._templates
        .getTemplateSimpleList()
        .pipe(throwIfEmpty())
        .subscribe({
          next: (templates) => {
            model.setTemplate(templates);
            model.TemplateState = this._templates.Storage.Incomplete ? 'failed' : 'known';
          },
          error: () => (model.TemplateState = 'failed'),
        }),
    );
  }
}
