/*
 * Prepares an account for display: its cards and their count, its picture, and the titles of its
 * type and status. Apart from `ShowCards`, these are worked out once in the constructor. Cards
 * must therefore be linked and dictionaries attached to the `AccountModel` first; a model
 * completed later needs a new view model.
 */
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { countText } from '@bank/core/dates/plural-form';
import { ProductGroup } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { ProductNouns } from '@bank/products/model/product-group-summary';
import { defaultPicture, tariffAddress } from '@bank/products/model/product-resources';
import { ProductViewModel } from '@bank/products/model/product-view-model';
import { AccountModel, CodeTitles } from './account-model';
import { AccountRequisitesModel } from './account-requisites-model';

export class AccountViewModel extends ProductViewModel<AccountModel> {
  @tracked accessor ShowCards = true;
  readonly FullTitleForSelects?: string;
  readonly LinkedCards?: CardViewModel[];
  readonly CountLinkedCards: number;
  /** "3 карты" */
  readonly CountLinkedCardsString: string;
  /** Some card of the account is not among `LinkedCards`. */
  readonly HasBlockCard?: boolean;
  readonly UrlTariff = tariffAddress();
  readonly PrimaryAccountNumber: string;
  readonly HasHostData?: boolean;
  /**
   * The raw type, which serves as the key into `typeDictionary`; `TypeTitle` is the text to show.
   */
  readonly Type?: string;
  readonly AccountRequisites: AccountRequisitesModel;
  readonly typeDictionary?: CodeTitles;
  readonly TypeTitle?: string;
  readonly statusDictionary?: CodeTitles;
  readonly statusTitle?: string;

  constructor(model: AccountModel) {
    super(model);
    this.FullTitleForSelects = this.Info = model.FullTitleForSelects;
    this.LinkedCards = CardViewModel.prepareData(model.LinkedCards);
    // An account whose cards were never linked counts as having 0.
    this.CountLinkedCards = this.LinkedCards?.length ?? 0;
    this.CountLinkedCardsString = countText(this.CountLinkedCards, ProductNouns[ProductGroup.card]);
    this.HasBlockCard = model.HasBlockCard;
    this.AvailableBalance = model.AvailableBalance;
    this.PrimaryAccountNumber = this.Id;
    this.HasHostData = model.HasHostData;
    this.Type = model.Type;
    this.AccountRequisites = model.Requisites;
    // The picture's name needs a real currency, so "default" becomes "rub" and gives
    // `account-rub.svg`.
    const currency = this.CurrencyName === 'default' ? 'rub' : this.CurrencyName;
    this.ImageSrc = defaultPicture(`account-${currency}.svg`);
    this.typeDictionary = model.typeDictionary;
    // Undefined without a dictionary or an entry for the type, and the details list then leaves
    // the row out.
    this.TypeTitle = model.typeDictionary?.[model.Type ?? ''];
    this.statusDictionary = model.statusDictionary;
    this.statusTitle = model.statusDictionary?.[model.Status ?? ''];
  }

  /**
   * The overloads spare callers with a certain array the check for undefined.
   */
  static override prepareData(models: readonly AccountModel[]): AccountViewModel[];
  static override prepareData(
    models?: readonly AccountModel[] | null,
  ): AccountViewModel[] | undefined;
  static override prepareData(models?: readonly AccountModel[] | null) {
    return models?.map((model) => new AccountViewModel(model));
  }

  /** The tap does not reach the tile underneath. */
  toggleShowCards(event?: Event): void {
    // The event is optional, so code can toggle the cards without a tap.
    event?.preventDefault();
    event?.stopPropagation();
    this.ShowCards = !this.ShowCards;
  }
}
