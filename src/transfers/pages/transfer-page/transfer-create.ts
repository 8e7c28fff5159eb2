import { Component, computed, inject, input, OnInit, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { forkJoin, map, Observable, of, switchMap, tap } from 'rxjs';
import { parseAmount } from '@bank/core/money/kopecks';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { OutsideForm, ToAccountHere, TransferType } from '@bank/operations/transfer-type';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { isOwnBank } from '../../model/banks';
import { TransferFormState } from '../../model/handed-state';
import { ForeignPhoneText } from '../../model/recipient-phone';
import { SbpTransferFormModel } from '../../model/sbp-transfer-form-model';
import { FastPaymentsLogo, VisaLogo } from '../../model/transfer-result-rows';
import { NotRepeatableText } from '../../transfer-manager.service';
import { TransferFormComponent } from '../../widgets/transfer-form/transfer-form';
import {
  TransferFormBaseDirective,
  UnavailableText,
} from '../../widgets/transfer-form/transfer-form-base.directive';

/** A transfer's form, filled with what the page before it has handed over. */
@Component({
  selector: 'transfer-create',
  imports: [LoadComponent, TransferFormComponent, UiButtonComponent],
  templateUrl: './transfer-create.html',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'transfer-body__form' },
})
export class TransferCreateComponent extends TransferFormBaseDirective implements OnInit {
  readonly handed = input.required<TransferFormState>();

  protected readonly back = inject(GoBackEventService);
  protected readonly kinds = TransferType;
  protected readonly logos = { fastPayments: FastPaymentsLogo, visa: VisaLogo };
  protected readonly prepared = new Load(() =>
    this.init(new SbpTransferFormModel()).pipe(
      switchMap((model) => this._takeHanded(model).pipe(map(() => model))),
      tap(({ AmountControl }) => this.handed().isSent && AmountControl?.resetValue()),
    ),
  );
  protected readonly failure = computed(
    () =>
      [ForeignPhoneText, NotRepeatableText].find(
        (text) => text === this.prepared.error()?.ErrorText,
      ) ?? UnavailableText,
  );

  ngOnInit(): void {
    this.sberHubEnabled = !!this.handed().sberHubEnabled;
    this.prepared.load();
  }

  protected showFPSImg({ TransferType: kind, bank, isSberHub }: SbpTransferFormModel): boolean {
    const isByPhone = kind === TransferType.FastPaymentSystem || kind === TransferType.Me2Me;
    return isByPhone && !isSberHub && !isOwnBank(bank?.Id);
  }

  private _takeHanded(model: SbpTransferFormModel): Observable<unknown> {
    // Such as a payment order: this form would send its amount without a recipient.
    if (!model.TgtControl && !model.TgtControl1) throw HttpError.create(NotRepeatableText);
    const { cardNumber, recipientName } = this.handed();
    switch (model.TransferType) {
      case TransferType.Me2Me:
        return forkJoin([
          this.managerService
            .getPhoneNumberMeToMe()
            .pipe(tap((phone) => model.setPhoneNumber(phone))),
          this.managerService.getBankListMe2Me(model),
        ]);
      case TransferType.FastPaymentSystem:
        this._takePhone(model);
        break;
      case TransferType.ToCard:
        if (cardNumber && !model.IsCreditCardRefill) model.setCard(cardNumber);
        break;
      case TransferType.LyvAccount:
        // Its fields cannot be typed in.
        if (!cardNumber) this.back.leave();
        model.setCard(cardNumber);
        model.setFioToControl(recipientName);
        // The bank does not tell every recipient's name.
        if (!recipientName) model.Fio?.replaceOptions({ required: false, visible: false });
        break;
      default:
        model.TransferType satisfies
          ToAccountHere | TransferType.TransferVisa | OutsideForm | undefined;
    }
    return of(null);
  }

  private _takePhone(model: SbpTransferFormModel): void {
    const { phone, bankId, bankList, amount, recipientName, bankSelectNotAviable, isRepeat } =
      this.handed();
    const { PhoneControl, TgtControl1: bank } = model;
    if (phone && bankId && bankList) {
      const digits = readPhone(phone);
      if (!digits) throw HttpError.create(ForeignPhoneText);
      PhoneControl?.setValue(digits);
      PhoneControl?.setReadonly(true);
      model.BankList = bankList;
      model.RecipientName = recipientName || undefined;
      bank?.refreshListItems(bankList);
      bank?.setValue(bankId);
      bank?.setReadonly(!!bankSelectNotAviable && !!model.bank);
      if (amount) model.AmountControl?.setValue(parseAmount(amount));
    } else if (isRepeat && model.bank && !isOwnBank(model.bank.Id)) {
      PhoneControl?.setReadonly(true);
      bank?.setReadonly(true);
    } else {
      // Also a repeat to this bank's own client, whose account and name only the look-up knows.
      this.managerService.getBankListFPS(model).pipe(takeUntilDestroyed(this.life)).subscribe();
    }
  }
}
