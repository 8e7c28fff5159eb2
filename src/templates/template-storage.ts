import { BehaviorSubject, Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { TemplateModel } from './model/template-model';

const PartlyLoadedText = 'Загружены не все шаблоны';
export const VendorListText = 'Шаблоны платежей временно не доступны, попробуйте позже.';

/** The client's templates of all three kinds, as one list. */
export class TemplateStorage {
  @tracked accessor TemplateList: TemplateModel[] = [];
  /** The list is current: nobody has to ask the bank. */
  InitializedTemplates = false;
  /** The list of one kind could not be read: what is here is not all, and the next reader asks again. */
  @tracked accessor Incomplete = false;
  /** What the client reads beside such a list. */
  @tracked accessor IncompleteText = PartlyLoadedText;
  /** The latest list; null before the first. */
  readonly TargetTemplates = new BehaviorSubject<TemplateModel[] | null>(null);
  /** A current list has been replaced or changed. */
  readonly refresh = new Subject<void>();

  getTemplateOfTemplatesListById(id: string): TemplateModel | undefined {
    return this.TemplateList.find(({ Id }) => Id === id);
  }

  /** Puts a template in the place of its entry, or in front. Nobody is told. */
  updateTemplateDetailedInfo(template: TemplateModel): void {
    if (!template.Id) return;
    this.TemplateList = this.getTemplateOfTemplatesListById(template.Id)
      ? this.TemplateList.map((entry) => (entry.Id === template.Id ? template : entry))
      : [template, ...this.TemplateList];
  }

  initTemplates(list: TemplateModel[], isIncomplete = false, isWithoutVendors = false): void {
    // Who hears of a change reads the list, and so loads one that is not current: that load must be quiet.
    const wasCurrent = this.InitializedTemplates;
    this.TemplateList = list;
    this.Incomplete = isIncomplete;
    this.IncompleteText = isWithoutVendors ? VendorListText : PartlyLoadedText;
    this.InitializedTemplates = !isIncomplete;
    if (wasCurrent) this.refreshTemplates();
    else this.TargetTemplates.next(list);
  }

  removeTemplate(id: string): void {
    this.TemplateList = this.TemplateList.filter(({ Id }) => Id !== id);
    this.refreshTemplates();
  }

  refreshTemplates(): void {
    this.TargetTemplates.next(this.TemplateList);
    this.refresh.next();
  }
}
