import { Component, computed, inject, linkedSignal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { ChipsSelectorCarousel } from '@bank/forms/controls/chips-selector-carousel/chips-selector-carousel';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';
import { DirectionTab, directionTabs } from '../../model/direction-tab';
import { CreditCreateListItemComponent } from './credit-create-list-item';

/** The loans that the bank offers, by what they are for. */
@Component({
  imports: [
    ChipsSelectorCarousel,
    CreditCreateListItemComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
  ],
  templateUrl: './credit-create-list-page.html',
  styleUrl: './credit-create-list-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCreateListPageComponent {
  private readonly _programs = inject(CreditProgramService);
  private readonly _direction = inject(ActivatedRoute).snapshot.paramMap.get('directionId');

  protected readonly programs = new Load(() =>
    this._programs
      .getCreditProgramList()
      .pipe(map((records) => CreditProgramViewModel.prepareData(records))),
  );
  protected readonly tabs = computed(() => directionTabs(this.programs.items(), this._direction));
  protected readonly selected = linkedSignal<DirectionTab | undefined>(() =>
    this.tabs().find(({ isSelected }) => isSelected),
  );
  /** The first chip shows all directions, each as a row to scroll. */
  protected readonly isAllCreditsShow = computed(() => this.selected() === this.tabs()[0]);
  protected readonly blocks = computed(() =>
    this.tabs()
      .slice(1)
      .filter((tab) => this.isAllCreditsShow() || tab === this.selected())
      .map(({ title }) => ({
        title,
        programs: this.programs.items().filter((program) => program.directionTitle === title),
      })),
  );

  constructor() {
    this.programs.load();
  }
}
