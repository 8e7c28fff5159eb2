import { ComponentFixture, TestBed } from '@angular/core/testing';
import { MultiPaymentType, SubPaymentControlModel } from '../../model/sub-payment-control-model';
import { SubPayments } from './sub-payments';

let fixture: ComponentFixture<SubPayments>;
let page: HTMLElement;
let told: string[][];

const bill = (name: string, sum: number, info: Record<string, string> = {}, type = 'POST_PAY') =>
  new SubPaymentControlModel({
    name,
    defaultValue: sum,
    billType: type as MultiPaymentType,
    info: Object.entries(info).map(([AddInfoKey, Value]) => ({ AddInfoKey, Value })),
    index: 0,
    balance: '12,50',
    notUpdatedLabel: 'Данные устарели',
    options: { showFastButton: false },
  });

async function settle(): Promise<void> {
  await fixture.whenStable();
  await new Promise((done) => setTimeout(done));
}

async function draw(models: SubPaymentControlModel[], displayDeleted = true): Promise<void> {
  fixture = TestBed.createComponent(SubPayments);
  const header = {
    title: 'ЖКУ',
    fields: [
      { name: 'Счёт', value: '77' },
      { name: 'Адрес', value: 'Лесная, 1' },
    ],
  };
  for (const entry of Object.entries({ models, displayDeleted, header }))
    fixture.componentRef.setInput(...entry);
  told = [];
  fixture.componentInstance.acceptedModels.subscribe((bills) =>
    told.push(bills.map(({ SubPaymentName }) => SubPaymentName)),
  );
  page = fixture.nativeElement;
  await settle();
}

const texts = (selector: string): string[] =>
  [...page.querySelectorAll(selector)].map((part) => part.textContent.replace(/\s+/g, ' ').trim());
const box = (name: string) =>
  page.querySelector(`input[type=checkbox][aria-label="${name}"]`) as HTMLInputElement;
const stateOf = (name: string): string | boolean =>
  box(name).indeterminate ? 'middle' : box(name).checked;

it('groups bills by provider, the main one first, and adds up only what is owed', async () => {
  await draw([
    bill('Ремонт', 0.1, { VendorName: 'Фонд', STATUS: '0', MainAcc: '5' }),
    bill('Сеть', 300, { VendorName: 'Линии', ADR: 'Кв. 4', MainAccName: 'Договор 9' }, 'PRE_PAY'),
    bill('Вода', 1612.4, { isMain: 'true' }),
    bill('Переплата', -150),
    bill('Лифт', 0.2, { VendorName: 'Фонд' }),
    bill('Неизвестное', 999, { VendorName: 'Фонд' }, 'OTHER'),
  ]);
  expect(told).toEqual([['Вода', 'Переплата', 'Ремонт', 'Лифт', 'Сеть']]);
  expect(texts('h2, .sub-payments__label')).toEqual([
    'ЖКУ',
    'По Вашему единому лицевому счету найдены дополнительные услуги:',
    'Фонд',
    'Линии',
  ]);
  expect(texts('.sub-payments__info')).toEqual([
    'Адрес: Лесная, 1',
    'Счёт: 77',
    'Адрес: Лесная, 1',
    'Счёт: 5',
    'Кв. 4',
    'Договор 9',
  ]);
  expect(texts('.sub-payments__total b')).toEqual(['1 612,40₽', '0,30₽', '300,00₽']);
  expect(texts('.sub-payments__warning-message')).toEqual(['Данные устарели']);
  // Only the balance to top up stands open, and it has no box.
  expect(texts('sub-payment > div')).toEqual(['Сеть', 'Баланс: 12,50 ₽']);
  expect(box('Линии')).toBeNull();
});

it('leaves bills out and takes them back, singly or all at once, and tells of each step once', async () => {
  await draw([bill('Вода', 1), bill('Свет', 2)]);
  expect(texts('.sub-payments__total')).toEqual([]);
  const steps: [tap: string, group: string | boolean, accepted: string[]][] = [
    ['Вода', 'middle', ['Свет']],
    ['ЖКУ', false, []],
    ['Свет', 'middle', ['Свет']],
    ['ЖКУ', true, ['Вода', 'Свет']],
    ['Вода', 'middle', ['Свет']],
    ['Свет', false, []],
  ];
  for (const [tap, group, accepted] of steps) {
    told.length = 0;
    box(tap).click();
    await settle();
    expect([stateOf('ЖКУ'), told]).toEqual([group, [accepted]]);
    expect(['Вода', 'Свет'].filter(stateOf)).toEqual(accepted);
  }
});

it('shows of a fixed choice only what is paid', async () => {
  const bills = [bill('Вода', 1), bill('Свет', 2), bill('Газ', 3, { VendorName: 'Горгаз' })];
  bills[1].deleted = bills[2].deleted = true;
  await draw(bills, false);
  page.querySelector('button')?.click();
  await settle();
  expect([told, texts('h2'), texts('label')]).toEqual([[['Вода']], ['ЖКУ'], ['Вода']]);
  expect(page.querySelector('[type=checkbox]')).toBeNull();
});

it('opens on a bill that keeps the whole payment back, and stays open once that is put right', async () => {
  const shown = () => texts('sub-payment .form__label');
  const small = bill('Отходы', 0.37, { VendorName: 'Двор' });
  const isTooSmall = (value: unknown) => !small.deleted && value === '0,37';
  small.replaceOptions({
    customValidators: [({ value }) => (isTooSmall(value) ? { pattern: true } : null)],
  });
  await draw([bill('Вода', 100), small]);
  expect(shown()).toEqual(['Отходы']);

  small.deleted = true;
  await draw([bill('Вода', 100), small]);
  expect(shown()).toEqual([]);
  box('Двор').click();
  await settle();
  expect(shown()).toEqual(['Отходы']);
  small.setValue(1);
  await settle();
  expect(shown()).toEqual(['Отходы']);
});
