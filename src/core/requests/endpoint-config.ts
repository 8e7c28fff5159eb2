export interface EndpointOptions {
  contentEndpoint?: string;
  apiEndpoint?: string;
  selfEmployedEndpoint?: string;
  sdpSmsTrafficEndpoint?: string;
  /** The address suggestions and the statistics; on the bank's own host unless named. */
  suggestionsEndpoint?: string;
  metricEndpoint?: string;
}

/** Every address the application calls; all follow the bases that the settings file names. */
export class EndpointConfig {
  static readonly Instance = new EndpointConfig();
  static CookieEnabled = false;

  private _content = '';
  private _api = '';
  private _selfEmployed = '';
  private _sdpSmsTraffic = '';
  private _suggestions?: string;
  private _metric?: string;

  static setOptions(options?: EndpointOptions | null): void {
    EndpointConfig.Instance.setOptions(options);
  }

  setOptions(options?: EndpointOptions | null): void {
    if (!options) return;
    this._content = options.contentEndpoint || this._content;
    this._api = options.apiEndpoint || this._api;
    this._selfEmployed = options.selfEmployedEndpoint ?? this._selfEmployed;
    this._sdpSmsTraffic = options.sdpSmsTrafficEndpoint ?? this._sdpSmsTraffic;
    this._suggestions = options.suggestionsEndpoint || this._suggestions;
    this._metric = options.metricEndpoint || this._metric;
  }

  /** The application's own pictures. */
  static get ContentPath(): string {
    return EndpointConfig.Instance._content;
  }
  /** The root of the bank's server; its resources lie below it under "resources/". */
  static get BasePathWithoutJson(): string {
    return EndpointConfig.Instance._api;
  }
  /** The one address of all module calls and all of the bank's own services. */
  static get BasePath(): string {
    return `${EndpointConfig.BasePathWithoutJson}http-json`;
  }
  /** The server joins the two words without a slash. */
  static get RestPath(): string {
    return `${EndpointConfig.BasePath}rest/`;
  }
  static get PublicPath(): string {
    return `${EndpointConfig.RestPath}public/`;
  }
  static get ClientRestPath(): string {
    return `${EndpointConfig.RestPath}${EndpointConfig.CookieEnabled ? 'stateful/' : ''}personal/`;
  }
  static get SelfEmployedEndpoint(): string {
    return EndpointConfig.Instance._selfEmployed;
  }
  static get SdpSmsTraffic(): string {
    return EndpointConfig.Instance._sdpSmsTraffic;
  }
  static get Suggestions(): string {
    return EndpointConfig.Instance._suggestions ?? onBankHost('/suggestions/api/4_1/rs/suggest/');
  }
  static get Metric(): string {
    return EndpointConfig.Instance._metric ?? onBankHost('/metric/');
  }

  static get DigestPing(): string {
    return `${EndpointConfig.ClientRestPath}ping`;
  }
  static get Login(): string {
    return `${EndpointConfig.ClientRestPath}login`;
  }
  static get Logout(): string {
    return `${EndpointConfig.ClientRestPath}logout`;
  }
  static get GetUser(): string {
    return `${EndpointConfig.ClientRestPath}client_info`;
  }
  static get GetHistoryList(): string {
    return `${EndpointConfig.ClientRestPath}last_documents`;
  }
  static get GetHistoryDocsByType(): string {
    return `${EndpointConfig.ClientRestPath}document/fordates`;
  }
  static get TemplateGetAll(): string {
    return `${EndpointConfig.ClientRestPath}template/list`;
  }
  static get TemplateGetById(): string {
    return `${EndpointConfig.ClientRestPath}template/get_by_id`;
  }
  static get TemplateDelete(): string {
    return `${EndpointConfig.ClientRestPath}template/delete`;
  }
  static get TemplateCreate(): string {
    return `${EndpointConfig.ClientRestPath}template/create_by_id`;
  }
  static get TemplateChangeDescription(): string {
    return `${EndpointConfig.ClientRestPath}template/modify`;
  }
  static get TemplateCreateRegular(): string {
    return `${EndpointConfig.ClientRestPath}template/plan/request/v2`;
  }
  static get TemplateConfirmRegular(): string {
    return `${EndpointConfig.ClientRestPath}template/plan/confirm`;
  }
  static get TemplateGetPlan(): string {
    return `${EndpointConfig.ClientRestPath}template/plan/get_by_id`;
  }
  static get TemplateDeletePlan(): string {
    return `${EndpointConfig.ClientRestPath}template/plan/cancel`;
  }
  static get GetDocumentDetails(): string {
    return `${EndpointConfig.ClientRestPath}document/byid`;
  }
  static get CreateDocument(): string {
    return `${EndpointConfig.ClientRestPath}document/create/`;
  }
  static get GetPaymentServices(): string {
    return `${EndpointConfig.ClientRestPath}payment_services/search`;
  }
  static get GetPaymentProcess(): string {
    return `${EndpointConfig.ClientRestPath}payment_services/process_pay`;
  }
  static get GetProducts(): string {
    return `${EndpointConfig.ClientRestPath}product`;
  }
  static get PutProductAlias(): string {
    return `${EndpointConfig.ClientRestPath}product/change_alias`;
  }
  static get PostLockCard(): string {
    return `${EndpointConfig.ClientRestPath}request/process/lock_card_request`;
  }
  static get GetStatements(): string {
    return `${EndpointConfig.ClientRestPath}account/statement/`;
  }
  static get PingPfmConnection(): string {
    return `${EndpointConfig.PublicPath}pfm/ping`;
  }
  static get GetPfmStatistic(): string {
    return `${EndpointConfig.ClientRestPath}pfm/stat`;
  }
  static get GetPfmImage(): string {
    return `${EndpointConfig.PublicPath}pfm/image`;
  }
  static get GetConfirmationTypes(): string {
    return `${EndpointConfig.ClientRestPath}document/confirmation/request`;
  }
  static get ConfirmationRequest(): string {
    return `${EndpointConfig.ClientRestPath}document/confirmation/check/v2`;
  }
  static get GetDeposits(): string {
    return `${EndpointConfig.BasePath}public/json`;
  }
  static get CreateDeposit(): string {
    return `${EndpointConfig.ClientRestPath}request/process/open_contr`;
  }
  static get GetDepositProductParam(): string {
    return `${EndpointConfig.ClientRestPath}request/process/open_contr?mode=products`;
  }
  static get GetRates(): string {
    return `${EndpointConfig.PublicPath}currency_rate`;
  }
  static get GetNews(): string {
    return `${EndpointConfig.BasePath}public/rss`;
  }
  static get GetAtm(): string {
    return `${EndpointConfig.PublicPath}json?service=atms`;
  }

  static get GetLoginBanners(): string {
    return resource('Banners/banner.json');
  }
  static get GetAccountBanners(): string {
    return resource('Banners/accountBanner.json');
  }
  static get GetCardBanners(): string {
    return resource('Banners/cardBanner.json');
  }
  static get GetDepositBanners(): string {
    return resource('Banners/depositBanner.json');
  }
  static get GetCreditBanners(): string {
    return resource('Banners/creditBanner.json');
  }
  static get GetCabinetBanners(): string {
    return resource('Banners/cabinetBanner.json');
  }
  static get GetAccountMobileBanners(): string {
    return resource('Banners/accountBanner_mobile.json');
  }
  static get GetCardMobileBanners(): string {
    return resource('Banners/cardBanner_mobile.json');
  }
  static get GetDepositMobileBanners(): string {
    return resource('Banners/depositBanner_mobile.json');
  }
  static get GetCreditMobileBanners(): string {
    return resource('Banners/creditBanner_mobile.json');
  }
  static get GetCabinetMobileBanners(): string {
    return resource('Banners/cabinetBanner_mobile.json');
  }
  static get GetCreditOffers(): string {
    return resource('Documents/Credits/credit_offer.json');
  }
  static get GetCreditStatusDictionary(): string {
    return resource('StatusDictionary/cardStatusDictionary.json');
  }
  static get GetBankInfo(): string {
    return resource('StatusDictionary/BankInfo.json');
  }
  static get GetBankInfoMobile(): string {
    return resource('StatusDictionary/BankInfo_mobile.json');
  }
}

function resource(path: string): string {
  return `${EndpointConfig.BasePathWithoutJson}resources/${path}`;
}

function onBankHost(path: string): string {
  return new URL(path, new URL(EndpointConfig.BasePathWithoutJson, document.baseURI)).href;
}
