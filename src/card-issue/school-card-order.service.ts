import { inject, Service } from '@angular/core';
import { CardService } from '@bank/cards/card.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { CardDesignRecord, CardOrderProduct } from './model/card-order-product';
import { PupilRecord, SchoolCardInfo } from './model/school-card-records';

/** The pupil whom a card is ordered for; without a `child` one whom the bank doesn't know yet. */
export interface ChosenPupil {
  child?: PupilRecord;
}

/**
 * What the pages of a school card hand on to each other. It stands here and not in the navigations:
 * the browser would keep the children's data in its history, beyond the end of the session.
 */
@Service()
export class SchoolCardOrderService {
  selectedCard?: CardOrderProduct;
  schoolCardInfo?: SchoolCardInfo;
  /** Chosen anew, even the same child is another one, with an empty form. */
  pupil?: ChosenPupil;
  designCard?: CardDesignRecord;

  private readonly _cards = inject(CardService);

  constructor() {
    onSessionEnd(() => this.end());
  }

  get hasDesigns(): boolean {
    return rowsOf(this.selectedCard?.DESIGNS).length > 0;
  }

  begin(selectedCard: CardOrderProduct, schoolCardInfo: SchoolCardInfo): void {
    this.end();
    this.selectedCard = selectedCard;
    this.schoolCardInfo = schoolCardInfo;
  }

  choosePupil(child?: PupilRecord): void {
    this.pupil = { child };
    this.designCard = undefined;
    this._cards.schoolCardModel = undefined;
  }

  /** Forgets the children and their documents. */
  end(): void {
    this.selectedCard = undefined;
    this.schoolCardInfo = undefined;
    this.pupil = undefined;
    this.designCard = undefined;
    this._cards.schoolCardModel = undefined;
  }
}
