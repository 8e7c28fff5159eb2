import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ProductOptions } from '@bank/forms/pickers/product-options';
import { Drawn } from '@bank/ui-kit/testing/drawn';
import { OperationFactsComponent } from './operation-facts';

const account = '40817810300174064417';

it.each([
  ['Телефон получателя', '79215554418', '+7 (921) 555-44-18'],
  ['Лицевой счёт (номер телефона)', '4012345679', '4012345679'],
  ['Номер телефона или договора', '4012345679', '4012345679'],
  ['Источник списания', account, `Текущий счёт${account}`],
  ['Номер счета', account, account],
])('"%s" tells %s as "%s"', async (Name, Value, text) => {
  const nameOf = () => of('Текущий счёт');
  TestBed.configureTestingModule({
    providers: [{ provide: ProductOptions, useValue: { nameOf } }],
  });
  const drawn = await Drawn.of(OperationFactsComponent, { rows: [{ Name, Value }] });
  expect(drawn.texts('dd')).toEqual([text]);
});

it('a row without a value is left out, unless it is to say that there is none', async () => {
  const drawn = await Drawn.of(OperationFactsComponent, {
    rows: [{ Name: 'Получатель' }, { Name: 'Сумма', Value: '5 ₽' }],
  });
  expect(drawn.texts('dt')).toEqual(['Сумма']);
  await drawn.set({ withEmptyRows: true });
  expect(drawn.texts('dt')).toEqual(['Получатель', 'Сумма']);
});
