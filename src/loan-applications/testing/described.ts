import {
  CreditAnketaFieldRecord,
  CreditAnketaRecord,
  parseCreditAnketa,
  toPrefill,
} from '@bank/loans/model/credit-anketa';
import { CreditProgramRecord, toCreditProgram } from '@bank/loans/model/credit-program-model';
import { Applicant, CreditCreateFormModel } from '../model/credit-create-form-model';
import { CreditProgramViewModel, PredefinedParams } from '../model/credit-program-view-model';

type Properties = NonNullable<CreditAnketaFieldRecord['PROPERTIES']>;

/** A field as the bank describes it; editable unless it says otherwise. */
export function field(
  NAME: string,
  TYPE: string,
  more: Partial<Properties> = {},
): CreditAnketaFieldRecord {
  return { PID: { NAME }, PROPERTIES: { TYPE, TITLE: NAME, GROUPID: 1, EDIT: 1, ...more } };
}

export interface Application {
  groups: CreditAnketaRecord;
  program?: CreditProgramRecord;
  client?: Partial<Omit<Applicant, 'prefillList'>>;
  /** What the bank knows of the client; by default a fact that no field shows. */
  known?: object;
  start?: PredefinedParams;
  isAdjustable?: boolean;
}

/** An application of the fields that a test is about. */
export function applicationOf({
  groups,
  program,
  client,
  known = { PHONEMOBILE: '79135551234' },
  start,
  isAdjustable,
}: Application): CreditCreateFormModel {
  const record = toCreditProgram({ PROGRAMID: '5', DIRECTIONID: '11', ...program });
  if (!record) throw new Error('No programme');
  return new CreditCreateFormModel(
    parseCreditAnketa(groups, isAdjustable),
    new CreditProgramViewModel(record, start),
    { isPasportExpired: false, userName: 'Анна Орлова', ...client, prefillList: toPrefill(known) },
  );
}
