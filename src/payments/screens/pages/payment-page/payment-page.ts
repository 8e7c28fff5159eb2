import { Location } from '@angular/common';
import { AfterViewInit, Component, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { atAddress } from '@bank/core/navigation/at-address';
import { onBack } from '@bank/core/navigation/back-hooks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { pathOf } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whenStillHere } from '@bank/core/navigation/when-still-here';
import { whileShown } from '@bank/core/navigation/while-shown';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { ScrollButtonComponent } from '@bank/ui-kit/widgets/scroll-button';
import { PaymentSuccessEvent } from '../../../engine/model/payment-confirmation-data';
import { PaymentService } from '../../../engine/payment.service';
import { PaymentPageState } from '../../../engine/widgets/payment-create-base';
import { showPaymentDetails } from '../../widgets/payment-details/payment-details';
import { PaymentCreateComponent } from './payment-create';

const LANDING = '/cabinet/payment';

/** The frame of a payment: its way back, and what follows the bank's answer. */
@Component({
  selector: 'payment-page',
  imports: [IonContent, NewHeaderComponent, PaymentCreateComponent, ScrollButtonComponent],
  template: `
    <new-header label="Платёж" />
    <ion-content #content>
      <payment-create (onCancelResolver)="onCancelPayment()" />
    </ion-content>
    <scroll-button [content]="content" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentPageComponent implements AfterViewInit {
  protected readonly payments = inject(PaymentService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _history = inject(RoutingState);
  private readonly _goBack = inject(GoBackEventService);
  private readonly _modals = inject(ModalService);
  private readonly _form = viewChild.required(PaymentCreateComponent);
  /** The next payment to the same vendor has the same address. */
  private readonly _isShown = whileShown();
  private readonly _isAtAddress = atAddress();
  private readonly _whenStillHere = whenStillHere();
  private readonly _isRepeat = !!this._route.snapshot.params['transactionId'];

  /** Where the code was scanned that has led here. */
  private _parentUrl?: string;
  /** The next step back leaves the page, whatever step the form is on. */
  private _isLeaving = false;
  /** What the form was built for; none once it has been paid. */
  private _builtFor: string | undefined = this._purpose();

  constructor() {
    onBack(() => this._stepBack());
    this._readState();
  }

  ngAfterViewInit(): void {
    const form = this._form();
    // Never dropped: the result must come up even when the page has been left meanwhile.
    form.success$.subscribe((event) => {
      // It may have been opened for another payment to the same vendor, which stays.
      this.paymentSuccess(event, () => form.Model.OperationModel === event.model);
    });
  }

  /** The page may have lived on beside the stack, and be opened for another house, source or code now. */
  ionViewWillEnter(): void {
    const form = this._form();
    // A swipe back uncovers it while the address and its state are still those of the page above:
    // what has not been paid stays.
    if (this._builtFor && !this._isAtAddress()) return form.noteStep();
    this._readState();
    const purpose = this._purpose();
    const hasNewCode = this.payments.qrModel?.Id === this._route.snapshot.params['targetId'];
    const isOutdated =
      purpose !== this._builtFor || (hasNewCode && !this._isRepeat) || form.Model.mayBePaid;
    if (isOutdated) form.building.loadAnew();
    else form.noteStep();
    this._builtFor = purpose;
  }

  onCancelPayment(): void {
    this._isLeaving = true;
    this._goBack.goBack();
  }

  paymentSuccess(event: PaymentSuccessEvent, hasItsForm: () => boolean): void {
    if (hasItsForm()) this._builtFor = undefined;
    void showPaymentDetails(this._modals, event)?.then(() => {
      this._whenStillHere(() => {
        if (this._isShown() && hasItsForm()) this._leavePaid();
      });
    });
  }

  private get _state(): PaymentPageState {
    return this._location.getState() ?? {};
  }

  private _purpose(): string {
    const { els, fio } = this._state;
    return JSON.stringify([els, fio, this._route.snapshot.queryParams['srcId']]);
  }

  private _readState(): void {
    const { byQr } = this._state;
    this._isLeaving = false;
    this._parentUrl = byQr ? this._history.getPureParentUrl([LANDING, '/cabinet/main']) : undefined;
  }

  private _stepBack(): boolean {
    if (this._isLeaving) return true;
    if (this._parentUrl) {
      this._leaveFor(this._parentUrl);
      return false;
    }
    const form = this._form();
    // An order on its way can't be called off: its form stays as it was sent.
    if (!form.hasPreviousStep || form.Model.Loading) return true;
    form.toPreviousStep();
    return false;
  }

  /** The page ends, so that nothing leads back to a form that is ready to be paid again. */
  private _leavePaid(): void {
    const previous = this._history.getPreviousUrl();
    const hasOpener = isInCabinet(previous) && pathOf(previous) !== pathOf(this._router.url);
    if (this._isRepeat && hasOpener) this._history.toBack();
    else this._leaveFor(this._parentUrl ?? LANDING);
  }

  private _leaveFor(url: string): void {
    const { srcId } = this._route.snapshot.queryParams;
    this._history.replaceBy([url], { way: 'Root', queryParams: { srcId } });
  }
}
