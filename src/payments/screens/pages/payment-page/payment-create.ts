import { AsyncPipe } from '@angular/common';
import { Component, inject, output, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Observable, of } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { trimText } from '@bank/forms/model/trim-when-left';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FormBodyComponent } from '@bank/ui-kit/layout/form-body';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { PaymentFormModel } from '../../../engine/model/payment-form-model';
import { PaymentCreateBase } from '../../../engine/widgets/payment-create-base';
import { PaymentFormComponent } from '../../../engine/widgets/payment-form/payment-form';
import { PaymentHeaderComponent } from '../../../engine/widgets/payment-header/payment-header';
import { PaymentTotalComponent } from '../../../engine/widgets/payment-total';

/** The form of a payment to a vendor, from its first field to the confirmation. */
@Component({
  selector: 'payment-create',
  imports: [
    AlertComponent,
    AsyncPipe,
    EmptyStateComponent,
    FormBodyComponent,
    LoaderComponent,
    LoadFailureComponent,
    LoadPlaceholderComponent,
    PaymentFormComponent,
    PaymentHeaderComponent,
    PaymentTotalComponent,
    UiButtonComponent,
  ],
  templateUrl: './payment-create.html',
  styleUrl: './payment-create.scss',
  host: { class: 'payment-create', '(keydown.enter)': 'onEnter($event)' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentCreateComponent extends PaymentCreateBase {
  readonly onCancelResolver = output();

  private readonly _route = inject(ActivatedRoute);
  private readonly _isPhone = inject(DeviceFacts).isPhone;

  readonly building = new Load(() => this._build());
  protected readonly bare = ['Header', 'Aside'];

  constructor() {
    super();
    this.building.load();
    this.payments.needResetForm.pipe(takeUntilDestroyed()).subscribe((vendorId) => {
      // A turn later: the refusal that asks for it is still to be shown.
      if (vendorId === this.Model.TargetId) setTimeout(() => this.building.loadAnew());
    });
  }

  protected get hasNoBills(): boolean {
    const { Prefilled, IsMultiPayment, SubPayments } = this.Model;
    return Prefilled && IsMultiPayment && !SubPayments.length;
  }

  onCancelPayment(): void {
    this.onCancelResolver.emit();
  }

  protected onEnter(event: Event): void {
    const { target, repeat } = event as KeyboardEvent;
    const isField = target instanceof HTMLInputElement && !target.readOnly;
    if (!isField || target.type === 'checkbox' || repeat) return;
    for (const control of this.Model.GenericControls) {
      const isTyped = control instanceof TextControlModel && control.Visible && !control.TvMask;
      if (isTyped) trimText(control);
    }
    this.nextButtonResolver();
  }

  private _build(): Observable<PaymentFormModel> {
    this.navigation.setRouteParams(this._route);
    return this.init(new PaymentFormModel('', '', this._isPhone)) ?? of();
  }
}
