import { resourcePicture } from '@bank/core/requests/resource-picture';
import { writePlainKey } from '@bank/core/storage/plain-keys';
import { readStoredRecord } from './stored-record';

export interface TeaserRecord {
  id: string | number;
  title?: string;
  subtitle?: string;
  link?: string;
  imgBg?: string;
  img?: string;
  /** Both say yes by the text "true". */
  show?: string;
  closable?: string;
}

export interface TeaserModel {
  Id: string | number;
  /** Both are markup. */
  Title?: string;
  SubTitle?: string;
  Link?: string;
  /** Both are values for `background-image`. */
  ImgBg?: string;
  Img?: string;
  Show: boolean;
  Closable: boolean;
  /** It is this one's turn. */
  NextShowing: boolean;
}

export function readTeaser(record: TeaserRecord): TeaserModel {
  return {
    Id: record.id,
    Title: record.title,
    SubTitle: record.subtitle,
    Link: record.link,
    ImgBg: resourcePicture(record.imgBg),
    Img: resourcePicture(record.img),
    Show: record.show === 'true',
    Closable: record.closable === 'true',
    NextShowing: false,
  };
}

interface Edition {
  teasers: TeaserModel[];
  resetHash?: string | number;
}

const INSERTION_MESSAGES = 'INSERTION_MESSAGES';

/** The edition of teasers that this phone holds, and whose turn it is. */
export class InsertionMessagesStorage {
  getTeasers(): TeaserModel[] {
    return this._read()?.teasers ?? [];
  }

  getResetHash(): Edition['resetHash'] {
    return this._read()?.resetHash;
  }

  /** The stored edition stays for as long as its hash does, whatever the teasers say now. */
  initTeasers(teasers: readonly TeaserModel[], resetHash: Edition['resetHash']): void {
    if (resetHash === this.getResetHash()) return;
    this._write({
      teasers: teasers.map((teaser, place) => ({ ...teaser, NextShowing: place === 0 })),
      resetHash,
    });
  }

  setTeasers(teasers: TeaserModel[]): void {
    this._write({ teasers, resetHash: this.getResetHash() });
  }

  private _read(): Edition | undefined {
    return readStoredRecord<Edition>(INSERTION_MESSAGES, 'teasers');
  }

  private _write(edition: Edition): void {
    writePlainKey(INSERTION_MESSAGES, JSON.stringify(edition));
  }
}
