/*
 * Drives `SmartSearchModel` through its field and checks what it would show, first with the
 * phone's dictionary alone, then with a made-up vendor service. `type` sets the text and moves the
 * fake clock, so the pause before a search passes at once. `titles` and `found` reduce the groups
 * to short lists whose order counts. The service's reply depends on the text: some words bring a
 * failure, an end without an answer or a late reply.
 */
import { delay, EMPTY, of, throwError } from 'rxjs';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { TemplateModel, TemplateRecord } from '@bank/templates/model/template-model';
import { TransferKindsCatalogue } from '@bank/transfers/model/transfer-kinds-catalogue';
import { compareStrings } from './search-match';
import { SmartSearchModel } from './smart-search-model';
import { VendorSource } from './vendor-search';

/**
 * Milliseconds of fake time given to a text. It has to outlast the model's pause, or the checks
 * would come before the search.
 */
const PAUSE = 5000;

const templates = (...records: TemplateRecord[]) => TemplateModel.prepareData(records);
const titles = ({ GroupSearch }: SmartSearchModel) =>
  GroupSearch.flatMap(({ Items }) => Items.map(({ Title }) => Title));

function type(model: SmartSearchModel, text: string, wait = PAUSE): void {
  model.Search.setValue(text);
  vi.advanceTimersByTime(wait);
}

// The clock must be fake before a model sets its first timer.
beforeEach(() => vi.useFakeTimers());

describe('the search on the phone', () => {
  // The offset is divided by the last one possible: "bc" starts at 1 of 6 - 2 = 4, hence 0.25, and
  // "ef" at 4 of 4, hence 1 like a match at the start.
  it.each([
    ['ab', 1],
    ['bc', 0.25],
    ['cd', 0.5],
    ['ef', 1],
    ['fa', -1],
    ['', 0],
  ])('rates "%s" in "abcdef" at %d', (query, similarity) => {
    expect(compareStrings('abcdef', query)).toBe(similarity);
  });

  // In "зеленыйдом" the query "дом" starts at 7 of 7 and in "домофон" at 0, so both rate 1 and
  // keep the order in which they were added; in "задомисвет" it gets 2 / 7.
  it.each([
    ['whatever the case, the blanks and the dots of ё', 'зеленыйдом', ['Зелёный дом']],
    ['either end above the middle', 'дом', ['Зелёный дом', 'Домофон', 'За дом и свет']],
    ['a name above the words of a kind', 'карт', ['Карта метро', 'Маме']],
    ['nothing by one letter', 'д', []],
    ['the group with the best entry first', 'ме', ['Между своими счетами', 'Маме', 'Карта метро']],
  ])('finds %s', (_, query, found) => {
    const model = new SmartSearchModel();
    model.setTransfer([TransferKindsCatalogue().myAccount]);
    model.setTemplate(
      templates(
        { Comment: 'Маме', TransferType: 'ToCard' },
        { Comment: 'За дом и свет' },
        { Comment: 'Зелёный дом' },
        { Comment: 'Домофон' },
        { Comment: 'Карта метро' },
      ),
    );
    type(model, query);
    expect(titles(model)).toEqual(found);
  });

  it('finds templates that come only after the text', () => {
    const model = new SmartSearchModel();
    type(model, 'мам');
    // No time passes after this call: the model has to repeat the search by itself.
    model.setTemplate(templates({ Comment: 'Маме' }));
    expect([titles(model), model.IsShowResult]).toEqual([['Маме'], true]);
  });

  it('leads to new templates in template mode, for a payment order to the one to an account', () => {
    const { myAccount, paymentOrder } = TransferKindsCatalogue();
    const model = new SmartSearchModel();
    model.setTransfer([myAccount, paymentOrder], true);
    model.setTemplate(templates({ Id: '7', TransferType: 'PaymentOrder' }));
    expect(model.DictionaryItems.map(({ Value }) => Value)).toEqual([
      '/cabinet/template/create/transfer/create/my-account',
      '/cabinet/template/create/payment-order/self',
      '/cabinet/template/payment-order/new/7',
    ]);
  });
});

describe('the search among vendors', () => {
  const vendor = (Name_RU: string, Senior: string, Rang?: number | string) => ({
    Pid: { Id: Name_RU },
    Properties: { Name_RU, Senior, Rang },
  });
  // `Rang` comes as text or number: compared as text, "10" would stand before 2. Zero and a
  // missing rank both leave a vendor out.
  const known = {
    свет: [
      vendor('в', 'газ', '10'),
      vendor('б', 'ток', 2),
      vendor('а', 'газ', 1),
      vendor('г', 'ток', 0),
      vendor('д', 'ток'),
    ],
    долго: [vendor('поздний', 'газ', 1)],
    вода: [
      {
        Pid: { Id: 'е' },
        Properties: { ...vendor('е', 'нет', 1).Properties, SeniorName_RU: 'ЖКХ' },
      },
      vendor('а', 'газ', 2),
    ],
  };
  const source: VendorSource = {
    // An error and an empty stream are different ends, and both must read as a failure.
    search: (text) => {
      if (text === 'сбой') return throwError(() => new Error());
      if (text === 'обрыв') return EMPTY;
      const reply$ = of({ VendorList: known[text as keyof typeof known] });
      return text === 'долго' ? reply$.pipe(delay(2 * PAUSE)) : reply$;
    },
    group: (Id) =>
      Id === 'нет'
        ? throwError(() => new Error())
        : of({ Pid: { Id }, Properties: { Name_RU: Id } }),
  };
  const found = ({ NewGroupSearch }: SmartSearchModel) =>
    NewGroupSearch.map(({ Title, Items }) => `${Title}: ${Items.map(({ Pid }) => Pid.Id)}`);

  // Each text gets the full wait before the next, yet the reply to "долго" takes twice that and is
  // still on its way when "никто" is typed.
  it.each([
    ['ranks them under their groups, without the unranked', ['свет'], ['газ: а,в', 'ток: б']],
    ['keeps them when a group can not be read', ['вода'], ['ЖКХ: е', 'газ: а']],
    ['forgets them when nobody is found', ['свет', 'никто'], []],
    ['forgets them for a single letter', ['свет', 'с'], []],
    ['lives on after a failure', ['сбой', 'свет'], ['газ: а,в', 'ток: б']],
    ['drops the late answer to an earlier text', ['долго', 'никто'], []],
  ])('%s', (_, texts, groups) => {
    const model = new SmartSearchModel(source);
    for (const text of texts) type(model, text);
    vi.runAllTimers();
    expect([found(model), model.VendorState]).toEqual([groups, 'known']);
  });

  it('says nothing of "nobody" once the text is gone', () => {
    const model = new SmartSearchModel(source);
    type(model, 'никто');
    expect(model.IsShowResult).toBe(true);
    type(model, '');
    expect(model.IsShowResult).toBe(false);
  });

  it('shows templates at once, and tells waiting and failure from "nobody"', () => {
    // The pause is read while a model is built, so this has to come first.
    vi.spyOn(SettingsLoader, 'Instance', 'get').mockReturnValue({
      defaultRequestDebounceTime: 300,
    });
    const model = new SmartSearchModel(source);
    model.setTemplate(templates({ Comment: 'После сбоя' }, { Comment: 'Сбой' }));
    // One millisecond short of the pause: the templates are filtered already, the service isn't
    // asked yet.
    type(model, 'сбой', 299);
    expect([titles(model), model.VendorState]).toEqual([['Сбой'], 'awaited']);
    vi.advanceTimersByTime(1);
    expect(model.VendorState).toBe('failed');
    // The new text resets the state first, so this failure is its own.
    type(model, 'обрыв');
    expect(model.VendorState).toBe('failed');
  });
});
