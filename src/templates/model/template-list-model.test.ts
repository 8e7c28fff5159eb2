/*
 * Runs the list model over six templates picked so that the tabs tell them apart, and reads back
 * ids, counts and flags. Filtering, delayed search and sliding are driven through the model's
 * public methods. The last test follows a balance from a product to its row, and an amount from
 * the row's form to the template.
 */
import { ProductModel } from '@bank/core/products/product-model';
import { NonAcceptModel } from './non-accept-model';
import { TemplateListModel } from './template-list-model';
import { TemplateModel } from './template-model';
import { VendorTemplateModel } from './vendor-template-model';

/**
 * 'planned' and 'transfer' share their TransferType, so IsSchedule alone separates their tabs;
 * 'plain' has no comment and gets the substitute name.
 */
const templates = [
  new VendorTemplateModel({ Id: 'plain', PaymentType: 0, SourceAccount: '40817' }),
  new VendorTemplateModel({ Id: 'fixed', PaymentType: 1, Comment: 'Интернет' }),
  new VendorTemplateModel({ Id: 'debt', PaymentType: 2, Comment: 'Свет' }),
  new TemplateModel({ Id: 'planned', Comment: 'Отпуск', TransferType: 'ToCard', IsSchedule: true }),
  new TemplateModel({ Id: 'transfer', Comment: 'Маме', TransferType: 'ToCard' }),
  new TemplateModel({ Id: 'order', Comment: 'Школа', TransferType: 'PaymentOrder' }),
];
const authorisation = new NonAcceptModel({ PERSONAL_ACCOUNT: '1', RECIPIENT_CODE: 2 });
const ids = (list: TemplateListModel) => list.TemplateList.map(({ Id }) => Id);

it.each([
  ['all', ['plain', 'fixed', 'debt', 'planned', 'transfer', 'order'], 1],
  ['payment', ['plain'], 0],
  ['avtop', ['fixed', 'debt'], 1],
  ['avto', ['planned'], 0],
  ['transfer', ['transfer'], 0],
  ['payment-order', ['order'], 0],
  ['templates', ['plain', 'fixed', 'debt', 'transfer', 'order'], 0],
])('"%s" shows %j and %s authorisations', (Type, shown, authorisations) => {
  const list = new TemplateListModel(templates);
  // Has to precede filter, which copies the authorisations into the shown list or empties it.
  list.addNonAccepts([authorisation]);
  list.filter({ Type });
  expect([ids(list), list.NonAcceptList.length, list.IsShowMoreVisible]).toEqual([
    shown,
    authorisations,
    false,
  ]);
});

it('searches all names, whatever the tab, once the client has stopped typing', () => {
  vi.useFakeTimers();
  const list = new TemplateListModel(templates);
  list.filter({ Type: 'transfer' });
  // Matches the substitute name of 'plain', which the transfer tab hides.
  list.Search.setValue('без');
  expect(ids(list)).toEqual(['transfer']);
  vi.advanceTimersByTime(1000);
  expect(ids(list)).toEqual(['plain']);
});

it('slides by four, and not beyond its ends', () => {
  const list = new TemplateListModel(templates, true);
  const place = () => [list.activeSlide, ids(list).length, list.IsToLeft, list.IsToRight];
  // Six rows make two pages, of 4 and 2, so this step and the third one are ignored.
  list.slideTo(-1);
  expect(place()).toEqual([0, 4, false, true]);
  list.slideTo(1);
  list.slideTo(1);
  expect(place()).toEqual([1, 2, true, false]);
  expect(new TemplateListModel([], true).slideArr).toEqual([0]);
});

it('a row knows what its account holds, and writes its amount into the template', () => {
  const list = new TemplateListModel(templates);
  list.initialize([new ProductModel({ id: '1', number: '40817', balance: 500 })]);
  const [first, second] = list.TemplateListOriginal;
  // 'plain' pays from 40817 and so gets 500; 'fixed' names no account, and the required amount is
  // still to be entered.
  expect([first.MaxAmount, second.MaxAmount, first.ValidForm]).toEqual([500, undefined, false]);
  first.setFormValue('Amount', 120.5);
  expect([first.ValidForm, first.toModel().Amount]).toEqual([true, 120.5]);
  expect(first.Actions.map(({ Title }) => Title)).toEqual(['Оплатить', 'Удалить']);
});
