import { BankFile } from '@bank/files/bank-file-requests';

export const NOT_MADE = 'Справка не сформирована';
const NAMELESS = 'справка';

/** A certificate that the bank has made. */
export class StatmentFileModel {
  private constructor(
    readonly filename: string,
    /** The bytes of the PDF in Base64. */
    readonly base64: string,
  ) {}

  /** None when the reply has no file. */
  static create(value: BankFile | undefined): StatmentFileModel | null {
    if (!value?.BASE64) return null;
    return new StatmentFileModel(StatmentFileModel.makeFilename(value.FILENAME), value.BASE64);
  }

  static makeFilename(name: string | undefined): string {
    return `${(name || NAMELESS).split('.pdf')[0]}.pdf`;
  }
}
