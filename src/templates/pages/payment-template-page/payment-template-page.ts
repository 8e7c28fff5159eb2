import {
  AfterViewInit,
  Component,
  computed,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { atAddress } from '@bank/core/navigation/at-address';
import { PaymentSuccessEvent } from '@bank/payments/engine/model/payment-confirmation-data';
import { showPaymentDetails } from '@bank/payments/screens/widgets/payment-details/payment-details';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ScrollButtonComponent } from '@bank/ui-kit/widgets/scroll-button';
import { listedTemplateName } from '../../widgets/listed-template-name';
import { parentPage } from '../../widgets/parent-page';
import { templateDeletion } from '../../widgets/template-deletion';
import { PaymentTemplateCreateComponent } from './payment-template-create';

/** The frame of a vendor's template: its name, its deletion, and what follows the bank's answer. */
@Component({
  selector: 'payment-template-page',
  imports: [
    IonContent,
    NewHeaderComponent,
    PaymentTemplateCreateComponent,
    ScrollButtonComponent,
    SvgComponent,
  ],
  template: `
    <new-header [label]="name()">
      @if (!isNewTemplate && prefilled()) {
        <button
          type="button"
          class="header-button"
          aria-label="Удалить шаблон"
          (click)="deleteTemplate()"
        >
          <tv-svg iconPath="sprite.svg#trash" />
        </button>
      }
    </new-header>
    <ion-content #content>
      <tv-payment-template-create
        (prefilled)="prefilled.set(true)"
        (successCreate)="parent.openWithNews()"
        (successEdit)="parent.openWithNews()"
      />
    </ion-content>
    <scroll-button [content]="content" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentTemplatePageComponent implements AfterViewInit {
  private readonly _modals = inject(ModalService);
  protected readonly parent = parentPage();
  private readonly _delete = templateDeletion(this.parent);
  private readonly _form = viewChild.required(PaymentTemplateCreateComponent);
  private readonly _isAtAddress = atAddress();

  private readonly _id?: string = inject(ActivatedRoute).snapshot.params['templateId'];
  private readonly _listedName = listedTemplateName(this._id);

  protected readonly isNewTemplate = !this._id;
  protected readonly prefilled = signal(false);
  protected readonly name = computed(() =>
    this.isNewTemplate
      ? 'Новый шаблон платежа'
      : (this._form().form.TemplateName ?? this._listedName()),
  );

  ngAfterViewInit(): void {
    // Never dropped: the result must come up even when the page has been left meanwhile.
    this._form().success$.subscribe((event) => this.paymentSuccess(event));
  }

  /** The page may have lived on beside the stack: what may be paid by now is not offered again. */
  ionViewWillEnter(): void {
    const { building, Model } = this._form();
    // A swipe back uncovers it while the address is still that of the page above.
    if (Model.mayBePaid && !this.isNewTemplate && this._isAtAddress()) building.loadAnew();
  }

  /** A saved autopayment leaves by itself. */
  paymentSuccess(event: PaymentSuccessEvent): void {
    void showPaymentDetails(this._modals, event)?.then(
      () => event.autoPaymentInfo || this.parent.open(),
    );
  }

  protected deleteTemplate(): void {
    const { form, isDeleting } = this._form();
    this._delete(form.TemplateId, isDeleting);
  }
}
