/*
 * Drives a real phone field from the tap on its contacts button to the value and errors in its
 * model, with the address book or the browser's picker replaced by a stub. `openContacts` does the
 * shared work, and `inBrowser` and `onPhone` choose the source. The last table calls `checkNumber`
 * directly, without a screen.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { ContactPicker } from '@bank/device/contact-picker';
import { Contacts, DeviceContact } from '@bank/device/contacts';
import { TestScreen } from '@bank/forms/testing/test-screen';
import { TextControlModel, TextControlModelOptions } from '../../model/text-control-model';
import { TextControl } from '../text-control/text-control';
import { checkNumber } from './contact-numbers';

/**
 * The field starts with this number, so a refused contact can be told from an accepted one: the
 * value stays as it was.
 */
const FORMER = '+79000000000';

async function openContacts(
  provider: { provide: unknown; useValue: unknown },
  options: TextControlModelOptions = {},
) {
  const model = new TextControlModel('Recipient', FORMER, { showContactsIcon: true, ...options });
  // The stub that is provided decides the path: with `Contacts` the platform counts as mobile and
  // the address book opens, otherwise the browser's picker is asked.
  const isMobile = () => provider.provide === Contacts;
  const screen = await TestScreen.draw(TextControl, { model }, [
    provider,
    { provide: PlatformMobileService, useValue: { isMobile } },
  ]);
  await screen.tap('Выбрать из контактов');
  // The modals are loaded by a dynamic import, so the rows can't be checked right after the tap.
  await vi.dynamicImportSettled();
  await screen.pass(400);
  return { model, screen };
}

const inBrowser = (tel: string[], options?: TextControlModelOptions) =>
  openContacts(
    {
      provide: ContactPicker,
      useValue: { isOffered: true, pick: async () => ({ name: ['Анна'], tel }) },
    },
    options,
  );
const onPhone = (find: Contacts['find']) => openContacts({ provide: Contacts, useValue: { find } });
const contact = (displayName: string, ...numbers: string[]): DeviceContact => ({
  id: displayName,
  displayName,
  phoneNumbers: numbers.map((value) => ({ value })),
});

describe('a number from the contacts', () => {
  // Null stands for a refusal: the former number stays and the model reports a phone error. The
  // second row has one number in two spellings, which count as one, so nothing is asked. In the
  // third, ten digits without a prefix get "+7"; in the last, a digit is lacking.
  it.each([
    [['8 (916) 204-18-37'], '+79162041837'],
    [['7 916 204-18-37', '+79162041837'], '+79162041837'],
    [['812 204-18-37'], '+78122041837'],
    [['+375 29 111-22-33'], null],
    [['+45 12 34 56 78'], null],
    [['+1 202 555 0100'], null],
    [['+7 916 204-18-3'], null],
  ])('%j gives %s, never the number of somebody else', async (numbers, value) => {
    const { model } = await inBrowser(numbers);
    expect(model.CurrentValue).toBe(value ?? FORMER);
    expect(model.errors).toEqual(value ? null : { phone: true });
  });

  it('may be foreign where the money goes abroad', async () => {
    // With these options the same kind of number is accepted, and the model holds its digits
    // alone, without the plus.
    const options = { foreignContacts: true, regexpReplaceMask: /\D/ };
    const { model } = await inBrowser(['+996 555 21-43-65'], options);
    expect([model.CurrentValue, model.errors]).toEqual(['996555214365', null]);
  });

  it('is asked for when the browser hands over several', async () => {
    const { model, screen } = await inBrowser(['89162041837', '+45 12 34 56 78']);
    // The foreign number is offered too, ungrouped; it is the field that refuses such numbers, not
    // the chooser.
    expect(screen.rows).toEqual(['+7 916 204-18-37', '+45 12 34 56 78']);
    await screen.tap('916');
    expect([model.CurrentValue, screen.rows]).toEqual(['+79162041837', []]);
  });

  it('is not asked for over the page that the client has gone to meanwhile', async () => {
    // Navigates before it hands over the contact, so the page has changed by the time two numbers
    // would call for the chooser.
    const pick = async () => {
      const router = TestBed.inject(Router);
      router.resetConfig([{ path: '**', children: [] }]);
      await router.navigateByUrl('/other');
      return { tel: ['89162041837', '89160000001'] };
    };
    const useValue = { isOffered: true, pick };
    const { screen } = await openContacts({ provide: ContactPicker, useValue });
    expect(screen.rows).toEqual([]);
  });

  it("is one row of the phone's address book, sorted and shown as text", async () => {
    // Each contact tries one rule: two spellings make one row, no number or no name makes none,
    // the formatted name stands in for an empty one, and two different numbers make two rows. The
    // tag in the first name must appear as plain characters.
    const { screen } = await onPhone(async () => [
      contact('Яна <b>', '89160000001', '+7 916 000-00-01'),
      contact('Такси'),
      contact('', '89160000002'),
      { ...contact('', '89160000003'), name: { formatted: 'Борис' } },
      contact('Бабушка', '89160000004', '89160000005'),
    ]);
    expect(screen.texts('.phone-contacts-list__group-name')).toEqual(['Б', 'Я']);
    const names = () => screen.texts('.phone-contacts-list__item-name');
    expect(names()).toEqual(['Бабушка', 'Бабушка', 'Борис', 'Яна <b>']);
    await screen.type('бОр');
    expect(names()).toEqual(['Борис']);
    // Characters with a meaning in regular expressions must be searched for literally and not
    // throw.
    await screen.type('(.*');
    expect(screen.texts('.modal [role=status]')).toEqual(['Нет доступных контактов']);
  });

  // A bare code and an object with a code both count as a denial; an error without one shows the
  // text of an empty list.
  it.each([
    [20, 'Нет доступа к контактам устройства'],
    [{ code: 20 }, 'Нет доступа к контактам устройства'],
    [new Error(), 'Нет доступных контактов'],
  ])('is not waited for after the failure %j', async (failure, text) => {
    const { screen } = await onPhone(() => Promise.reject(failure));
    expect(screen.texts('.modal [role=status]')).toEqual([text]);
  });

  // "8916" is found although the number has no such run of digits: without their prefixes,
  // "9162041837" starts with "916". "8204" fails because "204" isn't at the start, "(" because
  // nothing is left of it, and "+8" because it is no known prefix.
  it.each([
    ['8916', true],
    ['+7916', true],
    ['2041', true],
    ['916 204', true],
    ['8 (916) 204-18', true],
    ['(', false],
    ['8204', false],
    ['+8', false],
  ])('is found by %s: %s', (query, isFound) => {
    expect(checkNumber(query, '+7 (916) 204-18-37')).toBe(isFound);
  });
});
