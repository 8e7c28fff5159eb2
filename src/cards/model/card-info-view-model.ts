/*
 * Flattens a card's model, its details and an optional credit into fields ready for display, on
 * top of what the base view model sets. The details are read once, in the constructor, so the
 * model needs its CardInfo before this is built; otherwise the fields taken from it stay
 * undefined.
 */
import { formatDateDots, humanDate } from '@bank/core/dates/date-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { CreditModel } from '@bank/loans/model/credit-model';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { CardLinkedAccountModel } from './card-info-model';
import { CardModel } from './card-model';
import { CardRequisitesModel } from './card-requisites-model';
import { CardViewModel } from './card-view-model';

/** A card with its details, as its own pages show it. */
export class CardInfoViewModel extends CardViewModel {
  /** "31 марта 2029", or empty. */
  readonly EndDate: string;
  /** DD.MM.YYYY, or empty. */
  readonly ExpDateString: string;
  readonly CreateDate: Date | null;
  readonly CardProgramName?: string;
  readonly IsVirtual: boolean;
  readonly VirtualCardCvv?: string;
  readonly ReissueOption?: string | number;
  @tracked accessor LedgerBalance: number | null | undefined;
  readonly CustomerName?: string;
  /** The first one only. */
  readonly LinkedAccounts?: CardLinkedAccountModel;
  readonly NameOnCard?: string;
  readonly PAN?: string;
  readonly Credit?: CreditViewModel;
  readonly isCredit?: boolean;

  // Details of the platform that the bank's list of cards doesn't carry.
  readonly Change3DSAuthProfileAllowed?: boolean;
  readonly ECStatus?: string;
  readonly HasANPassword?: boolean;
  readonly HasIPin?: boolean;
  readonly LimitsCurrency?: string;
  readonly StaticAuthEnabled?: boolean;
  readonly LastAccess?: string;

  /**
   * Field initialisers run after super() and before the rest of the constructor, so Blocked and
   * Closed must already be set by the base class. Each switch takes its starting position from
   * them and doesn't follow later changes by itself.
   */
  readonly toggleBlock = new ToggleControlModel('switch', this.Blocked, {
    label: 'Временная блокировка карты',
  });
  readonly toggleClose = new ToggleControlModel('switch', this.Closed, { label: 'Закрытие карты' });
  readonly toggleSmsInform = new CheckboxControlModel('', false, {
    label: 'Подключить',
    showMessage: false,
  });

  constructor(model: CardModel, credit?: CreditModel) {
    super(model);
    const info = model.CardInfo;
    this.EndDate = humanDate(model.ExpDate).toLowerCase();
    this.ExpDateString = formatDateDots(model.ExpDate);
    this.CreateDate = model.CreateDate;
    this.CardProgramName = model.Name;
    // Replaces the base class's number with the last four characters: "1234******5678" is shown as
    // "*5678". Without a masked number the inherited one stays.
    if (model.MaskedPAN) this.FormattedNumber = `*${model.MaskedPAN.slice(-4)}`;
    this.IsVirtual = model.HostDataType === 'virtual';
    this.VirtualCardCvv = model.VirtualCardCvv;
    this.ReissueOption = model.ReissueOption;
    this.LedgerBalance = info?.LedgerBalance;
    this.CustomerName = info?.CustomerName;
    this.LinkedAccounts = info?.LinkedAccounts?.[0];
    // Keeps an account number that the base class has found and fills only an empty one, so
    // LinkedAccounts has to be assigned first.
    this.PrimaryAccountNumber ||= this.LinkedAccounts?.Id;
    this.NameOnCard = info?.NameOnCard;
    this.PAN = info?.PAN;
    // Without a credit both fields stay undefined, so isCredit is to be tested for truth and not
    // compared with false.
    if (credit) {
      this.Credit = new CreditViewModel(credit);
      this.isCredit = true;
    }
  }

  override getRequisites(card: CardViewModel): CardRequisitesModel {
    // Built from the card passed in, not from this one.
    return new CardRequisitesModel(card);
  }
}
