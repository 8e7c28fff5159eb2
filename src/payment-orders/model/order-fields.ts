import { ValidatorFn } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import {
  fieldControl,
  FieldSurroundings,
  renewControl,
  toldText,
  toldValue,
} from './field-control';
import { FieldValue, isOn, PaymentOrderFieldAttribute } from './payment-order-fields-model';

/** `direction` decides which fields there are, `important` is told to the bank, `required` is only filled in. */
const roles = ['direction', 'important', 'required'] as const;

/** All that is known of one field. */
interface OrderField {
  readonly control: ControlModel;
  /** It stands in the form whoever is paid. */
  readonly isCommon: boolean;
  /** As the bank has described it last. Its `error` is about the value that the bank was told. */
  attribute: PaymentOrderFieldAttribute;
  /** What the bank has put into it last: any other value is worth more. */
  usual: unknown;
  /** Its value as the bank was told it last, or has filled it in itself. */
  known?: string;
}

/** Whom the money goes to: worth nothing with another account. */
export const recipientFields = ['Me2Me', 'Addressee', 'InnRecipient', 'Kpp', 'Kbk', 'Uin'];

const isBlank = (value: unknown): boolean => value === '' || value === null || value === undefined;

/** The bank knows another value, or none. */
const isNews = ({ control, known = '' }: OrderField): boolean => toldText(control) !== known;

/** They decide with the others, but no other choice of theirs changes the direction. */
const isNeutral = ({ control }: OrderField): boolean =>
  ['SrcProduct', 'Amount'].includes(control.Name);

/**
 * The fields of a payment by bank details, one record each. From them follows whether the bank has to
 * be asked again, and with its answer, which of them stand in the form and with which values.
 */
export class OrderFields {
  /** The set that stands in the form, in the bank's order. */
  @tracked private accessor _set: readonly OrderField[] = [];
  /** With those of earlier sets: a field that the bank wants again comes back with its value. */
  private readonly _all = new Map<string, OrderField>();
  /** Since the latest question: its answer, if that is still to come, is about somebody else. */
  private _isRecipientForgotten = false;

  /** `ownCheck` is what the form itself has against the value of a field. */
  constructor(private readonly _ownCheck: (id: string) => ValidatorFn | undefined) {}

  get controls(): ControlModel[] {
    return this._set.map(({ control }) => control);
  }

  /** What the client may read of whom the money goes to. */
  get recipientDetails(): ControlModel[] {
    const details = this._set.filter(({ attribute }) => isOn(attribute.recipient_details));
    return details.map(({ control }) => control);
  }

  /** The bank has still to be told of this account: it may call for another direction. */
  get isAccountNew(): boolean {
    const decisive = this._decisive;
    const isUntold = this._isRecipientForgotten || decisive.some(isNews);
    return isUntold && decisive.every(({ control }) => !control.Control.invalid);
  }

  /** The bank was told of another account, and so the money goes to somebody else. */
  get isRecipientNew(): boolean {
    return this.isAccountNew && this._decisive.some(({ known }) => known);
  }

  /** The bank looks at once at another INN, and at a KBK or a UIN that has been entered. */
  get hasTellingNews(): boolean {
    return this._news.some(
      ({ control }) =>
        control.Name === 'InnRecipient' ||
        (['Kbk', 'Uin'].includes(control.Name) && toldText(control)),
    );
  }

  /** Whether a complete form holds what the bank has to be told. It hears of the rest once. */
  hasNews(isJustComplete: boolean): boolean {
    // A refused field that is not drawn leaves the form complete: then, too, whatever is new counts.
    const countsAny = isJustComplete || !!this._refused.length;
    return this.hasTellingNews || (countsAny && !!this._news.length);
  }

  /** A field that other fields have made optional may stay empty, such as an entrepreneur's KPP. */
  isFilled(role: (typeof roles)[number]): boolean {
    const fields = this._withRole(role);
    const isOptional = ({ control }: OrderField): boolean =>
      role === 'required' && control.IsRequired === false;
    return (
      !!fields.length && fields.every((one) => !isBlank(toldValue(one.control)) || isOptional(one))
    );
  }

  /** Whatever the bank decides by, wants to know or requires is filled in. */
  areFilled(): boolean {
    return roles.every((role) => this.isFilled(role));
  }

  /** The next question: the fields that decide the direction, then the important ones. */
  ask(): FieldValue[] {
    const told = this._told;
    this._isRecipientForgotten = false;
    for (const field of this._all.values()) {
      field.known = told.includes(field) ? toldText(field.control) : undefined;
      field.attribute = { ...field.attribute, error: null };
    }
    // The bank knows an emptied field as an empty text.
    return told.map(({ control }) => ({ id: control.Name, value: toldValue(control) ?? '' }));
  }

  /** Puts the set of an answer into the form, and delivers the controls that are new. */
  take(
    answered: readonly PaymentOrderFieldAttribute[],
    surroundings: FieldSurroundings,
  ): ControlModel[] {
    const isCommon = !this._all.size;
    const built: ControlModel[] = [];
    // All are looked at before the first value changes.
    const attributes = answered.map((one) =>
      this._takesValue(one.id) ? one : { ...one, defaultvalue: null },
    );
    this._set = attributes.map((attribute) => {
      const { id, defaultvalue, error } = attribute;
      let field = this._all.get(id);
      if (field) renewControl(field.control, attribute, this._checkOf(id));
      else {
        const control = fieldControl(attribute, this._checkOf(id), surroundings);
        built.push(control);
        field = { control, isCommon, attribute, usual: control.CurrentValue };
        this._all.set(id, field);
      }
      const { control } = field;
      field.attribute = attribute;
      if (defaultvalue) {
        field.usual = control.CurrentValue;
        field.known = toldText(control);
      }
      if (error && field.known !== undefined) control.Control.markAsTouched();
      return field;
    });
    this.checkRefused();
    return built;
  }

  /** Nothing of the former recipient stays, and of the others what every payment has. */
  forgetRecipient(): void {
    this._isRecipientForgotten = true;
    for (const id of recipientFields) this._all.delete(id);
    this._set = [...this._all.values()].filter(({ isCommon }) => isCommon);
  }

  /** After a change in any field: the bank may take a value that it has refused beside another one. */
  checkRefused(): void {
    for (const { control } of this._refused) control.setValidators(control.validators);
  }

  private get _refused(): OrderField[] {
    return this._set.filter(({ attribute }) => attribute.error);
  }

  /** The fields whose change may change the direction. */
  private get _decisive(): OrderField[] {
    return this._withRole('direction').filter((field) => !isNeutral(field));
  }

  private get _told(): OrderField[] {
    return [...this._withRole('direction'), ...this._withRole('important')];
  }

  /** The important fields that the bank knows otherwise. */
  private get _news(): OrderField[] {
    return this._withRole('important').filter(isNews);
  }

  private _withRole(role: (typeof roles)[number]): OrderField[] {
    return this._set.filter(({ attribute }) => roles.find((one) => isOn(attribute[one])) === role);
  }

  private _checkOf(id: string): ValidatorFn {
    const ownCheck = this._ownCheck(id);
    return (control) => {
      const message = this._objectionTo(id, control.value);
      return message ? { refused: { message } } : (ownCheck?.(control) ?? null);
    };
  }

  /** What the bank has against a value. It may take it once something else that it knows has changed. */
  private _objectionTo(id: string, value: unknown): string | null | undefined {
    const field = this._all.get(id);
    if (!field?.attribute.error || field.known !== toldText(field.control, value)) return null;
    const others = this._told.filter((one) => one !== field && one.known !== undefined);
    return others.some((one) => isNews(one) && !isNeutral(one)) ? null : field.attribute.error;
  }

  /** Whether a value in the bank's answer goes into its field. */
  private _takesValue(id: string): boolean {
    // Name and KPP belong to the recipient who was asked about, and to no other.
    const payee = ['InnRecipient', 'Addressee'].map((one) => this._all.get(one));
    const isAnother = payee.some((one) => one?.known !== undefined && isNews(one));
    if (isAnother && ['Addressee', 'Kpp'].includes(id)) return false;
    const field = this._all.get(id);
    if (!field) return true;
    // An answer may repeat what the bank was told: what was entered since is newer.
    if (this._set.includes(field)) return field.known === undefined || !isNews(field);
    // The bank has not seen what stands in a field of an earlier set.
    return isBlank(field.control.CurrentValue) || field.control.CurrentValue === field.usual;
  }
}
