/*
 * Plays the bank's and the client's part in the address step: startWith() and matchAddresses() put
 * in what the bank knows, and write() then changes fields as the client would. The tests compare
 * what would be sent, what is shown and whether the step is valid. Two things decide most of it:
 * whether the text of a field equals a suggestion exactly, and whether the living address follows
 * the registration one.
 */
import { applicationOf, field } from '../testing/described';
import { CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';
import { CreditCreateAddressesStepModel } from './credit-create-addresses-step-model';

const groups = {
  ADDRESSES: [
    field('REGADDRESS', 'DaData'),
    field('ADDRESSESMATCH', 'Switch'),
    field('LIVEADDRESS', 'DaData'),
    field('REGTEMPORARY', 'Switch'),
  ],
};
const lesnaya = { value: 'г Москва, ул Лесная', data: { street: 'Лесная' } };
const mira = { value: 'г Москва, пр-кт Мира', data: { street: 'Мира' } };

describe('the addresses of an application', () => {
  let step: CreditCreateAddressesStepModel;
  beforeEach(() => {
    const found = applicationOf({ groups }).step(CreditCreateAddressesStepModel);
    if (!found) throw new Error('No addresses');
    step = found;
  });
  const write = (name: string, text: unknown) => step.setFormValue(name, text);
  const isShown = (name: string) => step.getControl(name)?.Visible;
  // Text and suggestion are read side by side because they can part ways: free text is sent with
  // no data behind it.
  const sent = () => [
    step.toDto()['REGADDRESS'],
    step.toDto()['LIVEADDRESS'],
    step.regAddressSelected?.data,
    step.liveAddressSelected?.data,
  ];

  it('are the same until the client says otherwise, and follow each other meanwhile', () => {
    step.startWith(Name.REGADDRESS, 'Москва, Лесная', [lesnaya, mira]);
    step.matchAddresses();
    expect(sent()).toEqual([lesnaya.value, lesnaya.value, lesnaya.data, lesnaya.data]);
    write('REGADDRESS', mira.value);
    expect(sent()).toEqual([mira.value, mira.value, mira.data, mira.data]);
    expect(isShown('LIVEADDRESS')).toBe(false);

    write('ADDRESSESMATCH', false);
    expect(isShown('LIVEADDRESS')).toBe(true);
    expect(step.getControl('LIVEADDRESS')?.isTouched).toBe(false);
    // Switching off empties the living address instead of keeping the copy, so there is no text to
    // send and no suggestion that matches.
    expect(sent()).toEqual([mira.value, undefined, mira.data, undefined]);
  });

  it('are those on the screen, also where the client has written over a suggestion', () => {
    step.startWith(Name.REGADDRESS, 'Москва, Лесная', [lesnaya]);
    step.startWith(Name.LIVEADDRESS, 'Посёлок Дальний', []);
    expect(sent()).toEqual([lesnaya.value, 'Посёлок Дальний', lesnaya.data, undefined]);
    // With the house number added, the text equals no stored suggestion, so the data of Лесная no
    // longer belongs to it.
    write('REGADDRESS', `${lesnaya.value}, д 5`);
    expect(sent()).toEqual([`${lesnaya.value}, д 5`, 'Посёлок Дальний', undefined, undefined]);
  });

  it('are told as the same one, too, where the form has no switch for it', () => {
    const ADDRESSES = [field('REGADDRESS', 'DaData'), field('LIVEADDRESS', 'DaData')];
    const plain = applicationOf({ groups: { ADDRESSES } }).step(CreditCreateAddressesStepModel);
    plain?.startWith(Name.REGADDRESS, 'Москва, Лесная', [lesnaya]);
    plain?.matchAddresses();
    expect(plain?.liveAddressSelected).toEqual(lesnaya);
    plain?.setFormValue('REGADDRESS', mira.value);
    plain?.offer(Name.REGADDRESS, [mira]);
    // Without the switch matchAddresses() copies once and isAddressMatch stays false, so the
    // living address remains at Лесная while the other moves to Мира. Мира counts as selected only
    // because offer() has brought it as a suggestion.
    expect([plain?.regAddressSelected, plain?.liveAddressSelected]).toEqual([mira, lesnaya]);
  });

  it('need the page of the passport once they differ from what the bank knows', () => {
    step.startWith(Name.REGADDRESS, 'Москва, Лесная', [lesnaya, mira]);
    step.matchAddresses();
    expect([isShown('REGISTRATION_UUID'), step.isValid]).toEqual([false, true]);
    write('REGADDRESS', mira.value);
    // Going back doesn't help: the first change made the step forget the proven address, so the
    // scan stays required and, being empty, holds the step up.
    write('REGADDRESS', lesnaya.value);
    expect([isShown('REGISTRATION_UUID'), step.isValid]).toEqual([true, false]);
  });

  it('need the certificate of a temporary registration, and forget it without one', () => {
    step.startWith(Name.REGADDRESS, 'Москва, Лесная', [lesnaya]);
    step.matchAddresses();
    write('REGTEMPORARY', true);
    expect([isShown('REGTEMPORARY_UUID'), step.isValid]).toEqual([true, false]);
    write('REGTEMPORARY_UUID', [new File(['x'], 'a.png')]);
    expect(step.isValid).toBe(true);
    // While the next photo is made smaller.
    step.getControl('REGTEMPORARY_UUID')?.Control.markAsPending();
    // A pending control is not valid in Angular, even with a file already in it.
    expect(step.isValid).toBe(false);
    write('REGTEMPORARY', false);
    expect(step.getControl('REGTEMPORARY_UUID')?.CurrentValue).toEqual([]);
  });
});
