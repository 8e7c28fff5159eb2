import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseDateMulti } from '@bank/core/dates/read-date';
import { capitalizeName } from '@bank/core/money/text-format-utils';
import { ClientBaseInfoReply } from './client-replies';

/** The client as the bank knows them, with the texts that forms and profiles show. */
export class ClientBaseInfoModel {
  readonly errorcode?: number;
  readonly codeword?: number;
  /** Series and number of the passport. */
  readonly documentnum?: string;
  /** Where the client is registered, and where they live. */
  readonly addressreg?: string;
  readonly addresslive?: string;
  readonly inn?: string;
  readonly phoneno?: string;
  readonly surname?: string;
  readonly name?: string;
  readonly middlename?: string;
  readonly exppassport?: number;
  readonly exppassportstatus?: number;
  readonly email?: string;
  readonly advertAgree?: number;

  /** Midnight UTC of the day; null without one. */
  readonly birthday: Date | null;
  /** 14.05.1990 г.; empty without a date. */
  readonly birthdayTitle: string;
  /** A missing part leaves its blank. */
  readonly fio: string;

  constructor(info: Partial<ClientBaseInfoReply>) {
    this.errorcode = info.errorcode;
    this.codeword = info.codeword;
    this.documentnum = info.documentnum;
    this.addressreg = info.addressreg;
    this.addresslive = info.addresslive;
    this.inn = info.inn;
    this.phoneno = info.phoneno;
    this.surname = info.surname;
    this.name = info.name;
    this.middlename = info.middlename;
    this.exppassport = info.exppassport;
    this.exppassportstatus = info.exppassportstatus;
    this.email = info.email;
    this.advertAgree = info.advertAgree;

    // The day as it was sent: a moment could fall on another day of the phone's clock.
    const day = parseDateMulti(info.birthday?.slice(0, 10));
    this.birthday = day && new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate()));
    this.birthdayTitle = day ? `${formatDate(day)} г.` : '';
    this.fio = [info.surname, info.name, info.middlename].map(capitalizeName).join(' ');
  }
}
