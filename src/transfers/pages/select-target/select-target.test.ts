import { TestBed } from '@angular/core/testing';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { ContactPicker } from '@bank/device/contact-picker';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { TransferSelectTargetComponent } from './select-target';

const IPHONE_SAFARI =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1';
const OPEN_CONTACTS = 'Открыть контакты в телефоне';
const NUMBER = 'Номер телефона или карты';

describe("the recipient's page in a browser", () => {
  const cabinet = new Cabinet();
  const enter = (picker: Partial<ContactPicker>) =>
    cabinet.enter('demo', '/cabinet/transfer/select-target', [
      { provide: ContactPicker, useValue: picker },
    ]);
  const pickerOf = (number: string): Partial<ContactPicker> => ({
    isOffered: true,
    pick: () => Promise.resolve({ name: ['Елена'], tel: [number] }),
  });

  afterEach(() => vi.restoreAllMocks());

  it('tells how to switch the contacts on where that takes a setting', async () => {
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(IPHONE_SAFARI);
    await enter({ isOffered: false });
    await cabinet.tap(OPEN_CONTACTS);
    await cabinet.until(() =>
      expect(cabinet.texts('ios-contact-open-manual').join()).toContain('Safari'),
    );
  });

  it.each([
    ['8 (913) 555-70-81', 'Предпочтительный банк'],
    ['+996 555 214 365', 'возможен только на российский номер'],
    ['+81 3 1234 5678', 'возможен только на российский номер'],
  ])('goes on with the picked number %s to "%s"', async (number, shown) => {
    await enter(pickerOf(number));
    await cabinet.tap(OPEN_CONTACTS);
    await cabinet.sees(shown);
  });

  it.each(['dblclick', 'contextmenu'])('gives up the whole number after a %s', async (event) => {
    await enter({});
    await cabinet.fill(NUMBER, '+79215554418');
    const [field] = cabinet.all<HTMLInputElement>(`[aria-label="${NUMBER}"]`);
    // As browsers do, and phones at a long press: the group of digits under the pointer.
    field.setSelectionRange(3, 6);
    field.dispatchEvent(new MouseEvent(event));
    for (const key of '9135553322') {
      field.setRangeText(key, field.selectionStart ?? 0, field.selectionEnd ?? 0, 'end');
      field.dispatchEvent(new Event('input'));
    }
    expect(field.value).toBe('+7 913 555-33-22');
  });

  it('takes the digit before a blank that is deleted', async () => {
    await enter({});
    await cabinet.fill(NUMBER, '+79135553322');
    const [field] = cabinet.all<HTMLInputElement>(`[aria-label="${NUMBER}"]`);
    field.setRangeText('', 6, 7, 'end');
    field.dispatchEvent(new Event('input'));
    expect(field.value).toBe('+7 915 553-32-2');
  });

  it('goes on with a recent recipient also after a swipe back that was broken off', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    let page: unknown;
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    await cabinet.open('/cabinet/transfer/select-target');
    await cabinet.until(() => expect(cabinet.has('last-transfers button')).toBe(true));
    // The toolkit tells the page of no return.
    (page as TransferSelectTargetComponent).ionViewWillLeave();
    cabinet.all<HTMLElement>('last-transfers button')[0].click();
    await cabinet.until(() => expect(cabinet.url).not.toContain('select-target'));
  });
});
