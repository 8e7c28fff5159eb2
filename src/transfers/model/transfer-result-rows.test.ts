import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { TransferType } from '@bank/operations/transfer-type';
import { resultFacts } from './transfer-result-rows';
import { TransferTitleModel } from './transfer-title-model';

it('tells of a transfer through Visa also when the history has no phone for it', () => {
  const details = new OperationDetailsModel({ Alias: null as never });
  const { rows } = resultFacts(new TransferTitleModel(TransferType.TransferVisa), details);
  expect(rows).toContainEqual({ Name: 'Комиссия', Value: '0,00 ₽' });
  expect(rows?.map(({ Name }) => Name)).not.toContain('Телефон получателя');
});

it('writes no foreign phone as a Russian one', () => {
  const details = new OperationDetailsModel({ Alias: '81312345678' });
  const { rows } = resultFacts(new TransferTitleModel(TransferType.TransferVisa), details);
  expect(rows).toContainEqual({ Name: 'Телефон получателя', Value: '+81312345678' });
});
