import { computed, Directive, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map, Observable } from 'rxjs';
import { CardLimitService } from '../card-limit.service';
import { CardManagerService } from '../card-manager.service';
import { CardLimitViewModel } from '../model/card-limit-form-model';
import { readLimitCard } from '../model/card-limit-models';

/** What the list of a card's limits and the page of one share: the card of the address, and its limits. */
@Directive()
export abstract class CardLimitListBase {
  protected readonly limits = inject(CardLimitService);
  protected readonly manager = inject(CardManagerService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _params = toSignal(this._route.params, {
    initialValue: this._route.snapshot.params,
  });

  // The page hears of its address at every return: only another card makes the limits be read anew.
  private readonly _id = computed(() => String(this._params()['id']));
  protected readonly card = computed(() => readLimitCard(this._id()));
  protected readonly limitId = computed(() => String(this._params()['limitId']));

  protected getListLimit(): Observable<CardLimitViewModel[]> {
    const { tokenId, tokenType } = this.card();
    return this.limits
      .getListLimit(tokenId, tokenType)
      .pipe(map(({ Item }) => Item.map((limit) => CardLimitViewModel.prepareData(limit))));
  }
}
