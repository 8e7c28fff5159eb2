import { DestroyRef, inject, Injector, Service, signal, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationExtras, Router } from '@angular/router';
import { defer, filter, finalize, forkJoin, map, Observable, switchMap, tap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { AppOptions } from '@bank/core/settings/app-options';
import { DocumentType, Member, numberOf } from '@bank/operations/documents/document-enums';
import { TemplateKind } from '@bank/templates/model/template-type-constants';
import type { TemplateService } from '@bank/templates/template.service';
import { bankOption, isPartnerBank } from '@bank/transfers/model/banks';
import { TransferFormState } from '@bank/transfers/model/handed-state';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import {
  ActionOperation,
  ActionRoute,
  FPS_TRANSFER_PATH,
  kindByOperType,
  repeatRoute,
  templateRoute,
} from './model/operation-routes';
import { StatementOperType } from './model/statement-kinds';

const NO_REPEAT = 'Повтор данного перевода недоступен.';

const templateScreens: Record<TemplateKind, string> = {
  payment: '/cabinet/template/payment',
  transfer: '/cabinet/template/transfer',
  'payment-order': '/cabinet/template/payment-order/new',
};

/**
 * Every action that starts from a template or from a past operation, so that all screens navigate
 * alike. It fetches the code behind an action when that is first asked for.
 */
@Service()
export class CabinetTemplateRouteResolver {
  /** The details whose receipt is on its way. */
  readonly receiptAwaitedBy = signal<unknown>(undefined);

  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  private readonly _life = inject(DestroyRef);
  private readonly _untilSessionEnds = untilSessionEnds();
  /** Whoever has gone elsewhere while an action was on its way stays there. */
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _templates$ = this._onUse(
    async () => (await import('@bank/templates/template.service')).TemplateService,
  );

  /** Opens a standing debit authorisation. */
  toNonAccept({ Id }: { Id: string }): void {
    void this._router.navigate(['/cabinet/template/non-accept'], { state: { id: Id } });
  }

  toDetail(id: string | undefined, options?: { amount?: number | string | null }): void {
    this._toTemplate(id, options?.amount ? { queryParams: { amount: options.amount } } : {});
  }

  toEdit(id: string | undefined): void {
    this._toTemplate(id, { fragment: 'edit' });
  }

  toPayment(id: string | undefined): void {
    this.toEdit(id);
  }

  toHistory(_anything?: unknown): void {
    // The cabinet has no history of a template.
  }

  toCreate(): void {
    void this._router.navigateByUrl('/cabinet/template/create');
  }

  toList(): void {
    void this._router.navigateByUrl('/cabinet/template/list');
  }

  createTemplateByDocId(operation: ActionOperation): void {
    this._follow(templateRoute(withKind(operation)));
  }

  toRepeatTransaction(operation: ActionOperation): void {
    if (withKind(operation).Type === StatementOperType.sberHub) this._repeatThroughHub(operation);
    else this._follow(repeatRoute(operation));
  }

  /** Does what a button under the details of a statement's operation stands for. */
  toExecuteAction(operation: ActionOperation, action: string): void {
    if (!operation.OperType) return;
    operation.Type = kindByOperType(operation);
    if (action === OperationAction.createTemplate) this.createTemplateByDocId(operation);
    else if (action === OperationAction.repeat) this.toRepeatTransaction(operation);
    else if (action === OperationAction.share) this.showPdfFile(operation);
  }

  /** Shows the receipt of a statement's operation, for as long as its details are open. */
  showPdfFile(operation: ActionOperation): void {
    const details = this._modals.InnerComponentInstanse;
    if (this.receiptAwaitedBy() === details) return;
    // Later it would take the place of what is open then, such as another operation or a code.
    const isAwaited = (): boolean => this._modals.InnerComponentInstanse === details;
    this.receiptAwaitedBy.set(details);
    this._onUse(
      async () =>
        (await import('./operation-receipt-manager.service')).OperationReceiptManagerService,
    )
      .pipe(
        filter(isAwaited),
        switchMap((receipts) => receipts.show(operation, isAwaited)),
        finalize(() =>
          this.receiptAwaitedBy.update((awaiting) => (awaiting === details ? undefined : awaiting)),
        ),
      )
      .subscribe({ error: (error: unknown) => isAwaited() && this._modals.showError(error) });
  }

  /** Asks, deletes and tells the outcome. True when the template is gone; a failure has been shown. */
  deleteTemplate(id: string): Observable<boolean> {
    return this._onUse(
      async () =>
        (await import('./template-deletion-manager.service')).TemplateDeletionManagerService,
    ).pipe(
      // On another page nobody waits for the question, nor for the news that it can't be asked.
      this._untilPageLeft(),
      tap({ error: (error: unknown) => this._modals.showError(error) }),
      switchMap((deletion) => deletion.delete(id)),
    );
  }

  refreshTemplate(
    id: string,
    what: 'regular' | 'nonAccepted',
    kind?: TemplateKind,
  ): Observable<boolean> {
    return this._refresh((templates) => templates.refreshTemplate(id, what, kind));
  }

  refreshAllTemplates(): Observable<boolean> {
    return this._refresh((templates) => templates.refreshAllTemplates());
  }

  /** +7 913 555-12-34 of a plus and eleven digits; any other text as it is. */
  getMaskedPhone(phone: string): string {
    return phone.replace(/^(\+\d)(\d{3})(\d{3})(\d{2})(\d{2})$/, '$1 $2 $3-$4-$5');
  }

  /** The route that opens a document as a template, or repeats it. */
  getPaymentParams(
    document: { Id: string | number; DocumentType?: Member<typeof DocumentType> },
    asTemplate: boolean,
  ): (string | number)[] | undefined {
    const how = asTemplate ? 'template' : 'repeat';
    switch (numberOf(DocumentType, document.DocumentType)) {
      case DocumentType.doc_service:
        return asTemplate ? ['/cabinet/payment/template', document.Id] : undefined;
      case DocumentType.doc_pay_transfer_rur:
        return ['/cabinet/transfer/internal/', how, document.Id];
      case DocumentType.doc_pay_selffree:
        return ['/cabinet/transfer/my-accounts/', how, document.Id];
      default:
        return undefined;
    }
  }

  private _toTemplate(id: string | undefined, extras: NavigationExtras): void {
    if (!id) return;
    this._templates$
      .pipe(
        switchMap((templates) => templates.getSimpleTemplateById(id)),
        this._untilPageLeft(),
      )
      .subscribe({
        next: (template) => {
          const screen = template?.Type && templateScreens[template.Type];
          if (screen) void this._router.navigate([screen, template.Id], extras);
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** The hub keeps no history: the form gets source, phone and amount, and the hub's bank as the only choice. */
  private _repeatThroughHub({ PaymentRequisites, Amount, SourceAccount }: ActionOperation): void {
    const phone = PaymentRequisites?.find(
      ({ REQUISITNAME }) => REQUISITNAME === 'Номер телефона',
    )?.REQUISITVALUE;
    if (!phone) return this._follow({ refusal: NO_REPEAT });
    this._onUse(async () => (await import('@bank/transfers/transfer.service')).TransferService)
      .pipe(
        switchMap((transfers) =>
          forkJoin([transfers.getServiceMemberList(), transfers.canTransferSberHub()]),
        ),
        this._untilPageLeft(),
      )
      .subscribe({
        next: ([members, sberHubEnabled]) => {
          const state: TransferFormState = {
            isRepeat: true,
            sberHubEnabled,
            phone,
            bankId: AppOptions.Instance.sberFpsId ?? undefined,
            bankSelectNotAviable: true,
            amount: Amount,
            bankList: members.map(({ Pid, Properties }) => ({
              ...bankOption(Pid.Id, Properties.Title),
              Phone: this.getMaskedPhone(`+${phone}`),
              showFpsIcon: !isPartnerBank(Pid.Id),
            })),
          };
          this._follow(
            members.length
              ? {
                  commands: [FPS_TRANSFER_PATH],
                  extras: { state, queryParams: { srcId: SourceAccount } },
                }
              : { refusal: NO_REPEAT },
          );
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  private _follow(route: ActionRoute | undefined): void {
    if (!route) return;
    if ('refusal' in route) this._modals.showError(route.refusal);
    else if (route.commands.every(Boolean))
      void this._router.navigate(route.commands, route.extras);
    else this._modals.showError('Операция не найдена');
  }

  private _refresh(read: (templates: TemplateService) => Observable<unknown>): Observable<boolean> {
    return this._templates$.pipe(
      switchMap(read),
      map(Boolean),
      tap({ error: (error: unknown) => this._modals.showError(error) }),
    );
  }

  private _onUse<Used>(load: () => Promise<Type<Used>>): Observable<Used> {
    return defer(load).pipe(
      takeUntilDestroyed(this._life),
      map((type) => this._injector.get(type)),
      this._untilSessionEnds(),
    );
  }
}

function withKind(operation: ActionOperation): ActionOperation {
  operation.Type ||= operation.TokenType || operation.IBTransactionType;
  return operation;
}
