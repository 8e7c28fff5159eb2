/*
 * Checks the two form models through their controls, as typing and ticking would drive them. Each
 * reading goes in with `setInputValue`, and the test then looks at the consumption beside it, at
 * `canBeSent` or at what `sent` would pass on. The last two tests build the list of homes and
 * follow its boxes.
 */
import { FoundHouse, recipientsIn } from '../../engine/model/house-entry';
import { HouseRecipientSelectFormModel } from './house-forms';
import { MeterReadingsFormModel } from './meter-readings-form-model';
import { MeterCounterInfo } from './meter-records';

/**
 * Every rule is marked as holding, because the form drops those whose `Validate` is false.
 */
function meter(previous: string | null, rules: Record<string, string> = {}): MeterCounterInfo {
  const Validate = Object.entries(rules).map(([Name, Result]) => {
    return { Name, Result, Validate: true };
  });
  return { InputFields: { FieldLeft: { Validate } }, Field: { Text: previous } };
}

describe('MeterReadingsFormModel', () => {
  it.each<[string | null, string, string]>([
    ['120', '125,5', '5.5'],
    ['120,125', '120,25', '0.125'],
    ['', '7', '7'],
    [null, '7', '7'],
    ['0', '7', '7'],
    ['120', '100', '-20'],
    ['120', '', ''],
  ])('after %s a reading of "%s" has used "%s"', (previous, reading, used) => {
    const form = new MeterReadingsFormModel([meter(previous, { min: '1' })]);
    // A consumption starts as an empty text, so without this first entry the row with an empty
    // reading would pass even if clearing the field did nothing.
    form.reading(0).setInputValue('1');
    form.reading(0).setInputValue(reading);
    expect(form.consumption(0).CurrentValue).toBe(used);
  });

  it.each([
    ['9,999', false],
    ['10', true],
    ['999,999', true],
    ['1000', false],
    ['0', false],
    ['42,5', false],
  ])('a reading of %s may be sent: %s', (reading, isFit) => {
    // A reading of 42,5 lies within the bounds and is held back by `repeat` alone; 0 fails because
    // nothing is left to send.
    const form = new MeterReadingsFormModel([
      meter('', { min: '10', max: '999.999', repeat: '42.5' }),
    ]);
    form.reading(0).setInputValue(reading);
    expect(form.canBeSent).toBe(isFit);
  });

  it('a bound without a number holds back no reading', () => {
    // An empty text would become 0 through `Number`, and a maximum of 0 would refuse 42.
    const form = new MeterReadingsFormModel([meter('', { min: '10', max: '' })]);
    form.reading(0).setInputValue('42');
    expect(form.canBeSent).toBe(true);
  });

  it('a lone rule holds also when it comes without its list', () => {
    const Validate = { Name: 'min', Result: '10', Validate: true };
    const form = new MeterReadingsFormModel([{ InputFields: { FieldLeft: { Validate } } }]);
    form.reading(0).setInputValue('9');
    expect(form.canBeSent).toBe(false);
  });

  it('a repeated reading holds all back, whichever was changed last; a typed 0 holds back nothing', () => {
    const form = new MeterReadingsFormModel([
      meter('', { min: '10', repeat: '42' }),
      meter('', { min: '10', repeat: '43' }),
    ]);
    form.reading(0).setInputValue('42');
    form.reading(1).setInputValue('50');
    expect(form.canBeSent).toBe(false);
    // The 0 is below the minimum of 10 yet counts as fit, and `sent` skips it, so only 50 remains.
    form.reading(0).setInputValue('0');
    expect(form.canBeSent).toBe(true);
    expect(form.sent().map(({ item }) => item.val)).toEqual([50]);
  });
});

it('homes are offered also when the bank does not know the holder of one', () => {
  const HouseList = [{ HouseName: 'Дача', ELS: '1', FIO: null as never }];
  const form = new HouseRecipientSelectFormModel(recipientsIn({ HouseList }).houseList);
  expect(form.Controls).toHaveLength(1);
});

it('of one choice among recipients, the last tick stays', () => {
  const houses = ['a', 'b'].map((fio): FoundHouse => ({ fio, houseName: fio, els: '1' }));
  const form = new HouseRecipientSelectFormModel(houses, true);
  form.setFormValue('houseName0', true);
  // Ticking the second box sets the first to false; that change returns early, so the two don't
  // keep clearing each other.
  form.setFormValue('houseName1', true);
  expect(form.selected.map(({ fio }) => fio)).toEqual(['b']);
  form.setFormValue('houseName1', false);
  expect(form.isSelected).toBe(false);
});
