import { tracked } from '@bank/core/reactive/tracked';
import { FieldValue, isOn, PaymentOrderFieldAttribute } from './payment-order-fields-model';

/** `direction` decides which fields there are, `important` is told to the bank, `required` is only filled in. */
export type FieldRole = 'direction' | 'important' | 'required';

const roles: readonly FieldRole[] = ['direction', 'important', 'required'];
/** Whose change makes the bank look again at once; with the others it waits until the form is complete. */
const telling = ['InnRecipient', 'Kbk', 'Uin'];
/** They decide with the others, but no other choice of theirs changes the direction. */
const neutral = ['SrcProduct', 'Amount'];

const isBlank = (value: unknown): boolean => value === '' || value === null || value === undefined;
const textOf = (value: unknown): string => (value ? String(value) : '');

/**
 * What the bank knows of a payment by bank details: what it was asked with, and what it has answered.
 * Held against the form as it stands, it says whether the bank has to be asked again.
 */
export class BankKnowledge {
  /** The set of fields that the bank wants. */
  @tracked accessor fields: PaymentOrderFieldAttribute[] = [];

  /** The latest question. */
  private _asked = new Map<string, unknown>();
  private _known = new Map<string, unknown>();
  /** What the bank has against a value, together with the others that it knew. */
  private readonly _refused = new Map<string, { value: unknown; message: string }>();

  /** `valueOf` reads a field of the form as the bank is told. */
  constructor(private readonly _valueOf: (id: string) => unknown) {}

  /** The bank has named a direction for what it was told. */
  get hasDirection(): boolean {
    return this.idsOf('direction').some((id) => !isBlank(this._known.get(id)));
  }

  /** Another account may call for another direction. */
  get isDirectionNew(): boolean {
    return this.decisive.some((id) => this._isNews(id));
  }

  /** The fields whose change may change the direction. */
  get decisive(): string[] {
    return this.idsOf('direction').filter((id) => !neutral.includes(id));
  }

  /** Something that the bank looks at at once has been entered or changed. */
  get hasTellingNews(): boolean {
    return this._news.some((id) => telling.includes(id) && textOf(this._valueOf(id)));
  }

  /** The fields whose value has been refused. */
  get refused(): string[] {
    return [...this._refused.keys()];
  }

  /** The money goes to somebody else than the latest question was about. */
  get isAnotherPayee(): boolean {
    return ['InnRecipient', 'Addressee'].some(
      (id) => this._asked.has(id) && this._isNews(id, this._asked),
    );
  }

  idsOf(role: FieldRole): string[] {
    return this.fields
      .filter((field) => roles.find((one) => isOn(field[one])) === role)
      .map(({ id }) => id);
  }

  /** Whether a complete form holds what the bank has to be told. It hears of the rest once. */
  hasNews(isJustComplete: boolean): boolean {
    const news = this._news;
    if (this.hasTellingNews || news.includes('InnRecipient')) return true;
    // A refused field that is not drawn leaves the form complete: then, too, whatever is new counts.
    return (isJustComplete || this._refused.size > 0) && news.length > 0;
  }

  /** The next question: the fields that decide the direction, then the important ones. */
  ask(): FieldValue[] {
    this._refused.clear();
    this._asked = new Map(this._told.map((id) => [id, this._valueOf(id)]));
    // The bank knows an emptied field as an empty text.
    return [...this._asked].map(([id, value]) => ({ id, value: value ?? '' }));
  }

  /** The answer stands in the form: what the bank has filled in itself it knows. */
  learn(): void {
    this._known = new Map(
      this.fields.map(({ id, defaultvalue }) => [
        id,
        defaultvalue ? this._valueOf(id) : this._asked.get(id),
      ]),
    );
  }

  /** By default the value that was asked about. */
  refuse(id: string, message: string, value = this._asked.get(id)): void {
    this._refused.set(id, { value, message });
  }

  /** What the bank has against this value. It may take it once something else that it knew has changed. */
  objectionTo(id: string, value: unknown): string | undefined {
    const refused = this._refused.get(id);
    if (refused?.value !== value) return undefined;
    const others = this._told.filter((one) => one !== id && !neutral.includes(one));
    const hasNewsBeside = others.some(
      (one) => this._known.get(one) !== undefined && this._isNews(one),
    );
    return hasNewsBeside ? undefined : refused?.message;
  }

  private get _told(): string[] {
    return [...this.idsOf('direction'), ...this.idsOf('important')];
  }

  /** The important fields that the bank knows otherwise. */
  private get _news(): string[] {
    return this.idsOf('important').filter((id) => this._isNews(id));
  }

  private _isNews(id: string, known = this._known): boolean {
    return textOf(this._valueOf(id)) !== textOf(known.get(id));
  }
}
