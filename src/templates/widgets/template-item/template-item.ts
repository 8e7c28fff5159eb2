import { Component, computed, inject, input, viewChild, ViewEncapsulation } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { finalize, Subject } from 'rxjs';
import { printableCurrencySign } from '@bank/core/money/text-format-utils';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';
import { HistorySwipeMenuComponent } from '@bank/history/widgets/swipe-menu/history-swipe-menu';
import { PaymentPictureComponent } from '@bank/payments/engine/widgets/payment-picture';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { AutoPaymentType } from '../../model/auto-payment-info-model';
import { NonAcceptModel } from '../../model/non-accept-model';
import { TemplateItemFormModel } from '../../model/template-item-form-model';
import { VendorTemplateModel } from '../../model/vendor-template-model';

interface Row {
  name: string;
  image?: string;
  icon?: string;
  isScheduled?: boolean;
  /** Of a row without one, "Не установлена" takes its place where `amount` is null. */
  amount?: number | string | null;
  isLimit?: boolean;
  withoutKopecks?: boolean;
  currency?: string;
  details?: string;
  state?: string;
  hasFailed?: boolean;
  withClock?: boolean;
}

const ROUBLES = '810';
const ON_BILL = 'По выставлению счета';

/** A template, or a standing authorisation, in the client's list. A swipe uncovers what a template offers. */
@Component({
  selector: 'template-item',
  imports: [
    BalanceFormatDirective,
    HistorySwipeMenuComponent,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    PaymentPictureComponent,
    SvgComponent,
  ],
  templateUrl: './template-item.html',
  styleUrl: './template-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TemplateItemComponent {
  readonly model = input<TemplateItemFormModel>();
  readonly nonAccept = input<NonAcceptModel>();

  private readonly _resolver = inject(TemplateRouteResolver);
  private readonly _isDeleting$ = new Subject<boolean>();
  private readonly _sliding = viewChild(IonItemSliding);

  /** True when a deletion starts, false when it ends. */
  readonly loading = outputFromObservable(this._isDeleting$);

  protected readonly row = computed(() => {
    const [template, authorisation] = [this.model(), this.nonAccept()];
    if (template) return rowOfTemplate(template);
    return authorisation && rowOfAuthorisation(authorisation);
  });
  protected readonly sign = printableCurrencySign;

  /** Hides what a swipe has uncovered. */
  close(): void {
    void this._sliding()?.close();
  }

  protected open(): void {
    const [template, authorisation] = [this.model(), this.nonAccept()];
    if (template) this._resolver.toDetail(template.Id);
    else if (authorisation) this._resolver.toNonAccept(authorisation);
  }

  protected act(action: string): void {
    const template = this.model();
    this.close();
    if (!template) return;
    if (action !== 'delete') return this.open();
    this._isDeleting$.next(true);
    this._resolver
      .deleteTemplate(template.Id)
      .pipe(finalize(() => this._isDeleting$.next(false)))
      // A failure has been told.
      .subscribe({ error: () => undefined });
  }
}

function rowOfTemplate(template: TemplateItemFormModel): Row {
  const { TemplateData: data, IsSchedule: isScheduled, Name: name } = template;
  const hasIcon = !!data.TransferType && !!data.ImageType;
  const row: Row = {
    name,
    isScheduled,
    ...(hasIcon ? { icon: `sprite.svg#${data.ImageType}` } : { image: template.Image }),
    details:
      template.Type === 'payment-order'
        ? ''
        : template.MainAttribute || shortAccount(template.AccountNumber),
  };
  if (!(data instanceof VendorTemplateModel)) return row;

  const { PaymentType: kind, NextPayment } = data.AutoPaymentInfo;
  const limit = template.MaxTemplateAmount;
  const isByDebt = kind === AutoPaymentType.Debt;
  Object.assign(row, {
    amount: limit || (!isByDebt && template.Amount) || null,
    isLimit: !!limit,
    currency: template.Currency,
  });
  if (!kind) return row;
  if (data.LastStatus) return { ...row, state: data.LastStatus, hasFailed: true };
  return isByDebt || !NextPayment
    ? { ...row, state: ON_BILL }
    : { ...row, state: NextPayment, withClock: true };
}

function rowOfAuthorisation(authorisation: NonAcceptModel): Row {
  return {
    name: authorisation.RECIPIENT_NAME ?? '',
    icon: 'sprite.svg#verified-user',
    amount: authorisation.MAX_VALUE || null,
    isLimit: true,
    withoutKopecks: true,
    currency: ROUBLES,
    details: authorisation.PERSONAL_ACCOUNT,
    state: ON_BILL,
  };
}

function shortAccount(number: string | undefined): string {
  return number ? `Счёт *${number.slice(-4)}` : '';
}
