/** The temporary password of every recovery. */
export const SHARED_PASSWORD = '7305';

/** The settings file of the application as this bank serves it: every service on its own origin. */
export const settingsFor = (origin: string) => ({
  apiEndpoint: `${origin}/api/`,
  vendorsApiEndPoint: `${origin}/lyv-vendrix`,
  selfEmployedEndpoint: `${origin}/szn/api/`,
  sdpSmsTrafficEndpoint: `${origin}/pushes/api/`,
  chatAuthEndpoint: `${origin}/chat-service/v1/auth`,
  securityPage: 'https://lyv-bank.example/security',
  partnerHotlines: ['8 800 000-14-61', '8 800 000-14-62'],
  contentEndpoint: '/static/',
  fpsOperator: {
    domain: 'fps.example',
    subscriptionHost: 'sub.fps.example',
    paymentHost: 'qr.fps.example',
  },
  multiBankQrLink: 'https://multi-qr.example',
  callCenterPhone: '8 800 000-19-26',
  bankSite: 'https://lyv-bank.example',
  restructuringLink: 'https://lyv-bank.example/restructuring',
  privacyPolicyLink: 'https://lyv-bank.example/privacy',
  taxSupportPhone: '8 800 000-22-22',
  tariffsLink: `${origin}/api/resources/Documents/Tariff.pdf`,
  atmLink: `${origin}/api/resources/Documents/Offices.pdf`,
  banknotesLink: 'https://banknotes.example/',
  linkFns: 'https://self-employed.example/auth/login',
  taxServiceSite: 'https://self-employed.example',
  dadataApiKey: '5eed5eed5eed5eed5eed5eed5eed5eed5eed5eed',
  defaultRegion: { name: 'г Москва', id: '45000000000' },
  sdpSmsTraffic: { login: 'lyv-demo:sd' },
  // Plain and wrapped as it travels.
  stubs: { reset: SHARED_PASSWORD, recovery: `#bm#${btoa(SHARED_PASSWORD)}#em#` },
  biometricSystem: {
    bankId: '100431',
    adapter: 'https://biometrics.example/sign/adapter/servlets/api/v1',
    resultAddress: 'https://lyv-bank.example/ubs/result',
    returnAddress: 'https://lyv-bank.example/ubs',
    infoPage: 'https://lyv-bank.example/biometrics',
  },
  formControls: { maxFileSize: 10, amountOptions: { showFastButton: true } },
  devTools: { isDevToolsOn: true, description: 'Демонстрационный банк' },
  transfer: { enableKgzTransfer: true },
  defaultRequestDebounceTime: 300,
});
