import { nameAmong } from '@bank/core/products/name-among';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** The bank writes flags and counts as numbers or as texts, and may leave them out. */
type Figure = number | string | boolean | null;

interface CardRecord {
  HASHPAN: string;
  MASKPAN?: string;
  PANDESCR?: string;
  SMS_ACTIVE?: Figure;
}

export interface SmsPacketAccountRecord {
  ACCOUNTNO: string;
  ACCOUNTDESCR?: string;
  SMS_ACTIVE?: Figure;
  SMS_CARD_COUNT?: Figure;
  ALL_CARD_COUNT?: Figure;
  CARDS?: Rows<CardRecord>;
}

export interface SmsPacketCardInfo extends CardRecord {
  SMS_ACTIVE: boolean;
}

/** The paid SMS notices of one account, and which of its cards they cover. */
export interface SmsPacketAccountInfo extends SmsPacketAccountRecord {
  SMS_ACTIVE: boolean;
  /** How many of the cards have their notices on. */
  SMS_CARD_COUNT: number;
  ALL_CARD_COUNT: number;
  CARDS: SmsPacketCardInfo[];
}

const isOn = (flag?: Figure): boolean => !!flag && Number(flag) !== 0;

export function readSmsPacket(record: SmsPacketAccountRecord): SmsPacketAccountInfo {
  return {
    ...record,
    SMS_ACTIVE: isOn(record.SMS_ACTIVE),
    SMS_CARD_COUNT: Number(record.SMS_CARD_COUNT) || 0,
    ALL_CARD_COUNT: Number(record.ALL_CARD_COUNT) || 0,
    CARDS: rowsOf(record.CARDS).map((card) => ({ ...card, SMS_ACTIVE: isOn(card.SMS_ACTIVE) })),
  };
}

/** The name of a package's account among those of the others. */
export function smsPacketName(
  { ACCOUNTDESCR, ACCOUNTNO }: SmsPacketAccountInfo,
  packets: readonly SmsPacketAccountInfo[],
): string {
  const names = packets.map((packet) => packet.ACCOUNTDESCR);
  return nameAmong(names, ACCOUNTDESCR, ACCOUNTNO);
}

export function smsPacketStateText(packet: SmsPacketAccountInfo): string {
  const { SMS_ACTIVE, SMS_CARD_COUNT: covered, ALL_CARD_COUNT: all } = packet;
  if (!SMS_ACTIVE) return 'Выключено';
  if (!all || !covered) return 'Активно';
  return covered < all ? `Активно для ${covered} из ${all} карт` : 'Активно для всех карт';
}
