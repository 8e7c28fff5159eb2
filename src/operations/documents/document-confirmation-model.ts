import { tracked } from '@bank/core/reactive/tracked';
import {
  ConfirmationAnswer,
  ConfirmationDescription,
  ConfirmationTypeModel,
  createTypeModel,
} from './confirmation-type-models';

/** What the bank says to an answer. */
export interface ConfirmationResult {
  /** "true" when the document is confirmed. */
  success?: string;
  message?: string;
  leftAttempts?: string | number;
  /** Set when the client is blocked. */
  blockingInfo?: object;
}

/** Seconds that a confirmation may take when the bank doesn't say. */
const DEFAULT_TIMEOUT = 300;

/** How one document is to be confirmed, and how far that has come. */
export class DocumentConfirmationModel {
  Text?: string;
  Type?: string;
  AvailTypes?: string[];
  Attempts?: number;
  DisplayedFields?: Record<string, unknown>;
  ErrType?: string;
  Timeout?: number;
  ExpiredIn?: Date;
  ConfirmationTypeModel?: ConfirmationTypeModel;
  @tracked accessor LeftAttempts = 0;
  @tracked accessor BlockingInfo: object | undefined;
  /** An answer may be sent, as of the last `updateParamsValidity`. */
  @tracked accessor ConfirmationParamsValid = false;
  @tracked accessor ConfirmationSucceeded = false;
  @tracked accessor ErrorText: string | undefined;

  constructor(readonly DocId: string) {}

  fromDto(description: ConfirmationDescription): this {
    this.Text = description.text;
    this.Type = description.type;
    this.AvailTypes = description.availTypes;
    this.Attempts = description.attempts;
    this.DisplayedFields = description.displayedFields;
    this.ErrType = description.errType;
    this.Timeout = description.timeout;
    this.ExpiredIn = new Date(Date.now() + (description.timeout || DEFAULT_TIMEOUT) * 1000);
    this.LeftAttempts = attemptsOf(description);
    this.ConfirmationTypeModel = createTypeModel(this.DocId, description);
    this.updateParamsValidity();
    return this;
  }

  updateFromResult(result: ConfirmationResult): void {
    this.BlockingInfo = result.blockingInfo;
    this.LeftAttempts = attemptsOf(result);
    this.ConfirmationSucceeded = result.success === 'true';
    if (!this.ConfirmationSucceeded) this.ErrorText = result.message;
  }

  toDto(): ConfirmationAnswer | undefined {
    return this.ConfirmationTypeModel?.toConfirmationRequest();
  }

  updateParamsValidity(): void {
    this.ConfirmationParamsValid =
      !!this.ConfirmationTypeModel &&
      this.ConfirmationTypeModel.Type === this.Type &&
      Number(this.ExpiredIn) > Date.now() &&
      !this.ErrType &&
      this.LeftAttempts > 0 &&
      !this.BlockingInfo;
  }
}

function attemptsOf({ leftAttempts }: ConfirmationResult): number {
  return Number.parseInt(String(leftAttempts), 10) || 0;
}
