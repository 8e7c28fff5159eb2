import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** A child of the client, as the bank knows it. */
export interface PupilRecord {
  ID?: string | number;
  FIO?: string;
  /** The identity document's name, as "Паспорт РФ", and its number. */
  DOCTYPE?: string;
  DOCNO?: string;
  /** 1: the bank wants to see the passport again. */
  EXPDOC?: number;
  /** "YYYY-MM-DD", with or without a time. */
  BIRTHDATE?: string;
  /** 1: an ordered card waits to be fetched; 0: a card is in use; anything else is neither. */
  CARDSTATUS?: number | null;
  /** Where the ordered card waits. */
  CARDDEPARTMENT?: string;
  /** The card in use. */
  CARD?: string;
  CLASS?: string;
  SCHOOL?: string | number;
  /** Of the contract that lists the pupil. */
  SCHOOLCONTRACT?: string;
}

export interface SchoolCardInfo {
  CONTRACTARRAY?: Rows<{ SCHOOLCONTRACT?: string; CHILDREN?: Rows<PupilRecord> }>;
}

export interface SchoolRecord {
  ID: string | number;
  /** The school's number or name. */
  NUMBER: string | number;
}

/** A file that goes with an order. */
export interface PupilDocument {
  /** The identifier that the bank's file store has given it. */
  DOC: string;
  /** The file's name. */
  DOCUMENT: string;
  DOCTYPE: 'BIRTHCERTIFICATE' | 'PASSPORT';
}

export interface SchoolCardRequest {
  /** Absent for a pupil whom the bank doesn't know yet. */
  SCHOOLCONTRACT?: string;
  IDCHILD: string | number;
  CARD: string;
  SCHOOL: string | number;
  CARDDEPARTMENT: { id: string; name: string };
  CLASS: string;
  DOCUMENTS: PupilDocument[];
  /** Sent as `CARDDESIGN`. */
  DESIGN: string;
}

export function pupilsOf({ CONTRACTARRAY }: SchoolCardInfo): PupilRecord[] {
  return rowsOf(CONTRACTARRAY).flatMap(({ SCHOOLCONTRACT, CHILDREN }) =>
    rowsOf(CHILDREN).map((pupil) => ({ ...pupil, SCHOOLCONTRACT })),
  );
}
