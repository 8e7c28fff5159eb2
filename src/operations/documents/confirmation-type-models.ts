import { hashPassword } from '@bank/core/utils/hash-password';

export interface ConfirmationToken {
  id: string;
}

/** How the bank wants a document confirmed. */
export interface ConfirmationDescription {
  text?: string;
  type?: string;
  /** The types that the client may choose instead. */
  availTypes?: string[];
  attempts?: number;
  leftAttempts?: string;
  displayedFields?: Record<string, unknown>;
  /** Set when the document cannot be confirmed. */
  errType?: string;
  /** Seconds. */
  timeout?: number;
  userPasswdHashAlg?: string;
  /** Base64. */
  userPasswdSalt?: string;
  availAnswers?: unknown[];
  notifyMessageId?: string;
  chooseTokenText?: string;
  tokens?: ConfirmationToken[];
}

/** `result` is a code or a digest: it never goes into diagnostics, nor does an address that carries it. */
export interface ConfirmationAnswer {
  docId: string;
  type: string;
  token_id?: string;
  result: string;
}

/** Builds the answer of one type of confirmation from what the client has entered. */
export abstract class ConfirmationTypeModel {
  abstract readonly Type: string;
  InputField = '';

  constructor(
    readonly DocId: string,
    protected readonly description: ConfirmationDescription,
  ) {}

  toConfirmationRequest(): ConfirmationAnswer {
    return { docId: this.DocId, type: this.Type, result: this.InputField };
  }
}

export class PasswordConfirmationTypeModel extends ConfirmationTypeModel {
  readonly Type = 'USER_PASSWORD';

  override toConfirmationRequest(): ConfirmationAnswer {
    const { userPasswdHashAlg, userPasswdSalt } = this.description;
    const result = hashPassword(this.InputField, userPasswdHashAlg || undefined, userPasswdSalt);
    return { ...super.toConfirmationRequest(), result };
  }
}

export class QuestionConfirmationTypeModel extends ConfirmationTypeModel {
  readonly Type = 'USER_QUESTION';
  readonly AvailAnswers = this.description.availAnswers ?? [];
}

export class KskConfirmationTypeModel extends ConfirmationTypeModel {
  readonly Type = 'KSK';
}

export class NotifyConfirmationTypeModel extends ConfirmationTypeModel {
  readonly Type = 'NOTIFY';
  readonly NotifyMessageId = this.description.notifyMessageId;
}

export class TokenConfirmationTypeModel extends ConfirmationTypeModel {
  readonly Type = 'OTP_TOKEN';
  readonly ChooseTokenText = this.description.chooseTokenText;
  readonly Tokens = this.description.tokens ?? [];
  SelectedToken: ConfirmationToken | undefined;

  override toConfirmationRequest(): ConfirmationAnswer {
    const { docId, type, result } = super.toConfirmationRequest();
    return { docId, type, token_id: this.SelectedToken?.id, result };
  }
}

/** None for a type that the application doesn't know. */
export function createTypeModel(
  docId: string,
  description: ConfirmationDescription,
): ConfirmationTypeModel | undefined {
  return [
    PasswordConfirmationTypeModel,
    QuestionConfirmationTypeModel,
    KskConfirmationTypeModel,
    NotifyConfirmationTypeModel,
    TokenConfirmationTypeModel,
  ]
    .map((Model) => new Model(docId, description))
    .find(({ Type }) => Type === description.type);
}
