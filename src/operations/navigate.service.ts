import { Service } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Subject } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { tracked } from '@bank/core/reactive/tracked';

/** What an address may fill into the form of an operation. */
export interface OperationQueryParams {
  amount?: string;
  tgtId?: string;
  srcId?: string;
  pan?: string;
}

interface OperationRoute {
  isTemplate?: boolean;
  templateId?: string;
  transactionId?: string;
  isMultiPayment?: boolean;
  instantPay?: string;
  query: OperationQueryParams;
}

/** Keeps the route parameters of the open operation page. Each area provides it, or a subclass of it. */
@Service({ autoProvided: false })
export class NavigateService {
  /** A template is being edited. */
  @tracked accessor edit = false;
  @tracked accessor templateTitle: string | undefined;
  /** A screen has set `templateTitle`. */
  readonly $templateTitleInit = new Subject<void>();
  /** A screen has changed `edit`. */
  readonly $changeStatus = new Subject<void>();
  @tracked private accessor _route: OperationRoute = { query: {} };

  constructor() {
    onSessionEnd(() => {
      this.edit = false;
      this.templateTitle = undefined;
      this._route = { query: {} };
    });
  }

  get IsTemplate(): boolean {
    return !!this._route.isTemplate;
  }

  get TemplateId(): string | undefined {
    return this._route.templateId;
  }

  get TransactionId(): string | undefined {
    return this._route.transactionId;
  }

  get isMultiPayment(): boolean {
    return !!this._route.isMultiPayment;
  }

  get InstantPay(): string | undefined {
    return this._route.instantPay;
  }

  get QueryParams(): OperationQueryParams {
    return this._route.query;
  }

  setRouteParams({ snapshot }: ActivatedRoute, isTemplate = false): void {
    const { amount, tgtId, srcId, pan, instantPay } = snapshot.queryParams;
    const { templateId, transactionId, multiPayment } = snapshot.params;
    // A template and a past operation bring accounts of their own, whichever the client comes from.
    const accounts = templateId || transactionId ? {} : { tgtId, srcId, pan };
    this.edit = snapshot.fragment === 'edit';
    this._route = {
      isTemplate,
      templateId,
      transactionId,
      isMultiPayment: multiPayment === 'true',
      instantPay,
      // Passed on as it is: an absent one would be written into the next address.
      query: Object.fromEntries(
        Object.entries({ amount, ...accounts }).filter(([, value]) => value !== undefined),
      ),
    };
  }

  /** Leaves the template or the past operation; the query stays. */
  resetRouteParams(): void {
    const { isMultiPayment, instantPay, query } = this._route;
    this._route = { isMultiPayment, instantPay, query };
  }
}
