/*
 * Collects the school, class and documents of the pupil chosen earlier in the order. `read` takes
 * the pupil from the shared order and begins a fresh form when it is a different one; facts,
 * messages and the need for a passport all follow from that pupil. `next` hands the form over
 * through `CardService`, where the branch page expects it, and opens the following step.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import {
  dialledForm,
  TelephoneLinkDirective,
} from '@bank/communication/help/telephone-link.directive';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { FileUploaderControl } from '@bank/forms/controls/file-uploader/file-uploader-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';
import { CardOrderRequestsService } from '../../card-order-requests.service';
import { birthDateText, messagesFor, needsPassport } from '../../model/pupil-rules';
import { SchoolCardFormModel } from '../../model/school-card-form-model';
import { ChosenPupil } from '../../school-card-order.service';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardFactsComponent } from '../../widgets/card-facts';
import { SchoolCardPageBase } from './school-card-page-base';

/** The pupil's school, class and documents, unless the bank can't issue a card. */
@Component({
  imports: [
    AlertComponent,
    CardCreateStepHostComponent,
    CardFactsComponent,
    CheckboxControl,
    FileUploaderControl,
    LoadComponent,
    RouterLink,
    SelectControl,
    StatementItemActionButtonsComponent,
    TelephoneLinkDirective,
    TextControl,
  ],
  templateUrl: './school-card-add-child-page.html',
  styleUrl: './school-card-add-child-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SchoolCardAddChildPageComponent extends SchoolCardPageBase {
  private readonly _cards = inject(CardService);
  private readonly _requests = inject(CardOrderRequestsService);
  private readonly _navigation = inject(NavController);
  /**
   * The source of the computed values below. A chosen pupil without a `child` is one whom the bank
   * doesn't know.
   */
  private readonly _pupil = signal<ChosenPupil | undefined>(undefined);

  protected readonly phone = SettingsLoader.Instance.callCenterPhone ?? '';
  protected readonly dialled = dialledForm(this.phone);
  protected readonly wayOut = [{ action: 'to-main', title: 'На главную' }];
  protected readonly child = computed(() => this._pupil()?.child);
  protected readonly model = signal<SchoolCardFormModel | undefined>(undefined);
  /**
   * A new pupil has no record to judge, so there is neither an error nor a warning.
   */
  protected readonly messages = computed(() => {
    const child = this.child();
    return child ? messagesFor(child) : {};
  });
  protected readonly needsPassport = computed(() => needsPassport(this.child()));
  /**
   * Rows without a value are dropped. If only the document's name or only its number is known, it
   * stands without a comma.
   */
  protected readonly facts = computed(() => {
    const child = this.child();
    if (!child) return [];
    return [
      { name: 'ФИО учащегося', value: child.FIO ?? '' },
      {
        name: 'Документ, удостоверяющий личность',
        value: [child.DOCTYPE, child.DOCNO].filter(Boolean).join(', '),
      },
      { name: 'Дата рождения', value: birthDateText(child) },
    ].filter(({ value }) => value);
  });
  protected readonly schools = new Load(() =>
    this._requests.getSchoolList().pipe(
      tap((schools) => {
        // Read when the answer arrives, so the schools go to the form that is current by then.
        const control = this.model()?.school;
        control?.setItems(schools.map(({ ID, NUMBER }) => new SelectItemModel(ID, String(NUMBER))));
        // Either identifier may be a number or a string; as text, 12 and "12" match.
        const known = schools.find(({ ID }) => String(ID) === String(this.child()?.SCHOOL));
        // A school already chosen is kept when the list is loaded again. The value is the list's
        // own ID, so it has the same type as the item's.
        if (known && !control?.CurrentValue) control?.setValue(known.ID);
      }),
    ),
  );

  protected read(): boolean {
    const { pupil } = this.order;
    // Compared by identity: coming back with the same pupil object keeps what has been filled in,
    // while another pupil starts an empty form.
    if (pupil && pupil !== this._pupil()) this._begin(pupil);
    return !!pupil;
  }

  protected isComplete(): boolean {
    // Without a record `needsPassport` is true as well, but the form doesn't use it for a new
    // pupil.
    const rules = { isNew: !this.child(), needsPassport: this.needsPassport() };
    return !!this.model()?.isComplete(rules);
  }

  protected next(): void {
    if (!this.isComplete()) return;
    this._cards.schoolCardModel = this.model();
    // The design step is left out when the order has no designs to choose from.
    this.open(this.order.hasDesigns ? 'choose-design-card' : 'choose-bank-branch');
  }

  protected toMainPage(): void {
    void this._navigation.navigateForward('/cabinet/main', { replaceUrl: true });
  }

  private _begin(pupil: ChosenPupil): void {
    // Set first, because `messages()` below is derived from it.
    this._pupil.set(pupil);
    const model = new SchoolCardFormModel();
    if (pupil.child?.CLASS) model.class.setValue(pupil.child.CLASS);
    // The form must be in place before the schools are loaded, since their answer is written into
    // it.
    this.model.set(model);
    // A pupil who can't get a card needs no list of schools, so none is requested.
    if (!this.messages().error) this.schools.loadAnew();
  }
}
