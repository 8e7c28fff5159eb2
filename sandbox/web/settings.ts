/** The settings file of the application as this bank serves it: every service on its own origin. */
export const settingsFor = (origin: string) => ({
  apiEndpoint: `${origin}/api/`,
  vendorsApiEndPoint: `${origin}/lyv-vendrix`,
  selfEmployedEndpoint: `${origin}/szn/api/`,
  sdpSmsTrafficEndpoint: `${origin}/pushes/api/`,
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
  taxSupportPhone: '8 800 000-22-22',
  atmLink: `${origin}/api/resources/Documents/Offices.html`,
  linkFns: 'https://self-employed.example/auth/login',
  dadataApiKey: '5eed5eed5eed5eed5eed5eed5eed5eed5eed5eed',
  defaultRegion: { name: 'г Москва', id: '45000000000' },
  sdpSmsTraffic: { login: 'lyv-demo:sd' },
  // The temporary password of a recovery, plain and wrapped as it travels.
  stubs: { reset: '7305', recovery: `#bm#${btoa('7305')}#em#` },
  formControls: { maxFileSize: 10, amountOptions: { showFastButton: true } },
  devTools: { isDevToolsOn: true, description: 'Демонстрационный банк' },
  transfer: { enableKgzTransfer: true },
  defaultRequestDebounceTime: 300,
});
