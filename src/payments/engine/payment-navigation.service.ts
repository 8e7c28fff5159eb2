import { inject, Provider, Service } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, map, Observable, of } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { tracked } from '@bank/core/reactive/tracked';
import { NavigateService } from '@bank/operations/navigate.service';
import { TemplateService } from '@bank/templates/template.service';
import { PaymentFormModel } from './model/payment-form-model';
import { PaymentStateKey, PaymentStateStore } from './payment-state-store';

const RECEIPT_TITLE = 'Электронная квитанция';

abstract class Breadcrumb {
  @tracked accessor Label: string | undefined;
}

@Service({ autoProvided: false })
export class GroupBreadcrumbService extends Breadcrumb {}

@Service({ autoProvided: false })
export class CreatePaymentsBreadcrumbService extends Breadcrumb {}

@Service({ autoProvided: false })
export class CreatePaymentReceiptBreadcrumbService extends Breadcrumb {}

/** How the payment page that was opened last in an area was reached, and the form that waits beneath a receipt. */
@Service({ autoProvided: false })
export class PaymentNavigationService extends NavigateService {
  GroupId?: string;
  TargetId?: string;

  private readonly _state = inject(PaymentStateStore);
  private readonly _templates = inject(TemplateService);
  private readonly _groupCrumb = inject(GroupBreadcrumbService);
  private readonly _vendorCrumb = inject(CreatePaymentsBreadcrumbService);
  private readonly _receiptCrumb = inject(CreatePaymentReceiptBreadcrumbService);
  private _isReceipt = false;
  private _saved?: PaymentFormModel;

  constructor() {
    super();
    onSessionEnd(() => {
      this.GroupId = this.TargetId = this._saved = undefined;
      this._isReceipt = false;
    });
  }

  get paymentTitle(): string | undefined {
    return this._state.peek(PaymentStateKey.paymentTitle);
  }

  get paymentGroupName(): string | undefined {
    return this._state.peek(PaymentStateKey.paymentGroupName);
  }

  override setRouteParams(route: ActivatedRoute, isTemplate = false, isReceipt = false): void {
    super.setRouteParams(route, isTemplate);
    const { params, parent } = route.snapshot;
    this.GroupId = [params, parent?.params, parent?.parent?.params]
      .map((one): string | undefined => one?.['groupId'])
      .find(Boolean);
    this.TargetId = params['targetId'];
    this._isReceipt = isReceipt;
    // A template's page will want the list of templates: it is on its way from now on.
    this.getTitle().subscribe();
  }

  override resetRouteParams(): void {
    super.resetRouteParams();
    this.GroupId = this.TargetId = undefined;
  }

  isReceipt(): boolean {
    return this._isReceipt;
  }

  saveModel(form: PaymentFormModel | undefined): void {
    this._saved = form;
  }

  getSavedModel(): PaymentFormModel | undefined {
    return this._saved;
  }

  cacheSavedModel(): void {
    this._state.put(PaymentStateKey.paymentModelForReceipt, this._saved);
  }

  getTitle(): Observable<string | undefined> {
    if (this.IsTemplate) return this.getTemplateTitle();
    if (!this.TargetId) return this.getGroupTitle();
    return this._isReceipt ? of(RECEIPT_TITLE) : this.getServiceTitle();
  }

  getTemplateTitle(): Observable<string> {
    return this._templates.getSimpleTemplateById(this.TargetId ?? '').pipe(
      map((template) => template?.CMSName ?? ''),
      catchError(() => of('')),
    );
  }

  getServiceTitle(): Observable<string | undefined> {
    return of(this.paymentTitle);
  }

  getGroupTitle(): Observable<string | undefined> {
    return of(this.paymentGroupName);
  }

  setBreadcrumbs(): void {
    this._groupCrumb.Label = this.paymentGroupName;
    if (!this.TargetId) return;
    this._vendorCrumb.Label = this.paymentTitle;
    this._receiptCrumb.Label = RECEIPT_TITLE;
  }
}

/** For the route of each area that shows payment pages. */
export function providePaymentNavigation(): Provider[] {
  return [
    PaymentNavigationService,
    GroupBreadcrumbService,
    CreatePaymentsBreadcrumbService,
    CreatePaymentReceiptBreadcrumbService,
  ];
}
