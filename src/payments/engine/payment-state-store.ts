import { Service, signal } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { readPlainKey, writePlainKey } from '@bank/core/storage/plain-keys';
import { parseJsonSafe } from '@bank/core/utils/object-utils';
import { Region } from '@bank/forms/pickers/select/region/region';

export enum PaymentStateKey {
  /** The vendor that is being paid; the name of a template that the client leaves unnamed. */
  paymentTitle = 'paymentTitle',
  paymentGroupName = 'paymentGroupName',
  /** The form of the payment just sent, for a template to be made of it. */
  paymentModel = 'paymentModel',
  paymentModelForReceipt = 'paymentModelForReceipt',
  /** The client's standing debit authorisations. */
  nonAccepts = 'nonAccepts',
  /** The operation that the history has opened last, for its repeat. */
  statementItem = 'statementItem',
  /** The home that a check of its account has found, or the several to choose from. */
  checkElsInfo = 'checkElsInfo',
  checkElsMultiRecipients = 'checkElsMultiRecipients',
  /** The same for an account that is being paid. */
  checkElsRecipient = 'checkElsRecipient',
  /** What the page of readings is opened for: meters, the account that they belong to, its holder. */
  houseProfileInfo = 'houseProfileInfo',
  currentEls = 'currentEls',
  currentFio = 'currentFio',
}

const REGION_KEY = 'region';

/** What payment, template, history and search screens hand to each other across a navigation. */
@Service()
export class PaymentStateStore {
  private readonly _values = new Map<string, unknown>();
  private readonly _region = signal(storedRegion());

  constructor() {
    onSessionEnd(() => this._values.clear());
  }

  /** Whose vendors are shown. It belongs to the phone: it outlasts sessions and restarts. */
  get region(): Region | undefined {
    return this._region() ?? SettingsLoader.Instance.defaultRegion;
  }

  set region(region: Region | undefined) {
    this._region.set(region);
    writePlainKey(REGION_KEY, region ? JSON.stringify(region) : null);
  }

  put(key: PaymentStateKey | string, value: unknown): void {
    this._values.set(key, value);
  }

  peek<Value>(key: PaymentStateKey | string): Value | undefined {
    return this._values.get(key) as Value | undefined;
  }

  /** Gives the value once. */
  take<Value>(key: PaymentStateKey | string): Value | undefined {
    const value = this.peek<Value>(key);
    this._values.delete(key);
    return value;
  }
}

function storedRegion(): Region | undefined {
  const region = parseJsonSafe(readPlainKey(REGION_KEY)) as Region | null | undefined;
  return region?.id ? region : undefined;
}
