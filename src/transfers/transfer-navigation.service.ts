import { Service } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { NavigateService } from '@bank/operations/navigate.service';

/** What the address of a transfer page says. Each page provides its own, since several may be alive. */
@Service({ autoProvided: false })
export class TransferNavigationService extends NavigateService {
  /** A key of `TransferTypeSlugs`. */
  @tracked accessor TransferType: string | undefined;
  /** The statement's class of the operation that is repeated. */
  @tracked accessor OperType: string | undefined;
  readonly $changeTransferTypeEvent = new Subject<void>();

  override setRouteParams(route: ActivatedRoute, isTemplate = false): void {
    super.setRouteParams(route, isTemplate);
    this.TransferType = route.snapshot.params['transferType'];
    this.OperType = route.snapshot.queryParams['type'];
    this.$changeTransferTypeEvent.next();
  }

  override resetRouteParams(): void {
    super.resetRouteParams();
    this.TransferType = this.OperType = undefined;
  }
}
