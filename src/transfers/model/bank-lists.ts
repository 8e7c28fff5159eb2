import { rowsOf } from '@bank/core/requests/reply-rows';
import {
  BankMember,
  BankOption,
  bankOption,
  chosenRecipient,
  isOwnBank,
  isPartnerBank,
  ownBankOption,
  PhoneLookup,
} from './banks';
import { BankChoiceState } from './handed-state';
import { getMaskedPhone } from './recipient-phone';

/** The banks that come first when the partners' configuration names none. */
const banksPriority = [1, 16, 9, 7, 13, 24, 5, 8, 4, 111].map((end) =>
  String(100_000_000_000 + end),
);

/** Those named come first, in that order; the rest keep theirs. */
export function filteringByPriority(
  list: readonly BankMember[],
  priorities: readonly (string | null | undefined)[] = banksPriority,
): BankMember[] {
  const first = new Set(priorities.flatMap((id) => list.filter(({ Pid }) => Pid.Id === id)));
  return [...first, ...list.filter((member) => !first.has(member))];
}

const optionOf = ({ Pid, Properties }: BankMember): BankOption =>
  bankOption(Pid.Id, Properties?.Title);

/** What the form's bank field offers for a phone. The records are new ones: they hold this recipient's account. */
export function banksOfPhone(lookup: PhoneLookup): {
  members: (BankMember & BankOption)[];
  /** This bank when it has such a client, else the recipient's default. */
  suggested?: BankOption;
  recipientName?: string;
} {
  const { localRecipients = [], defaultBank, bankList = [], partners, sberHubEnabled } = lookup;
  const isFound = localRecipients.slice(0, 2).some((one) => one.Properties?.OwnerInfo);
  const recipient = isFound ? chosenRecipient(localRecipients) : undefined;
  const own = recipient && ownBankOption(recipient);
  const priorities = partners?.Banks?.length ? partners.Banks.map(({ id }) => id) : banksPriority;

  const members = filteringByPriority(bankList, [defaultBank, own?.Id, ...priorities])
    .filter(({ Pid }) => own || !isOwnBank(Pid.Id))
    .map((member) => {
      const { Id } = member.Pid;
      const isDefault = Id === defaultBank;
      const option: BankOption =
        own?.Id === Id
          ? own
          : {
              ...optionOf(member),
              showFpsIcon: !(sberHubEnabled && isPartnerBank(Id)),
              AccountNo: isDefault ? 'Выбран получателем по умолчанию' : undefined,
            };
      const { ImageSrc, showFpsIcon, AccountNumber } = option;
      const added = {
        ImageSrc,
        showFpsIcon,
        AccountNumber,
        isDefault,
        hasRecipient: option === own,
      };
      return {
        ...option,
        isDefault,
        Pid: member.Pid,
        Properties: { ...member.Properties, ...added },
      };
    });

  return {
    members,
    suggested: own
      ? (members.find(({ Id }) => Id === own.Id) ?? own)
      : members.find((one) => one.isDefault),
    recipientName: recipient?.Properties?.OwnerInfo,
  };
}

/** The banks from which the client can pull money. */
export function banksToPullFrom(members: readonly BankMember[]): BankOption[] {
  return members
    .filter(
      ({ Pid, Properties }) =>
        !isOwnBank(Pid.Id) &&
        rowsOf(Properties?.Capabilities).some(
          (can) => can.Pid?.Id === 'Me2MeRequest' && can.Properties?.Sender,
        ),
    )
    .map(optionOf);
}

/** The short list: this bank when it has such a client, the recipient's default bank, the partners. */
export function partnerRows(state: BankChoiceState): { own?: BankOption; others: BankOption[] } {
  const { defaultBank, bankList = [], partners } = state;
  const recipient = chosenRecipient(state.localRecipients);
  const listed = [
    isOwnBank(defaultBank) ? null : defaultBank,
    ...(partners?.Banks ?? []).map(({ id }) => id),
  ];
  return {
    own: recipient && row(ownBankOption(recipient), state),
    others: filteringByPriority(bankList, listed)
      .filter(({ Pid }) => listed.includes(Pid.Id))
      .map((member) => memberRow(member, state)),
  };
}

/** Every member but this bank, the recipient's default one first. */
export function allBankRows(state: BankChoiceState): BankOption[] {
  return filteringByPriority(state.bankList ?? [], [state.defaultBank])
    .filter(({ Pid }) => !isOwnBank(Pid.Id))
    .map((member) => memberRow(member, { ...state, sberHubEnabled: false }));
}

function memberRow(member: BankMember, state: BankChoiceState): BankOption {
  const showFpsIcon = !(state.sberHubEnabled && isPartnerBank(member.Pid.Id));
  return row({ ...optionOf(member), showFpsIcon }, state);
}

function row(option: BankOption, { phone, defaultBank }: BankChoiceState): BankOption {
  return { ...option, Phone: getMaskedPhone(`+7${phone}`), isDefault: option.Id === defaultBank };
}
