import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router } from '@angular/router';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { PlannedTransferFormModel } from '../../model/planned-transfer-form-model';
import { giveCode, pressEnter } from '../../testing/client-steps';
import { TransferNavigationService } from '../../transfer-navigation.service';
import { TransferFormComponent } from './transfer-form';
import { TransferFormBaseDirective } from './transfer-form-base.directive';

@Component({
  imports: [TransferFormComponent],
  template: `
    @if (Model) {
      <transfer-form [model]="Model" />
      <button type="button" [disabled]="!Model.editModeFormValid" (click)="pay()">Оплатить</button>
    }
    {{ outcome() }}
  `,
  providers: [TransferNavigationService],
})
class TemplateScreen extends TransferFormBaseDirective<PlannedTransferFormModel> {
  protected readonly outcome = signal('');

  constructor() {
    super();
    this.transferNavigationService.setRouteParams(inject(ActivatedRoute), true);
    this.init(new PlannedTransferFormModel()).subscribe();
    this.success.subscribe(() => this.outcome.set('Оплачен'));
  }

  protected override toSuccessEdit(): void {
    this.outcome.set('Сохранен');
  }
}

describe("the form of a transfer's template", () => {
  const cabinet = new Cabinet();
  const sent = async () => ({
    saves: await cabinet.bank.received('server/saveTemplate'),
    payments: await cabinet.bank.received('server/executeTransfer'),
  });

  beforeEach(async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    TestBed.inject(Router).resetConfig([
      { path: 'new/:transferType', component: TemplateScreen },
      { path: 'saved/:templateId', component: TemplateScreen },
    ]);
  });

  it('sends nothing when Enter is pressed in its amount', async () => {
    await cabinet.open('/new/to-card');
    await cabinet.fill('Карта зачисления', '4111 1111 1111 1111');
    await cabinet.fill('Сумма', '100');
    await cabinet.until(() => expect(cabinet.button('Оплатить')?.disabled).toBe(false));
    pressEnter(cabinet.all('transfer-form input').at(-1));
    expect(await cabinet.bank.received('server/preCalcFee')).toBe(0);
    expect(await sent()).toEqual({ saves: 0, payments: 0 });
  });

  it('is led by its address no further than the check', async () => {
    await cabinet.open('/saved/302_?instantPay=true');
    await cabinet.sees('Проверьте введенные данные');
    expect(cabinet.texts('transfer-confirmation dd')).toEqual(
      expect.arrayContaining(['Маме на карту', '7 000,00 ₽', '70,00 ₽']),
    );
    expect(await sent()).toEqual({ saves: 0, payments: 0 });
    await cabinet.tap('Подтвердить');
    await giveCode(cabinet);
    await cabinet.sees('Оплачен');
  });

  it.each([
    { answer: 'Да', outcome: 'Сохранен', saves: 1, payments: 0 },
    { answer: 'Нет', outcome: 'Оплачен', saves: 0, payments: 1 },
  ])('asks whether to save a change: "$answer"', async ({ answer, outcome, ...calls }) => {
    await cabinet.open('/saved/301_1');
    await cabinet.fill('Сумма', '120');
    await cabinet.tap('Оплатить');
    await cabinet.sees('В шаблон "Коплю на отпуск" были внесены изменения');
    await cabinet.tap(answer);
    await (calls.saves ? giveCode(cabinet) : cabinet.tap('Подтвердить'));
    await cabinet.sees(outcome);
    expect(await sent()).toEqual(calls);
  });
});
