/*
 * Builds a form of two required radio lists: the reasons, known from the start, and the branches,
 * which are filled in later. The controls are kept in private fields and handed to the base form
 * by `getControls`, so `initialize` has to run again whenever one of them is replaced. The getters
 * read the choice back by the control's name.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { BranchRecord, ReissueReasonRecord } from './card-records';

export interface ReissueChoice {
  /** What the bank is sent. */
  id: string;
  /** Its name. */
  value: string;
}

/**
 * The empty string means that nothing is chosen yet.
 */
type Choice = RadioButtonControlModel<ReissueChoice | ''>;

/** Why a card is made anew, and where the new one is handed out. */
export class CardReissueFormModel extends FormModel {
  private readonly _reasons: Choice;
  /**
   * An empty list stands in at first, so that `getControls` has both controls to return.
   */
  private _branches = branchControl([]);

  constructor(reasons: readonly ReissueReasonRecord[]) {
    super();
    const items = reasons.map(({ REMAKE, NAME }) => itemOf(REMAKE, NAME));
    this._reasons = choiceControl('ReasonReissue', 'Выберите причину', items);
    // Comes last because `getControls` reads `_reasons`, which is undefined until the line above.
    this.initialize();
  }

  get reason(): ReissueChoice | undefined {
    // `||` turns the empty starting value into undefined, so callers get either a choice or
    // nothing.
    return this.getFormValue<ReissueChoice | ''>('ReasonReissue') || undefined;
  }

  get branch(): ReissueChoice | undefined {
    return this.getFormValue<ReissueChoice | ''>('BankBranch') || undefined;
  }

  /** An earlier choice of a branch is dropped; the reason stays. */
  initializeBranches(branches: readonly BranchRecord[]): void {
    // A new control starts without a choice, while the same `_reasons` object is handed over again
    // with its own.
    this._branches = branchControl(branches);
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this._reasons, this._branches];
  }
}

function branchControl(branches: readonly BranchRecord[]): Choice {
  const items = branches.map(({ ID, NAME, SCHEDULE }) => itemOf(ID, NAME, SCHEDULE));
  return choiceControl('BankBranch', 'Выберите отделение банка', items);
}

function itemOf(id: unknown, name = '', description = ''): RadioButtonItemModel<ReissueChoice> {
  // Identifiers may come as numbers; a 7 is kept as "7".
  return new RadioButtonItemModel(name, { id: String(id), value: name }, description);
}

function choiceControl(
  name: string,
  label: string,
  items: RadioButtonItemModel<ReissueChoice>[],
): Choice {
  return new RadioButtonControlModel<ReissueChoice | ''>(name, '', items, {
    label,
    required: true,
    hideRequiredStar: true,
    type: RadioButtonType.ColumnNew,
  });
}
