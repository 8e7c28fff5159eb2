// The statistics server groups events by these very texts: spellings that look alike stay apart.
/* eslint-disable @typescript-eslint/no-duplicate-enum-values -- the category tells equal actions apart */

/** Where in the application something was tapped. */
export enum AnalyticsEventCategory {
  sharedSectionActions = 'Меню',
  mainPageActions = 'ГС',
  creditAndDepositPageActions = 'Мои кредиты и вклады',
  accountPageActions = 'Счет',
  paymentsPageActions = 'Платежи',
  partnersPageActions = 'Партнерка',
  partnersAllPageAction = 'Партнеры',
  partnersCategoryAllPageAction = 'Категория',
  partnersProgramPageAction = 'Программа',
  securityPageActions = 'Безопасность',
  myHousePageActions = 'Мой дом',
  cardCreateActions = 'Выпуск карты',
  cashbackPageActions = 'Кешбэк',
  templatePageActions = 'Шаблоны',
}

/** Category `sharedSectionActions`. */
export enum TabsButtonAction {
  paymentsButtonClick = 'Платежи',
  helpChatButtonClick = 'Помощь',
  additionalButtonClick = 'Еще',
}

/** Category `mainPageActions`; the event's name is the story's title. */
export enum StoriesAction {
  storyButtonClick = 'Сторис',
}

/** Category `mainPageActions`. */
export enum MainPageButtonAction {
  hideBalanceButtonClick = 'Переключатель видимости баланса',
  cashbackButtonClick = 'Кешбек',
  partnerButtonClick = 'Партнеры',
}

/** Category `mainPageActions`. */
export enum MainPageProductAction {
  createNewCardButtonAction = 'Выпуск новой карты',
  accountButtonAction = 'Счет',
  cardButtonAction = 'Карта',
  thumbnailCardButtonAction = 'Миниатюра карты',
}

/** Category `creditAndDepositPageActions`. */
export enum CreditAndDepositPageAction {
  openNewCreditButtonClick = 'Оформить кредит',
  openNewDepositButtonClick = 'Открыть вклад',
}

/** Category `securityPageActions`. */
export enum SecurityPageAction {
  addCodewordButtonClick = 'Добавить кодовое слово',
}

/** Category `mainPageActions` or `paymentsPageActions`; the name is the banner's title, a blank and its identifier. */
export enum BannerAction {
  bannerButtonClick = 'Баннер',
  closeButtonClick = 'Закрыт баннер',
}

/** Category `accountPageActions`. */
export enum AccountPageAction {
  topUpButtonClick = 'Пополнить',
  payButtonClick = 'Оплатить',
  requisitesButtonClick = 'Реквизиты',
  operationHistoryButtonClick = 'Истории операций',
  cashbackButtonClick = 'Кешбэк',
  accountsStatementButtonClick = 'Справки об операциях',
}

/** Category `paymentsPageActions`. */
export enum PaymentsPageAction {
  searchButtonClick = 'Поиск',
  fastFpsButtonClick = 'Fast СБП',
  fastQrPaymentButtonClick = 'Fast QR',
  transferToBankClientAndOtherBank = 'Перевод по карте и (или) по номеру телефона',
  myTemplatesButtonClick = 'Шаблоны',
  transferBetweenTheirButtonClick = 'Между своими',
  transferByCardNumberButtonClick = 'По номеру карты',
  transferByRequisites = 'По реквизитам',
}

/** With the category of the partner page that sends it. */
export enum PartnerPageAction {
  bannerShowcaseButtonClick = 'Баннер',
  searchMainButtonClick = 'Поиск',
  bonusesMainButtonClick = 'Бонусы',
  categoryMainButtonClick = 'Категория',
  promotionMainButtonClick = 'Акция',
  popularMainButtonClick = 'Популярное',
  allPartnersMainButtonClick = 'Партнеры',
  partnersSearchButtonClick = 'Поиск',
  partnersFilterCashBachButtonClick = 'Кешбэк',
  partnersFilterDiscountButtonClick = 'Скидки',
  partnersFilterPromoButtonClick = 'Промокод',
  categoryPartnerFilterCashbackButtonClick = 'Кешбэк',
  categoryPartnerFilterDiscountButtonClick = 'Скидка',
  categoryPartnerFilterPromoButtonClick = 'Промокод',
  offerPartnerForwardButtonClick = 'Переход',
}

/** Category `myHousePageActions`. */
export enum MyHousePageAction {
  checkElsButtonClick = 'Проверка ЕЛС',
  notFoundHouseButtonClick = 'По данному ЕЛС не найден дом',
  checkServiceLsButtonClick = 'Проверка ЛС услуги',
  saveHouseButtonClick = 'Сохранение дома',
  deleteHouseButtonClick = 'Удаление дома',
  editHouseNameButtonClick = 'Изменение названия дома',
  sendMeterReadingsButtonClick = 'Передача показаний',
  bannerButtonClick = 'Баннер ЖКХ',
}

/** Category `cashbackPageActions`. */
export enum CashbackPageAction {
  transferBonusButtonClick = 'Перевести',
  cashbackHistoryButtonClick = 'История бонусов',
  detailCardOptionButtonClick = 'Категория - информация',
  additionalInfoGetMoreButtonClick = 'Информация - больше бонусов',
  additionalInfoMoreAboutButtonClick = 'Информация - условия',
  moreAboutItemButtonClick = 'Информация',
  detailCardOptionChangeCategoryButtonClick = 'Категория - изменение',
  detailCardOptionSetCategoryButtonClick = 'Категория - установка',
}

/** Category `cardCreateActions`; the event's value is the checkbox's new one. */
export enum CardCreateAction {
  agreementCheckboxClick = 'Оповещение',
}

/** Category `templatePageActions`. */
export enum TemplatePageAction {
  deleteTemplate = 'Удаление шаблона',
}
