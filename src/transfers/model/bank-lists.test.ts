import { AppOptions } from '@bank/core/settings/app-options';
import { allBankRows, banksOfPhone, banksToPullFrom, partnerRows } from './bank-lists';
import { BankMember, BankOption } from './banks';

const id = (end: number) => String(100_000_000_000 + end);
const [OWN, PARTNER] = [901, 111];
const pulls = (Sender: boolean) => [{ Pid: { Id: 'Me2MeRequest' }, Properties: { Sender } }];
const bankList: BankMember[] = [55, PARTNER, 4, OWN, 31].map((end) => ({
  Pid: { Id: id(end) },
  Properties: { Title: `Банк ${end}`, Capabilities: end === 31 ? [] : pulls(end !== 55) },
}));
const localRecipients = ['Первый', 'Второй'].map((OwnerInfo, place) => ({
  Pid: { Id: `счёт ${place + 1}` },
  Properties: { OwnerInfo },
}));
const ends = (banks: BankOption[]) => banks.map(({ Id }) => Number(Id.slice(-3)));

describe('the banks of a phone', () => {
  beforeEach(() => AppOptions.Instance.setOptions({ lyvFpsId: id(OWN), sberFpsId: id(PARTNER) }));

  it('are the default one, this bank, the preferred ones and the rest; the second client gets the money', () => {
    const { members, suggested, recipientName } = banksOfPhone({
      bankList,
      localRecipients,
      defaultBank: id(31),
    });
    expect(ends(members)).toEqual([31, OWN, 4, PARTNER, 55]);
    expect([suggested?.AccountNumber, recipientName]).toEqual(['счёт 2', 'Второй']);
  });

  it("keep nothing of the former phone's recipient", () => {
    banksOfPhone({ bankList, localRecipients });
    const { members, suggested } = banksOfPhone({ bankList, defaultBank: id(OWN) });
    expect(ends(members)).toEqual([4, PARTNER, 55, 31]);
    expect(suggested).toBeUndefined();
    expect(JSON.stringify(bankList)).not.toContain('счёт');
  });

  it('name the default bank once on the short list, and use the hub only there', () => {
    const partners = { Banks: [{ id: id(PARTNER) }, { id: id(77) }, { id: id(4) }] };
    const state = {
      bankList,
      partners,
      defaultBank: id(4),
      sberHubEnabled: true,
      phone: '9501112233',
    };
    expect(partnerRows(state).others).toMatchObject([
      { Id: id(4), isDefault: true, showFpsIcon: true, Phone: '+7 950 111-22-33' },
      { Id: id(PARTNER), showFpsIcon: false },
    ]);
    expect(ends(allBankRows(state).filter(({ showFpsIcon }) => showFpsIcon))).toEqual([
      4,
      55,
      PARTNER,
      31,
    ]);
  });

  it('can be pulled from only when they say so, and never this bank', () => {
    expect(ends(banksToPullFrom(bankList))).toEqual([PARTNER, 4]);
  });
});
